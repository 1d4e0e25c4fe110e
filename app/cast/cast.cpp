#include "app/cast/cast.h"

#include "app/cast/dlna_cast_controller.h"
#include "app/cast/dlna_discovery_handle.h"
#include "app/core/navigator.h"

void addCast(AppContext& context) {
    auto& http = context.get<HttpClient>();
    auto& clock = context.get<Clock>();
    context.add<DlnaDiscoveryHandle>(http, clock);
    context.add<DlnaCastController>(http, clock);
    auto& navigator = context.get<Navigator>();
    for (const char* name : {"CastDeviceDialog", "RoomCastDialog"})
        navigator.add(name, QUrl(QStringLiteral("qrc:/qt/qml/Kivora/Cast/%1View.qml").arg(name)), Route::Sheet);
}
