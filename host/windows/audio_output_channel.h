#pragma once

#include "engine/engine_channel.h"
#include "host/windows/default_device_notifier.h"

/// Tells the application which playback device is the system's default and when that changes. Owned by the
/// window; main thread.
class AudioOutputChannel {
public:
    AudioOutputChannel(const KivoraEngineApi& api, KivoraEngine* engine, HWND window);
    ~AudioOutputChannel();
    AudioOutputChannel(const AudioOutputChannel&) = delete;
    AudioOutputChannel& operator=(const AudioOutputChannel&) = delete;

    void NotifyDefaultOutputChanged() { channel_.notify("defaultOutputChanged"); }

private:
    static MethodReply HandleCall(const MethodCall& call);

    EngineChannel channel_;
    DefaultDeviceNotifier* notifier_; ///< null when the system sends no notifications
};
