#include "platform/library/shared_library.h"

#include <dlfcn.h>

#include <stdexcept>

void* loadLibrary(const std::string& name) {
    void* library = dlopen(name.c_str(), RTLD_NOW | RTLD_LOCAL);
    if (!library)
        throw std::runtime_error(dlerror());
    return library;
}

void* libraryFunction(void* library, const char* name) {
    void* function = dlsym(library, name);
    if (!function)
        throw std::runtime_error(dlerror());
    return function;
}
