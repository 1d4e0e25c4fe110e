#pragma once

class AppContext;

/// Voice in the room: what its calls share, and the choice of the loudspeakers. RoomVoice is the call itself.
void addVoiceChat(AppContext& context);
