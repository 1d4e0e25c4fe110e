#pragma once

#include <string>

/// Libraries that are loaded only once they are needed. They stay loaded until the program ends.

/// Takes a name that the system searches for, or a path. Throws std::runtime_error with the system's reason.
void* loadLibrary(const std::string& name);
/// Throws std::runtime_error when the library has no such function.
void* libraryFunction(void* library, const char* name);
