/*
 * Brings what a page plays into a room that the person owns. importToRoom() loads those rooms,
 * lets a sheet ask for one of them and for the way, and hands over to editRoomPlaylist() or
 * runRoomImport(). The request is passed on by value, and resolving its episodes rewrites the copy
 * that the import is then built from. Appending and editing read the room again just before they
 * send, because their bodies are made from its record. Failures while loading, sending or saving
 * end as toasts here.
 */
#include "app/room/making/room_import.h"

#include "app/core/notices.h"
#include "app/room/making/import_bodies.h"
#include "app/room/making/room_entry.h"
#include "app/room/record/room_api.h"
#include "app/room/record/room_playlist.h"
#include "app/room/record/room_readers.h"

namespace {

QString roomName(const Json& room) {
    const QString name = roomText(room, "name");
    return name.isEmpty() ? QStringLiteral("房间") : name;
}

/// One's own rooms of both lists; a public one stands in both.
Json ownRoomsIn(const RoomApi::Lists& lists, qint64 userId) {
    Json own = Json::array();
    QStringList codes;
    // One's own list comes first, so a room that stands in both is taken from there and its public
    // copy is skipped. Each record is copied, as its privacy mark is rewritten below.
    for (const Json* rooms : {&lists.myRooms, &lists.publicRooms})
        for (Json room : *rooms) {
            const Json& owner = valueAt(room, "owner_id");
            const QString code = roomCodeOf(room);
            // An owner that is not a whole number never matches, even as text with the same
            // digits.
            if (!owner.is_number_integer() || owner != userId || codes.contains(code))
                continue;
            codes.append(code);
            // rowsOf() hands this key to the sheet as it stands, so it has to hold what the reader
            // makes of the record.
            room["is_private"] = isMarkedPrivate(room);
            own.push_back(std::move(room));
        }
    return own;
}

/// For the rows of a list: whole records hold whole playlists.
QVariantList rowsOf(const Json& rooms) {
    QVariantList rows;
    for (const Json& room : rooms) {
        Json row = Json::object();
        // The code must stay among these keys: importToRoom() finds the whole record again by it.
        for (const char* key : {"room_code", "name", "video_avatar", "is_private", "current_members"})
            row[key] = valueAt(room, key);
        rows.append(jsonToVariant(row));
    }
    return rows;
}

/// Puts the playable episodes in place of the page's. False when there is nothing to import.
Task<bool> resolveEpisodes(AppContext& context, ImportToRoomRequest* request, int* failedCount) {
    const Json wanted = request->episodes;
    const auto resolved = co_await request->resolveEpisodes(wanted);
    // Ends without a toast, unlike the case below in which every episode failed.
    if (!resolved)
        co_return false;
    if (resolved->items.empty()) {
        context.get<Notices>().showErrorToast(QStringLiteral("所有集数解析失败，无法导入"));
        co_return false;
    }
    const auto start = size_t(request->startIndex);
    // A negative index becomes a huge one by the cast, so it fails this test like one past the
    // end, and no address is looked for.
    const Json playing = start < wanted.size() ? valueAt(wanted[start], "url") : Json();
    const auto found = std::ranges::find_if(
        resolved->items, [&playing](const Json& item) { return valueAt(item, "url") == playing; });
    // Episodes that failed are gone, so the start has to be found again by its address. With A, B
    // and C wanted, a start of 2 and B failed, the items are A and C and the start becomes 1. Had
    // C failed, it would be 0.
    request->startIndex = found == resolved->items.end() ? 0 : int(found - resolved->items.begin());
    request->episodes = resolved->items;
    *failedCount = resolved->failedCount;
    co_return true;
}

/// The room as it is by now, when the page's video can go into it.
Task<Json> roomToJoin(AppContext& context, Json room, ImportToRoomRequest request) {
    const Task<Json> reading = context.get<RoomApi>().fetchRoom(roomCodeOf(room));
    const Json now = co_await reading;
    // Both callers wait for this inside their try, so a Failure thrown by the check becomes their
    // toast before anything is sent.
    if (request.checkRoom) {
        const Task<> checking = request.checkRoom(now);
        co_await checking;
    }
    co_return now;
}

} // namespace

// The checks run from the cheapest to those that need the service, and each says why it stops. A
// request that builds its own payload needs no video address.
Task<std::optional<Json>> importToRoom(AppContext& context, ImportToRoomRequest request) {
    auto& notices = context.get<Notices>();
    if (!request.buildPayload && request.videoUrl.isEmpty()) {
        notices.showWarningToast(QStringLiteral("请等待视频解析完成"));
        co_return std::nullopt;
    }
    if (!context.get<AuthSession>().isSignedIn()) {
        notices.showWarningToast(QStringLiteral("请先登录账号"));
        co_return std::nullopt;
    }
    const auto rooms = co_await loadOwnRooms(context);
    if (!rooms)
        co_return std::nullopt;
    if (rooms->empty()) {
        notices.showInfoToast(QStringLiteral("你还没有创建过房间"));
        co_return std::nullopt;
    }
    const QVariantMap arguments{{"rooms", rowsOf(*rooms)},
                                {"title", request.title},
                                {"episodeCount", int(request.episodes.size())},
                                {"canAppend", request.allowAppend && !request.episodes.empty()},
                                {"canEdit", !request.editorEntries.empty()}};
    const QVariant answer = co_await context.get<Navigator>().open("ImportToRoomSheet", arguments);
    const QVariantMap choice = answer.toMap();
    const QString code = choice["room"].toMap()["room_code"].toString();
    const QString way = choice["way"].toString();
    const auto found = std::ranges::find(*rooms, code, roomCodeOf);
    // The answer carries only a row, so its code leads back to the full record. An answer whose
    // code belongs to none of the rooms ends the import without a word.
    if (found == rooms->end())
        co_return std::nullopt;
    const Json room = *found;
    if (way == QLatin1String("edit")) {
        co_await editRoomPlaylist(context, room, std::move(request));
        // The editor saves and reports by itself, so the caller gets no record even when the list
        // was saved.
        co_return std::nullopt;
    }
    // Any answer other than "append" or "edit" replaces what the room plays.
    const auto mode =
        way == QLatin1String("append") ? RoomImportMode::appendPlaylist : RoomImportMode::override;
    co_return co_await runRoomImport(context, room, std::move(request), mode);
}

