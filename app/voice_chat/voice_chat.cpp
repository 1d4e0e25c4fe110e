#include "app/voice_chat/voice_chat.h"

#include "app/core/navigator.h"
#include "app/voice_chat/voice_devices.h"

void addVoiceChat(AppContext& context) {
    context.add<VoiceDevices>();
    context.get<Navigator>().add("AudioOutputSheet", QUrl("qrc:/qt/qml/Kivora/VoiceChat/AudioOutputSheet.qml"),
                                 Route::Sheet);
}
