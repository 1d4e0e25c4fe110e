#pragma once

#include <thread>

/// Loads the graphics driver on the thread that it returns, so that a program can make the content of its
/// first window meanwhile. To be called before that window is made; the thread has to end before the
/// application object does.
std::jthread loadGraphicsDriver();
