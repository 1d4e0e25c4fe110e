#pragma once

#include "platform/voice/voice_media_engine.h"

/// The real engine. Its library brings some sixty others along, so it lies in a module that is loaded here
/// and not with the program. Throws a Failure when that is not possible.
std::unique_ptr<VoiceMediaEngine> loadVoiceEngine();
