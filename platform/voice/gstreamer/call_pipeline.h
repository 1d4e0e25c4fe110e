#pragma once

#include "platform/voice/gstreamer/engine_thread.h"
#include "platform/voice/gstreamer/gst_tools.h"

#include <atomic>
#include <string>

/// One call's sound: the microphone, encoded once for everybody, and the loudspeakers, which play the others
/// mixed together. The echo canceller hears both. Lives on the engine's thread.
class CallPipeline {
public:
    /// `opened` is answered when the first sound has come from the microphone.
    CallPipeline(EngineThread& thread, EventTarget<VoiceStreamEvents> events, Reply<> opened);
    ~CallPipeline() { close(); }
    Q_DISABLE_COPY_MOVE(CallPipeline)

    /// Gives the devices back.
    void close();
    void setMicrophoneEnabled(bool isEnabled);
    QList<AudioOutputDevice> outputs() const;
    /// Throws std::runtime_error for a device that is not there, or does not open.
    void selectOutput(const QString& deviceId);

    /// How the name of a peer's branch begins: its errors do not end the call.
    static inline const std::string peerName = "peer";

    GstBin* bin() const { return GST_BIN(pipeline_.get()); }
    /// Where each peer takes the encoded microphone from, and where its voice goes to.
    GstPointer<GstElement> microphone() const { return elementIn(pipeline_.get(), "microphone"); }
    GstPointer<GstElement> mixer() const { return elementIn(pipeline_.get(), "mixer"); }

private:
    void open();
    void playOn(GstPointer<GstElement> device);
    void watchOutputs();
    static void onMicrophoneChanged(GstElement* device, GstObject* source, GParamSpec*, gpointer self);
    static GstBusSyncReply onMessage(GstBus* bus, GstMessage* message, gpointer self);
    static GstBusSyncReply onDeviceMessage(GstBus* bus, GstMessage* message, gpointer self);

    EngineThread& thread_;
    EventTarget<VoiceStreamEvents> events_;
    Reply<> opened_;
    std::atomic_bool hasMicrophone_ = false;
    GstPointer<GstElement> pipeline_;
    GstPointer<GstElement> speakers_;
    GstPointer<GstDeviceMonitor> monitor_;
};
