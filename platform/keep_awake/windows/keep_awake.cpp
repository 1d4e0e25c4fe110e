#include "platform/keep_awake/keep_awake.h"

#include <windows.h>

namespace {

// The system knows one wish per thread; all requests come from the UI thread.
int requests = 0;

} // namespace

struct KeepAwake::Request {};

KeepAwake::KeepAwake() {
    if (++requests == 1)
        SetThreadExecutionState(ES_CONTINUOUS | ES_DISPLAY_REQUIRED | ES_SYSTEM_REQUIRED);
}

KeepAwake::~KeepAwake() {
    if (--requests == 0)
        SetThreadExecutionState(ES_CONTINUOUS);
}
