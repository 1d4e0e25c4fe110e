#include "app/sources/bilibili/pages/bilibili_room.h"

#include "app/room/making/source_room.h"
#include "app/sources/bilibili/bilibili_links.h"
#include "app/sources/bilibili/bilibili_parser.h"
#include "app/sources/bilibili/pages/quality_choice.h"
#include "app/ui/overlays/run_cancellable.h"
#include "platform/text/amount_text.h"

namespace {

constexpr size_t questionsAtOnce = 4;

QString sourceOf(const BilibiliFilm& film, int index) {
    const BilibiliVideoPart& part = film.video.parts[size_t(index)];
    return part.isEpisode() ? BangumiSource{part.episodeId, part.cid, film.quality}.text()
                            : PartSource{film.link, index + 1}.text();
}

QString nameOf(const BilibiliVideoPart& part, int index) {
    return part.name.isEmpty() ? QStringLiteral("第%1集").arg(index + 1) : part.name;
}

Json entryOf(const BilibiliVideoPart& part, int index) {
    Json entry{{"name", nameOf(part, index)}, {"url", part.videoUrl}};
    if (!part.audioUrl.isEmpty())
        entry["audio_url"] = part.audioUrl;
    if (part.isEpisode()) {
        entry["bangumi_ep_id"] = QString::number(part.episodeId);
        entry["bangumi_cid"] = QString::number(part.cid);
    }
    return entry;
}

/// Finds the addresses that are missing. None when the person has given up.
Task<std::optional<Json>> findRoomVideo(AppContext& context, BilibiliFilm film, QList<int> chosen) {
    if (chosen.isEmpty() && !film.video.parts.empty())
        chosen = {0};
    std::vector<int> missing;
    for (const int index : chosen)
        if (const auto& part = film.video.parts[size_t(index)]; part.videoUrl.isEmpty() && part.isEpisode())
            missing.push_back(index);
    const auto find = [&context, film](int index, CancelToken cancel) {
        const BilibiliVideoPart& part = film.video.parts[size_t(index)];
        const BilibiliCaller caller{{}, cancel};
        return context.get<BilibiliParser>().resolveBangumiEpisode(part.cid, part.episodeId, film.quality,
                                                                   caller);
    };
    const auto finding =
        runCancellable(context.get<Navigator>(), QStringLiteral("正在解析所选剧集播放地址..."),
                       questionsAtOnce, missing, find);
    const PartialResults<BilibiliStreams> found = co_await finding;
    if (!found.leftOut.empty()) {
        const auto& failed = found.leftOut.front();
        const int index = missing[failed.place];
        // Without it the person would have to try them one by one.
        throw Failure(QStringLiteral("「%1」").arg(nameOf(film.video.parts[size_t(index)], index)) +
                      failed.reason);
    }
    for (size_t place = 0; place < found.results.size(); ++place) {
        BilibiliVideoPart& part = film.video.parts[size_t(missing[found.places[place]])];
        part.videoUrl = found.results[place].videoUrl;
        part.audioUrl = found.results[place].audioUrl;
    }
    const auto& jar = context.get<BilibiliCookieJar>();
    HttpHeaders headers = jar.headers();
    Json kept = Json::object();
    for (const auto& [name, value] : headers)
        if (!name.startsWith(QLatin1String("Accept")))
            kept[name.toStdString()] = value;
    co_return roomVideoOf(film, chosen, kept, jar.isLoggedIn() ? jar.cookieText() : QString());
}

} // namespace

QString defaultRoomName(const QString& title, const QString& quality) {
    const QString name = title.trimmed();
    const QString ending = QStringLiteral(" · ") + quality;
    if (name.isEmpty())
        return quality;
    return name.endsWith(ending) ? name : name + ending;
}

Json roomVideoOf(const BilibiliFilm& film, const QList<int>& chosen, const Json& headers,
                 const QString& cookies) {
    Json entries = Json::array();
    Json sources = Json::array();
    for (const int index : chosen) {
        entries.push_back(entryOf(film.video.parts[size_t(index)], index));
        sources.push_back(sourceOf(film, index));
    }
    return {{"video_url", entries.empty() ? QString() : textAt(entries.front(), "url")},
            {"video_urls", entries},
            {"video_avatar", film.video.coverUrl},
            {"tag", "bilibili"},
            {"headers", jsonText(headers)},
            {"base_url", sources},
            {"bilibili_cookies", cookies.isEmpty() ? Json() : Json(cookies)}};
}

Task<> createBilibiliRoom(AppContext& context, BilibiliFilm film) {
    SourceRoom room{.name =
                        defaultRoomName(film.video.title, qualityLabel(film.video.qualities, film.quality)),
                    .asksForLimit = false,
                    .asksForPrivacy = false,
                    .note = film.video.isMultiPart() ? QStringLiteral("房间会按顺序播放") : QString(),
                    .noteIcon = QStringLiteral("playlist_play"),
                    .next = SourceRoom::Next::toast,
                    .toast = QStringLiteral("房间创建成功: %1，包含 %2 集")};
    room.episodes.chosen = {0};
    room.episodes.isInClickOrder = true;
    room.episodes.isNeverEmpty = true;
    for (const BilibiliVideoPart& part : film.video.parts) {
        room.episodes.names.append(part.name);
        room.episodes.details.append(part.seconds > 0 ? paddedClockText(part.seconds) : QString());
    }
    room.findVideo = [&context, film](SourceRoom::Wishes wishes) {
        return findRoomVideo(context, film, wishes.episodes);
    };
    co_await createSourceRoom(context, std::move(room));
}
