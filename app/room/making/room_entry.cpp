#include "app/room/making/room_entry.h"

#include "app/core/home_tabs.h"
#include "app/core/notices.h"
#include "app/room/record/room_api.h"
#include "app/ui/overlays/run_cancellable.h"
#include "platform/clock/retries.h"

namespace {

/// What the service needs to see that one has left a room.
constexpr milliseconds untilLeft = 500ms;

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

/// Before that the lists would say that somebody is in the room, with one's own face.
Task<> refreshListsOnceLeft(AppContext& context) {
    co_await context.get<Clock>().wait(untilLeft);
    context.get<HomeTabs>().bumpRoomListRefreshToken();
}

/// Who has joined already may do it again, so an answer that was lost with the line costs nothing.
Task<Json> joinAndFetch(AppContext& context, QString code, CancelToken cancel) {
    for (Retries retries(4s);; co_await retries.pause(context.get<Clock>(), cancel))
        try {
            const Task<Json> joining = context.get<RoomApi>().joinAndFetch(code);
            co_return co_await joining;
        } catch (const HttpConnectionError&) {
            if (retries.areOver())
                throw;
        }
}

/// None when there is no way in, of which the person has been told.
Task<std::optional<Json>> joinRoom(AppContext& context, QString code) {
    code = code.trimmed().toUpper();
    if (code.isEmpty())
        co_return std::nullopt;
    const auto join = [&context, code](const CancelToken& cancel) {
        return joinAndFetch(context, code, cancel);
    };
    const auto joining = runCancellable(context.get<Navigator>(), QStringLiteral("正在进入房间..."), join);
    try {
        co_return co_await joining;
    } catch (const Failure& failure) {
        context.get<Notices>().showErrorToast(failure.message());
    }
    co_return std::nullopt;
}

} // namespace

Task<> joinRoomByCode(AppContext& context, QString code) {
    const std::optional<Json> room = co_await joinRoom(context, code);
    if (room)
        co_await enterRoom(context, *room);
}

Task<> followRoomLink(AppContext& context, QString code, CancelToken cancel) {
    const auto joining = joinRoom(context, code);
    // Its dialog is open by now, and with that the joining ends.
    if (Route* dialog = context.get<Navigator>().top(); dialog && !joining.isDone())
        cancel.whenCancelled(dialog, [dialog] { dialog->close(); });
    const std::optional<Json> room = co_await joining;
    if (room)
        enterRoom(context, *room);
}

Task<> enterRoom(AppContext& context, Json room) {
    while (true) {
        leaveOpenRoom(context.get<Navigator>());
        const QVariantMap arguments{{"room", jsonToVariant(room)}};
        const QVariant answer = co_await context.get<Navigator>().open(QStringLiteral("RoomPage"), arguments);
        refreshListsOnceLeft(context);
        const QString next = answer.toString();
        if (next.isEmpty())
            co_return;
        co_await context.get<Clock>().wait(untilLeft);
        const std::optional<Json> joined = co_await joinRoom(context, next);
        if (!joined)
            co_return;
        room = *joined;
    }
}
