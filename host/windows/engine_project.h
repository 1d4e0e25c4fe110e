#pragma once

#include <cstdint>
#include <string>
#include <vector>

/// What the engine starts with. The paths are relative to the executable's folder. UTF-8.
struct EngineProject {
    std::string assetsFolder = "data\\assets";
    std::string icuDataFile = "data\\icudtl.dat";
    std::string applicationLibrary = "data\\app.so";
    std::string entryPoint;
    std::vector<std::string> arguments;
    int32_t options[3] = {};
};
