#pragma once

#include "platform/async/task.h"

/// On any thread. Who comes while it is being loaded waits.
void loadCurl();

/// Done once libcurl is loaded, which happens on a worker with the first call. While the program starts, the
/// UI thread waits for it before it calls the library, or reads an address with url_text.h: loading takes as
/// long as a page does.
Task<> curlReady();

/// Has the library wait for something else, whatever comes of it. To be called before curlReady().
void loadCurlAfter(Task<bool> event);
