/*
 * Makes SourceRooms out of what a page plays, either a video with its episodes or a live stream,
 * and passes them to createSourceRoom. A video with up to mostAtOnce episodes goes in whole. With
 * more, chooseEpisodes first asks which ones, and the answer decides the playlist, the note and
 * the number of people. videoWithEpisodes builds the record of the video in both cases.
 */
#include "app/room/making/source_rooms.h"

#include "app/core/locale_notifier.h"
#include "app/core/navigator.h"

namespace {

/// More make a room slow to open for everybody.
constexpr int mostAtOnce = 40;

// Counts up from 0 and stops at the limit: 3 gives 0, 1, 2, while 50 gives 0 to 39 and 0 gives an
// empty list.
QList<int> firstEpisodes(int count) {
    QList<int> chosen(std::min(count, mostAtOnce));
    std::iota(chosen.begin(), chosen.end(), 0);
    return chosen;
}

// Needs at least one episode, as it reads the first and the last; chooseEpisodes does not give an
// empty choice. Both names go into one arg() call, so a name that contains "%3" is not filled in
// itself.
QString chosenNote(const Json& episodes) {
    return QStringLiteral("已选择 %1 集，从 %2 到 %3")
        .arg(episodes.size())
        .arg(textAt(episodes.front(), "name"), textAt(episodes.back(), "name"));
}

/// Which episodes, and how many people when that was asked too. None when the person has thought better of
/// it.
struct ChosenEpisodes {
    // Positions in the page's whole list, whereas `current` is a position in this one.
    QList<int> episodes;
    int current = 0;
    int maxMembers = 100;
};

// Asks in two steps. The first dialog offers the first episodes or a choice by hand, and only the
// latter opens the second dialog. Closing either without an answer gives none.
Task<std::optional<ChosenEpisodes>> chooseEpisodes(AppContext& context, VideoOfPage video) {
    auto& navigator = context.get<Navigator>();
    const auto count = int(video.episodes.size());
    const QVariantMap countArgument{{"episodeCount", count}};
    const QVariant answer = co_await navigator.open("TooManyEpisodesDialog", countArgument);
    const QVariantMap way = answer.toMap();
    if (way.isEmpty())
        co_return std::nullopt;
    if (way["usesFirst"].toBool()) {
        // An episode further on is nearest to the last of them.
        ChosenEpisodes choice{.episodes = firstEpisodes(count),
                              .current = std::min(playingEpisode(video), mostAtOnce - 1),
                              .maxMembers = way["maxMembers"].toInt()};
        co_return choice;
    }
    QStringList names;
    for (const Json& episode : video.episodes)
        names.append(textAt(episode, "name"));
    const QVariantMap arguments{{"names", names}, {"current", playingEpisode(video)}};
    const QVariant picked = co_await navigator.open("EpisodeSelectionDialog", arguments);
    ChosenEpisodes choice;
    for (const QVariant& index : picked.toList())
        choice.episodes.append(index.toInt());
    if (choice.episodes.isEmpty())
        co_return std::nullopt;
    // Translates the position in the whole list into one among the chosen. With 2, 6 and 8 chosen
    // and 6 playing it is 1; with 5 playing indexOf gives -1, and the room starts at 0.
    choice.current = std::max(0, int(choice.episodes.indexOf(playingEpisode(video))));
    co_return choice;
}

} // namespace

// Goes by the address alone, so of two episodes with the same address the first counts.
int playingEpisode(const VideoOfPage& video) {
    for (size_t index = 0; index < video.episodes.size(); ++index)
        if (textAt(video.episodes[index], "url") == video.playingUrl)
            return int(index);
    return 0;
}

// Every position in `chosen` has to exist in video.episodes; nothing is checked here. `chosen` may
// be empty only when the video has no episodes either.
Json videoWithEpisodes(const VideoOfPage& video, const QList<int>& chosen, int current) {
    Json episodes = Json::array();
    for (const int index : chosen) {
        const Json& episode = video.episodes[size_t(index)];
        episodes.push_back({{"name", valueAt(episode, "name")}, {"url", valueAt(episode, "url")}});
    }
    // Told by the count alone, which holds as long as no episode is chosen twice. It is also true
    // when both lists are empty, and so keeps front() from being called on an empty array.
    const bool isWhole = size_t(chosen.size()) == video.episodes.size();
    // The whole list keeps the address that is playing. A part takes that of its first episode,
    // with the playing one standing in where it has no "url".
    const QString address = isWhole ? video.playingUrl : textAt(episodes.front(), "url", video.playingUrl);
    return {{"video_url", address},
            {"video_urls", episodes},
            {"current_episode", current},
            {"video_avatar", video.coverUrl}};
}

Task<> createRoomFromVideo(AppContext& context, VideoOfPage video) {
    SourceRoom room{.name = video.title};
    const auto count = int(video.episodes.size());
    // 40 episodes go in without a question, 41 bring up the dialog.
    if (count <= mostAtOnce) {
        room.video = videoWithEpisodes(video, firstEpisodes(count), playingEpisode(video));
        room.note = context.get<LocaleNotifier>().text(
            TextPair{"请确保片源流畅播放再创建房间，不然可能会更加卡顿哦",
                     "Please ensure smooth playback before creating room, otherwise it may be more laggy"});
    } else {
        const auto choice = co_await chooseEpisodes(context, video);
        if (!choice)
            co_return;
        room.video = videoWithEpisodes(video, choice->episodes, choice->current);
        room.note = chosenNote(room.video["video_urls"]);
        room.noteIcon = QStringLiteral("playlist_play");
        // The first dialog may have asked for this number; after a choice by hand it is the
        // default of 100.
        room.maxMembers = choice->maxMembers;
    }
    co_await createSourceRoom(context, std::move(room));
}

// The stream becomes a playlist with a single episode. Since `next` is a toast and toastButton
// keeps its default, the person stays on the page and gets a button that leads to the room.
Task<> createRoomFromLive(AppContext& context, QString roomName, QString episodeName, QString streamUrl) {
    const Json episode{{"name", episodeName}, {"url", streamUrl}};
    SourceRoom room{.title = QStringLiteral("创建新房间"),
                    .name = roomName,
                    .maySmallBePublic = true,
                    .video = {{"video_url", streamUrl},
                              {"video_urls", Json::array({episode})},
                              {"current_episode", 0},
                              {"video_avatar", ""},
                              {"tag", "live"}},
                    .next = SourceRoom::Next::toast,
                    .toast = QStringLiteral("房间创建成功，房间码: %1")};
    co_await createSourceRoom(context, std::move(room));
}
