#pragma once

#include <string>
#include <vector>

/// Makes a program the one with which this user's system opens addresses of a scheme: "kivora" stands for
/// all that begin with "kivora:". The command's words begin with the program; the address becomes the last.
/// Some desktops know a running program by this alone, and show its picture, a file, where they name it.
/// Does nothing when that is settled already. Errors are std::runtime_error.
void registerLinkScheme(const std::string& scheme, const std::vector<std::string>& command,
                        const std::string& picture);
