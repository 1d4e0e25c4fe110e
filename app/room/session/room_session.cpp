#include "app/room/session/room_session.h"

#include "app/core/navigator.h"
#include "app/room/session/room_source_refresher.h"

void addRoomSession(AppContext& context) {
    context.add<RoomSourceRenewals>();
    auto& navigator = context.get<Navigator>();
    const QString folder = QStringLiteral("qrc:/qt/qml/Kivora/RoomSession/");
    navigator.add(QStringLiteral("RoomPage"), folder + QStringLiteral("RoomPageView.qml"));
    navigator.add(QStringLiteral("ReportRoomDialog"), folder + QStringLiteral("ReportRoomDialogView.qml"),
                  Route::Dialog);
    navigator.add(QStringLiteral("EpisodePickerSheet"), folder + QStringLiteral("EpisodePickerSheetView.qml"),
                  Route::Sheet);
}
