#pragma once

#include <future>
#include <thread>

/// Sets the driver's part of the environment. To be called before the first thread starts: one that reads the
/// environment meanwhile can crash.
void prepareGraphicsDriver();

/// Loads the graphics driver on the thread that it returns, so that a program can make the content of its
/// first window meanwhile. What leads to the driver comes at once, the driver itself, which holds up every
/// other library, after `isFree`. To be called before that window is made; the thread has to end before the
/// application object does.
std::jthread loadGraphicsDriver(std::future<void> isFree);
