#include "app/room/making/room_entry.h"

#include "app/core/home_tabs.h"
#include "app/core/notices.h"
#include "app/room/record/room_api.h"

namespace {

/// A link can be followed from within a room: one is left before the other is entered, with all that is open
/// over it.
void leaveOpenRoom(Navigator& navigator) {
    bool isOverRoom = false;
    for (int row = 0; row < navigator.rowCount(); ++row) {
        auto* route = navigator.data(navigator.index(row), Qt::UserRole).value<Route*>();
        isOverRoom = isOverRoom || route->name() == QLatin1String("RoomPage");
        if (isOverRoom)
            route->close();
    }
}

Task<Json> joinRoomWithProgress(AppContext& context, QString code) {
    Task<Json> joining = context.get<RoomApi>().joinAndFetch(code);
    const QString message = QStringLiteral("正在进入房间...");
    co_return co_await runWithProgressDialog(context, message, std::move(joining), true);
}

} // namespace

Task<> joinRoomByCode(AppContext& context, QString code) {
    code = code.trimmed().toUpper();
    if (code.isEmpty())
        co_return;
    try {
        const Json room = co_await joinRoomWithProgress(context, code);
        co_await enterRoom(context, room);
    } catch (const Failure& failure) {
        context.get<Notices>().showErrorToast(failure.message());
    }
}

Task<> enterRoom(AppContext& context, Json room) {
    while (true) {
        leaveOpenRoom(context.get<Navigator>());
        const QVariantMap arguments{{"room", jsonToVariant(room)}};
        const QVariant answer = co_await context.get<Navigator>().open(QStringLiteral("RoomPage"), arguments);
        context.get<HomeTabs>().bumpRoomListRefreshToken();
        const QString next = answer.toString().trimmed().toUpper();
        if (next.isEmpty())
            co_return;
        // The service needs a moment to see that one has left.
        co_await context.get<Clock>().wait(500ms);
        try {
            room = co_await joinRoomWithProgress(context, next);
        } catch (const Failure& failure) {
            context.get<Notices>().showErrorToast(failure.message());
            co_return;
        }
    }
}
