/*
 * Lists the pictures of opening a room, from picking a source to editing its playlist. Simple
 * pages get made-up arguments, while the two room-from pictures fill a SourceRoom and hand it to
 * createSourceRoom, as they have no page name of their own. The small helpers number episodes from
 * 1, so names and counts agree between pictures.
 */
#include "tests/shots/shots.h"

#include "app/room/making/source_room.h"

namespace {

// Each entry pairs a name with an address of the same number: episodes(2) gives 第1集 with 1.mp4 and
// 第2集 with 2.mp4. A count of zero gives an empty list.
QVariantList episodes(int count) {
    QVariantList episodes;
    for (int number = 1; number <= count; ++number)
        episodes.append(
            QVariantMap{{"name", QStringLiteral("第%1集").arg(number)},
                        {"url", QStringLiteral("https://video.example/lake/%1.mp4").arg(number)}});
    return episodes;
}

void roomFromSource(AppContext& context) {
    SourceRoom room{
        .name = "湖边四季", .note = "已选择 12 集，从 第1集 到 第12集", .noteIcon = "playlist_play"};
    // Returns a task that is already finished, so the sheet has an import to offer and nothing is
    // imported.
    room.importInstead = [] { return readyTask(); };
    createSourceRoom(context, std::move(room));
}

void roomFromEpisodes(AppContext& context) {
    SourceRoom room{
        .title = "为 \"湖边四季\" 创建房间", .name = "湖边四季", .memberChoices = {2, 5, 10, 20, 50, 100}};
    // Names and details are lists side by side, matched by position. Append to both in the same
    // round, or a size lands beside the wrong file.
    for (int number = 1; number <= 12; ++number) {
        room.episodes.names.append(QStringLiteral("湖边四季 第%1集.mkv").arg(number));
        room.episodes.details.append(QStringLiteral("1.2 GB"));
    }
    // Positions count from 0, so these are the files numbered 1 to 3 of the twelve.
    room.episodes.chosen = {0, 1, 2};
    createSourceRoom(context, std::move(room));
}

// As many names as the episodeCount of the many-episodes picture, 48.
QStringList episodeNames() {
    QStringList names;
    for (int number = 1; number <= 48; ++number)
        names.append(QStringLiteral("第%1集").arg(number));
    return names;
}

// The playlist's candidates come from the same helper, so both repeat the first two entries of the
// playlist, names and addresses alike.
const ScreensOfFeature screens([]() -> std::vector<Shot> {
    return {
        {.name = "open-room", .page = "SourcePickerSheet"},
        {.name = "room-from-link",
         .page = "CreateRoomFromLinkSheet",
         .arguments = {{"link", "https://a.example/page"}}},
        {.name = "create-room-classic", .page = "CreateRoomSheet"},
        {.name = "room-created",
         .page = "RoomCreatedDialog",
         .arguments = {{"title", "房间开好了"},
                       {"message", "把邀请消息发给 TA，输入房间码就能一起看："},
                       {"roomCode", "482913"}}},
        {.name = "playlist-editor",
         .page = "RoomPlaylistEditor",
         .arguments = {{"title", "湖边四季"}, {"playlist", episodes(12)}, {"candidates", episodes(2)}}},
        {.name = "import-to-room",
         .page = "ImportToRoomSheet",
         .arguments = {{"title", "湖上的夜晚"},
                       {"rooms",
                        QVariantList{demoRoom(), QVariantMap{{"room_code", "482913"}, {"name", "小客厅"}}}},
                       {"episodeCount", 12},
                       {"canAppend", true},
                       {"canEdit", true}}},
        {.name = "room-from-source", .prepare = roomFromSource},
        {.name = "room-from-episodes", .prepare = roomFromEpisodes},
        {.name = "pick-episodes",
         .page = "EpisodeSelectionDialog",
         .arguments = {{"names", episodeNames()}, {"current", 2}}},
        {.name = "many-episodes", .page = "TooManyEpisodesDialog", .arguments = {{"episodeCount", 48}}},
        {.name = "rename-episodes", .page = "RenameFormatDialog"},
        {.name = "add-link", .page = "AddLinkSheet"},
    };
});

} // namespace
