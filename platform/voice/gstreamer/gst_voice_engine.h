#pragma once

#include "platform/voice/gstreamer/engine_thread.h"

/// Voice calls on GStreamer.
class GstVoiceEngine : public VoiceMediaEngine {
public:
    GstVoiceEngine();

    /// This system asks nobody who may record.
    MicrophonePermission microphonePermission() const override { return MicrophonePermission::granted; }
    void requestMicrophonePermission(VoiceAnswer<MicrophonePermission> answer) override;
    std::unique_ptr<VoiceStream> openStream(VoiceStreamEvents events, VoiceAnswer<> opened) override;

private:
    EngineThread thread_;
};
