#pragma once

#include <string>
#include <vector>

/// The addresses under which the player opens the cameras of this computer, the system's first choice first.
/// UTF-8.
std::vector<std::string> findCameras();
