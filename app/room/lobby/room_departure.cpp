/*
 * Leaves rooms, or deletes those the user owns, after asking first. Ownership, looked up in the
 * session, picks both the wording and the request. leaveOrDeleteRoom() handles one room and
 * reports in the manner of the given home style; leaveOrDeleteRooms() handles a selection through
 * leaveEach() and reports totals. Both show a progress dialog while they wait and then bump the
 * refresh token of the room list, the single one only if the room is gone for this user.
 */
#include "app/room/lobby/room_departure.h"

#include "app/core/home_tabs.h"
#include "app/core/notices.h"
#include "app/room/making/room_entry.h"
#include "app/room/record/room_api.h"
#include "app/room/record/room_readers.h"

namespace {

const TextPair deleteAction{"删除房间", "Delete Room"};
const TextPair leaveAction{"退出房间", "Leave Room"};

// The button repeats the title unless a branch below changes it. The classic style shortens it for
// deleting, and does not mark leaving as destructive, since one can join again.
Notices::Question departureQuestion(const LocaleNotifier& language, bool isOwner, const QString& name,
                                    HomeStyle style) {
    Notices::Question question{.title = language.text(isOwner ? deleteAction : leaveAction),
                               .isDestructive = true};
    question.confirmLabel = question.title;
    if (style == HomeStyle::current) {
        question.message = (isOwner ? QStringLiteral("确定要删除「%1」吗？删除后无法恢复。")
                                    : QStringLiteral("确定要退出「%1」吗？"))
                               .arg(name);
    } else if (isOwner) {
        question.message =
            QStringLiteral("确定要删除「%1」吗？删除后成员将无法继续进入，该操作不可恢复。").arg(name);
        question.confirmLabel = language.text(TextPair{"删除", "Delete"});
    } else {
        question.message =
            language.text(TextPair{"确定要退出该房间吗？您可以随时重新加入。",
                                   "Are you sure you want to leave this room? You can rejoin at any time."});
        question.isDestructive = false;
    }
    return question;
}

/// Each is tried once, one after the other. Gives how many could not be left.
Task<int> leaveEach(AppContext& context, Json rooms) {
    auto& api = context.get<RoomApi>();
    const auto& session = context.get<AuthSession>();
    int failures = 0;
    // The list was taken by value and lives in the coroutine's frame, so each room stays valid
    // while a request is awaited.
    for (const Json& room : rooms) {
        const QString code = roomCodeOf(room);
        Task<> leaving = isRoomOwnedByCurrentUser(session, room) ? api.deleteRoom(code) : api.leaveRoom(code);
        // Catching inside the loop lets the remaining rooms have their turn: with three rooms of
        // which the second fails, the third is still tried and the result is 1.
        try {
            co_await leaving;
        } catch (const Failure&) {
            ++failures;
        }
    }
    co_return failures;
}

} // namespace

Task<bool> leaveOrDeleteRoom(AppContext& context, Json room, HomeStyle style) {
    const auto& language = context.get<LocaleNotifier>();
    auto& notices = context.get<Notices>();
    const bool isOwner = isRoomOwnedByCurrentUser(context.get<AuthSession>(), room);
    // Only a missing name gets the general wording.
    const QString name = valueAt(room, "name").is_null() ? QStringLiteral("该房间") : roomText(room, "name");
    Notices::Question question = departureQuestion(language, isOwner, name, style);
    if (!co_await notices.confirm(std::move(question)))
        co_return false;
    auto& rooms = context.get<RoomApi>();
    const QString code = roomCodeOf(room);
    const QString message = isOwner ? QStringLiteral("正在删除房间...") : QStringLiteral("正在退出房间...");
    // Stays empty on success. The refresh, the message and the result below all go by it.
    QString problem;
    try {
        Task<> leaving = isOwner ? rooms.deleteRoom(code) : rooms.leaveRoom(code);
        co_await runWithProgressDialog(context, message, std::move(leaving));
    } catch (const Failure& failure) {
        problem = failure.message();
    }
    // Recognised by the exact words of the service, so it must be compared before the text is
    // replaced. The list is refreshed because the room no longer belongs in it, but the caller
    // still gets false and the person sees the message as an error.
    const bool wasGone = problem == QLatin1String("您不在该房间中");
    if (wasGone)
        problem = language.text(TextPair{"您已不在该房间中", "You are no longer in this room"});
    if (problem.isEmpty() || wasGone)
        context.get<HomeTabs>().bumpRoomListRefreshToken();
    // Leaving someone else's room without trouble gives an empty text, and then nothing is shown.
    // Deleting is confirmed in words.
    const QString said =
        problem.isEmpty() && isOwner ? language.text(TextPair{"房间已删除", "Room deleted"}) : problem;
    if (style == HomeStyle::classic && !said.isEmpty())
        notices.showSnackBar(said);
    else if (!said.isEmpty())
        notices.showToast(said, problem.isEmpty() ? SnackTone::success : SnackTone::error);
    co_return problem.isEmpty();
}

Task<bool> leaveOrDeleteRooms(AppContext& context, Json rooms) {
    const auto isOwn = [&session = context.get<AuthSession>()](const Json& room) {
        return isRoomOwnedByCurrentUser(session, room);
    };
    // With five rooms, two of them own, the question names 2 to delete and 3 to leave. A part that
    // would name 0 is left out.
    const auto count = int(rooms.size());
    const auto own = int(std::ranges::count_if(rooms, isOwn));
    QStringList parts;
    if (own > 0)
        parts.append(QStringLiteral("删除我创建的 %1 个房间").arg(own));
    if (own < count)
        parts.append(QStringLiteral("退出别人的 %1 个房间").arg(count - own));
    Notices::Question question{.title = QStringLiteral("处理 %1 个房间").arg(count),
                               .message = parts.join("，") + QStringLiteral("。删除后无法恢复。"),
                               .confirmLabel = QStringLiteral("确定"),
                               .isDestructive = true};
    // An empty selection ends here, before any dialog appears.
    if (count == 0)
        co_return false;
    auto& notices = context.get<Notices>();
    if (!co_await notices.confirm(std::move(question)))
        co_return false;
    const QString message = QStringLiteral("正在处理 %1 个房间...").arg(count);
    Task<int> leaving = leaveEach(context, rooms);
    const int failures = co_await runWithProgressDialog(context, message, std::move(leaving));
    // Refreshed even after failures, as some of the rooms may be gone. With five rooms and two
    // failures the toast counts 3 and 2.
    context.get<HomeTabs>().bumpRoomListRefreshToken();
    if (failures > 0)
        notices.showWarningToast(
            QStringLiteral("%1 个成功，%2 个失败，下拉刷新看看").arg(count - failures).arg(failures));
    else
        notices.showSuccessToast(QStringLiteral("已处理 %1 个房间").arg(count));
    // Tells that the person agreed and every room was tried, not that each attempt succeeded.
    co_return true;
}
