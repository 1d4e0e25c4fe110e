/*
 * Registers the shared voice devices and the sheet for choosing loudspeakers; the engine's maker
 * is a parameter, so it can be replaced.
 */
#include "app/voice_chat/voice_chat.h"

#include "app/core/navigator.h"
#include "app/voice_chat/voice_devices.h"

void addVoiceChat(AppContext& context) { addVoiceChat(context, &loadVoiceEngine); }

void addVoiceChat(AppContext& context, std::function<std::unique_ptr<VoiceMediaEngine>()> makeEngine) {
    context.add<VoiceDevices>(std::move(makeEngine));
    PagesOf(context.get<Navigator>(), "Kivora/VoiceChat")
        .add("AudioOutputSheet", "AudioOutputSheet", Route::Sheet);
}
