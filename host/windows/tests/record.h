#pragma once

#include <cstdio>
#include <cstdlib>
#include <string>

/// Adds a line to the record of the run. The test reads it from outside.
inline void record(const std::string& line) {
    if (FILE* file = std::fopen(std::getenv("KIVORA_RECORD"), "ab")) {
        std::fwrite((line + "\n").data(), 1, line.size() + 1, file);
        std::fclose(file);
    }
}
