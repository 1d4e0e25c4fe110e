#pragma once

#include "platform/voice/voice_media_engine.h"

class AppContext;

/// Voice in the room: what its calls share, and the choice of the loudspeakers. RoomVoice is the call itself.
void addVoiceChat(AppContext& context);
/// With another engine than the real one.
void addVoiceChat(AppContext& context, std::function<std::unique_ptr<VoiceMediaEngine>()> makeEngine);
