#pragma once

#include <windows.h>

/// Takes the place of the system's audio devices in this process: one playback device named "扬声器".
void installAudioDevices();

/// Tells the listener of a new default device, from a thread of its own as the system does.
void changeDefaultDevice(int flow, int role);
