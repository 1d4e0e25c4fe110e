/*
 * Loads the engine in the background at the first request and gives later callers the same
 * pointer.
 */
#include "app/voice_chat/voice_devices.h"

Task<VoiceMediaEngine*> VoiceDevices::engine() {
    if (!loading_)
        loading_ = load();
    // A copy, because another waiter may reset loading_ meanwhile.
    const Task<> loading = *loading_;
    try {
        co_await loading;
    } catch (...) {
        // The next call tries again.
        loading_.reset();
        throw;
    }
    co_return engine_.get();
}

Task<> VoiceDevices::load() { engine_ = co_await inBackground(makeEngine_); }