Task<std::optional<Json>> loadOwnRooms(AppContext& context) {
    // Read before the waiting, so the rooms are picked for the account that asked for them.
    const qint64 userId = context.get<AuthSession>().userId();
    try {
        Task<RoomApi::Lists> loading = context.get<RoomApi>().listRoomsFull();
        const RoomApi::Lists lists =
            co_await runWithProgressDialog(context, QStringLiteral("正在加载房间列表"), std::move(loading));
        co_return ownRoomsIn(lists, userId);
    } catch (const Failure& failure) {
        context.get<Notices>().showErrorToast(QStringLiteral("获取房间列表失败: ") + failure.message());
    }
    co_return std::nullopt;
}

Task<std::optional<Json>> runRoomImport(AppContext& context, Json room, ImportToRoomRequest request,
                                        RoomImportMode mode) {
    const bool isAppending = mode == RoomImportMode::appendPlaylist;
    int failedCount = 0;
    // Only appending resolves the episodes here. It has to happen before the video is made up
    // below, which reads the shortened list and the shifted start from the request.
    if (isAppending && !request.episodes.empty() && request.resolveEpisodes) {
        const bool areThere = co_await resolveEpisodes(context, &request, &failedCount);
        if (!areThere)
            co_return std::nullopt;
    }
    std::optional<Json> video = requestedVideo(request, mode);
    // A payload of the page's own takes the place of the one made from the request, and may also
    // be none, which ends the import quietly.
    if (request.buildPayload)
        video = co_await request.buildPayload(mode);
    if (!video)
        co_return std::nullopt;
    auto& notices = context.get<Notices>();
    try {
        // Finding the addresses may have taken a while, in which the room has gone on or got another list.
        if (isAppending)
            room = co_await roomToJoin(context, room, request);
        // Replacing needs nothing from the room but its code, which is why only appending reads it
        // again.
        const Json body = isAppending ? appendBody(room, *video) : overrideBody(*video);
        Task<> sending = context.get<RoomApi>().importPlaylist(roomCodeOf(room), body);
        co_await runWithProgressDialog(context, QStringLiteral("正在导入房间"), std::move(sending));
    } catch (const Failure& failure) {
        notices.showErrorToast(QStringLiteral("导入失败: ") + failure.message());
        co_return std::nullopt;
    }
    // The import has succeeded in both cases; the warning takes the place of the success toast.
    // The count can only be above zero after appending.
    if (failedCount > 0)
        notices.showWarningToast(QStringLiteral("%1 集解析失败，已跳过").arg(failedCount));
    else
        notices.showSuccessToast(QStringLiteral("已导入到「%1」").arg(roomName(room)));
    // This record was read before the sending, so it does not show the imported videos yet.
    co_return room;
}

Task<> editRoomPlaylist(AppContext& context, Json room, ImportToRoomRequest request, Json unsaved) {
    auto& notices = context.get<Notices>();
    Json playlist;
    try {
        playlist = playlistOf(room);
    } catch (const Failure& failure) {
        co_return notices.showErrorToast(failure.message());
    }
    const QVariantMap arguments{{"title", roomName(room)},
                                {"playlist", jsonToVariant(playlist)},
                                {"unsaved", jsonToVariant(unsaved)},
                                {"candidates", jsonToVariant(request.editorEntries)},
                                {"roomCode", roomCodeOf(room)}};
    const QVariant answer = co_await context.get<Navigator>().open("RoomPlaylistEditor", arguments);
    const Json edited = variantToJson(answer);
    // Without a list the person left and saved nothing. With a room the service has the list
    // already, as after a mere renewal of an address, and sending it again would be needless.
    if (!valueAt(edited, "playlist").is_array() || valueAt(edited, "room").is_object())
        co_return;
    const Json& entries = edited["playlist"];
    if (entries.empty())
        co_return notices.showWarningToast(QStringLiteral("播放列表是空的，没有可保存的内容"));
    try {
        // While the list was edited, its addresses may have been renewed.
        const bool hasNewOnes = std::ranges::any_of(
            entries, [&](const Json& entry) { return placeOfFilm(request.editorEntries, entry, -1) >= 0; });
        room = hasNewOnes ? co_await roomToJoin(context, room, request)
                          : co_await context.get<RoomApi>().fetchRoom(roomCodeOf(room));
        const Json body = editedBody(room, entries, request);
        Task<> saving = context.get<RoomApi>().importPlaylist(roomCodeOf(room), body);
        co_await runWithProgressDialog(context, QStringLiteral("正在更新房间"), std::move(saving));
        notices.showSuccessToast(QStringLiteral("播放列表已保存"));
    } catch (const Failure& failure) {
        notices.showErrorToast(QStringLiteral("保存失败: ") + failure.message());
        // Opens the editor again with what could not be saved. Nobody awaits it, so this call ends
        // while the new one goes on with its own copy of the entries. The request can be moved
        // only here, as the steps above still read it.
        editRoomPlaylist(context, room, std::move(request), entries);
    }
}
