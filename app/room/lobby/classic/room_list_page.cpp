/*
 * Loads the public rooms and one's own, keeps both in lists_ and shows them as cards. A load
 * passes through take(), which compares the room codes with those of the load before to find the
 * new ones. A search filters what lists_ holds and sends no request. Leaving a room takes it out
 * of lists_ and out of the cards, without waiting for the next load.
 */
#include "app/room/lobby/classic/room_list_page.h"

#include "app/core/app_config_provider.h"
#include "app/core/home_tabs.h"
#include "app/room/lobby/room_departure.h"
#include "app/room/making/room_creation.h"
#include "app/room/making/room_entry.h"
#include "app/room/record/public_rooms.h"
#include "app/ui/overlays/text_question.h"

namespace {

/// More would make the whole list move.
constexpr int mostNewRooms = 6;

// Rooms without a code are dropped, so they never count as new.
QStringList codesOf(const RoomApi::Lists& lists) {
    QStringList codes;
    for (const Json* rooms : {&lists.publicRooms, &lists.myRooms})
        for (const Json& room : *rooms)
            codes.append(roomCodeOf(room));
    codes.removeAll(QString());
    return codes;
}

} // namespace

void RoomListPage::opened() {
    auto& tabs = app<HomeTabs>();
    // Queued, so this refresh starts from the event loop and not in the middle of the signal.
    connect(&tabs, &HomeTabs::roomTabSelectTokenChanged, this, &RoomListPage::refresh, Qt::QueuedConnection);
    connect(&tabs, &HomeTabs::roomListRefreshTokenChanged, this, &RoomListPage::refresh);
    connect(&app<AppConfigProvider>(), &AppConfigProvider::changed, this, &RoomListPage::changed);
    loadRooms();
}

bool RoomListPage::hasPublicRooms() const { return isPublicRoomsEnabled(app<AppConfigProvider>()); }

QVariantList RoomListPage::starters() const { return starterEntries(context()); }

void RoomListPage::setQuery(const QString& query) {
    query_ = query;
    showPublicRooms();
}

Task<> RoomListPage::loadRooms() {
    // The flag is read and set in one step. Three calls during a load set the same wish three
    // times, which gives one more load; their tasks end at once, before that load has run.
    if (std::exchange(isRunning_, true)) {
        isReloadWanted_ = true;
        co_return;
    }
    emit changed();
    try {
        RoomApi::Lists lists = co_await app<RoomApi>().listRooms();
        take(std::move(lists));
        // Only after take(), which reads the flag to recognise the first load.
        hasLoaded_ = true;
    } catch (const RoomRefusal& refusal) {
        // Nothing has to clear this text later: errorText() hides it once a load has succeeded.
        errorText_ = refusal.status == 401 ? inLanguage({"请先登录", "Please login first"})
                                           : inLanguage({"网络错误", "Network error"});
    } catch (const Failure& failure) {
        errorText_ = failure.message();
    }
    // Must be reset before the next load starts, or that one would take itself for a second caller
    // and merely note the wish again.
    isRunning_ = false;
    emit changed();
    if (std::exchange(isReloadWanted_, false))
        loadRooms();
}

void RoomListPage::take(RoomApi::Lists lists) {
    // Taken before lists_ is replaced below; afterwards there would be nothing to compare with.
    const QStringList known = codesOf(lists_);
    newRoomCodes_ = codesOf(lists);
    // With A and B known, a load of A, B and C leaves C. The first load leaves none, as otherwise
    // every room would be new.
    newRoomCodes_.removeIf([&](const QString& code) { return !hasLoaded_ || known.contains(code); });
    newRoomCodes_ = newRoomCodes_.mid(0, mostNewRooms);
    lists_ = std::move(lists);
    myRooms_.show(roomCards(context(), lists_.myRooms));
    showPublicRooms();
}

void RoomListPage::showPublicRooms() {
    // An empty query is contained in every name, so it shows all public rooms. One's own rooms are
    // not filtered.
    const QString wanted = query_.toLower();
    Json found = Json::array();
    for (const Json& room : lists_.publicRooms)
        if (roomText(room, "name").toLower().contains(wanted) ||
            roomText(room, "owner_username").toLower().contains(wanted))
            found.push_back(room);
    publicRooms_.show(roomCards(context(), found));
    emit changed();
}

Task<> RoomListPage::joinByCode() {
    const QString missing = inLanguage({"输入房间码", "Enter Room Code"});
    TextQuestion question{
        .title = inLanguage({"加入房间", "Join Room"}),
        .label = missing,
        .hint = inLanguage({"请输入6位房间码", "Enter 6-digit room code"}),
        .confirmLabel = inLanguage({"加入房间", "Join Room"}),
        .characters = Qt::ImhLatinOnly,
        .problem = [missing](const QString& text) { return text.isEmpty() ? missing : QString(); },
        .correction = &roomCodeIn};
    const auto code = co_await askForText(app<Navigator>(), std::move(question));
    if (code)
        joinRoomByCode(context(), *code);
}

// Takes the room by value, since it is still needed after the wait for the answer.
Task<> RoomListPage::leave(Json room) {
    const QString code = roomCodeOf(room);
    if (!co_await leaveOrDeleteRoom(context(), room, HomeStyle::classic))
        co_return;
    // Gone at once; the lists are on their way.
    const auto isGone = [&code](const Json& other) { return roomCodeOf(other) == code; };
    // The lists have to lose it as well as the cards, or the next search would bring it back.
    for (Json* rooms : {&lists_.publicRooms, &lists_.myRooms})
        std::erase_if(rooms->get_ref<Json::array_t&>(), isGone);
    myRooms_.remove(code);
    publicRooms_.remove(code);
    emit changed();
}

void RoomListPage::createFromStarter(const QVariantMap& entry) {
    RoomCreatedTexts texts{.title = QStringLiteral("放映厅已开好 🎬"), .isClassic = true};
    createRoomFromStarterEntry(context(), entry, std::move(texts));
}
