#include "app/voice_chat/voice_chat.h"

#include "app/core/navigator.h"
#include "app/voice_chat/voice_devices.h"

void addVoiceChat(AppContext& context) {
    context.add<VoiceDevices>();
    PagesOf(context.get<Navigator>(), "Kivora/VoiceChat")
        .add("AudioOutputSheet", "AudioOutputSheet", Route::Sheet);
}
