#pragma once

#include "platform/library/shared_library.h"

#include <cstdio>
#include <cstdlib>
#include <exception>

/// Defines a C function that is passed on to its library, which is loaded with the first call. Linked in the
/// usual way, the library and all that it needs would be part of every start.
///
///     constexpr auto libraryName = "libcurl.so.4";
///     PASS_ON(CURLU*, curl_url, (), ())
#define PASS_ON(Result, name, parameters, arguments)                                                         \
    Result name parameters {                                                                                 \
        static const auto real = reinterpret_cast<decltype(&name)>(functionPassedOn(libraryName, #name));    \
        return real arguments;                                                                               \
    }

/// Ends the program when there is none, as it would end at its start with a library that is linked.
inline void* functionPassedOn(const char* library, const char* name) {
    try {
        return libraryFunction(loadLibrary(library), name);
    } catch (const std::exception& error) {
        std::fprintf(stderr, "%s cannot be used: %s\n", library, error.what());
        std::abort();
    }
}
