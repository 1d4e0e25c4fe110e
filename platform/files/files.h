#pragma once

#include <string>

/// Files as the system and its programs see them. Paths are UTF-8. Errors are std::runtime_error.

/// Opens a file, folder or address with the program that the system has for it. May wait a few seconds
/// for that program's answer, so the UI thread leaves it to a worker.
void openWithSystem(const std::string& path);

/// Opens the folder of a file in the file manager, with the file selected where that is possible. Waits
/// like openWithSystem.
void showInFolder(const std::string& path);

std::string downloadsFolder();
std::string picturesFolder();

/// The program's own folder in the person's profile, created when it is missing. Where that fails it is named
/// all the same: the program does without what it cannot save.
std::string applicationSupportFolder(const std::string& name);

struct SignatureCheck {
    bool trusted = false;
    std::string reason; ///< for the person, when it is not trusted
};

/// Whether the system trusts the publisher who signed a program.
SignatureCheck checkPublisherSignature(const std::string& path);
