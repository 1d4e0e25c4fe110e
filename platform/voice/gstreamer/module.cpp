#include "platform/voice/gstreamer/gst_voice_engine.h"

/// The one function of the module that loadVoiceEngine() looks for.
extern "C" Q_DECL_EXPORT VoiceMediaEngine* kivoraVoiceEngine() { return new GstVoiceEngine; }
