/*
 * Finds the subtitle files that lie in the same folders as a room's videos and turns them into
 * records with direct links. The distinct folders are listed in parallel, the names are matched in
 * the background, and then one link is fetched for each matched file. A folder or link that fails
 * is logged and left out, so the rest still arrives.
 */
#include "app/sources/quark_browser/series_subtitles.h"

#include "app/sources/quark/matching_subtitles.h"
#include "app/sources/quark/quark_drive_client.h"
#include "app/sources/quark/share_links.h"
#include "app/sources/quark_browser/drive_rooms.h"
#include "platform/text/log.h"

#include <QHash>
#include <QSet>

namespace {

/// Everybody in the room gets the whole list.
constexpr size_t mostSubtitles = 300;

struct Match {
    QuarkEntry subtitle;
    Json source;
};

// A folder that cannot be listed counts as one without subtitles, so one Failure does not spoil
// the other listings.
Task<std::vector<QuarkEntry>> subtitlesIn(QuarkDriveClient* drive, QString folderId) {
    std::vector<QuarkEntry> files;
    try {
        const std::vector<Json> entries = co_await drive->listFolder(folderId);
        for (const Json& entry : entries)
            files.emplace_back(entry);
    } catch (const Failure& failure) {
        logLine(QStringLiteral("查找字幕失败: ") + failure.message());
    }
    co_return subtitlesAmong(files);
}

QString folderOf(const QuarkEntry& file) { return textAt(file.record(), "pdir_fid"); }

// `videos` and `sources` run side by side: entry i of one belongs to entry i of the other, so
// `sources` must be at least as long.
std::vector<Match> matchesOf(const std::vector<QuarkEntry>& videos, const Json& sources,
                             const std::vector<std::vector<QuarkEntry>>& found) {
    // Grouped by parent folder, so that a video is compared only with the files beside it.
    QHash<QString, std::vector<QuarkEntry>> folders;
    for (const std::vector<QuarkEntry>& subtitles : found)
        for (const QuarkEntry& subtitle : subtitles)
            folders[folderOf(subtitle)].push_back(subtitle);
    std::vector<Match> matches;
    for (size_t index = 0; index < videos.size() && matches.size() < mostSubtitles; ++index) {
        const auto own = findMatchingSubtitles(videos[index], folders.value(folderOf(videos[index])));
        // Walked backwards, so that the match findMatchingSubtitles puts first ends up last, where
        // players look.
        for (auto subtitle = own.rbegin(); subtitle != own.rend(); ++subtitle)
            matches.push_back({*subtitle, sources[index]});
    }
    // The loop checks the limit only between videos: 298 matches and a video with 5 make 303,
    // which are cut to 300 here.
    matches.resize(std::min(matches.size(), mostSubtitles));
    return matches;
}

/// A drive that says nothing is waited for once, not for each of them.
Task<QString> linkInTime(QuarkDriveClient* drive, Clock* clock, QString fileId,
                         std::shared_ptr<milliseconds> latest) {
    // Only a call that returns moves the deadline on. One that throws leaves it as it is, so the
    // files after it get no fresh wait.
    const QString url = co_await subtitleLink(*drive, *clock, fileId, *latest);
    *latest = clock->elapsed() + patienceForSubtitles;
    co_return url;
}

} // namespace

Task<Json> subtitlesOfSeries(AppContext& context, std::vector<QuarkEntry> videos, Json sources) {
    auto* drive = &context.get<QuarkDriveClient>();
    auto* clock = &context.get<Clock>();
    QSet<QString> folders;
    for (const QuarkEntry& video : videos)
        folders.insert(folderOf(video));
    const auto list = [drive](QString folderId) { return subtitlesIn(drive, folderId); };
    const auto listing = inParallel(4, std::vector<QString>(folders.begin(), folders.end()), list);
    // If the listings are not all in by then, the result is an empty array and no link is asked
    // for.
    const bool isListed = co_await doneWithin(*clock, listing, patienceForSubtitles);
    if (!isListed)
        co_return Json::array();
    const std::vector<std::vector<QuarkEntry>> found = co_await listing;
    // A long series takes a while.
    const auto matching =
        inBackground([videos, sources, found] { return matchesOf(videos, sources, found); });
    // The job captured copies of its inputs, so it does not lean on this coroutine's frame.
    const std::vector<Match> matches = co_await matching;

    QStringList files;
    for (const Match& match : matches)
        files << match.subtitle.fid();
    // One file may match several videos. Its link is fetched once and looked up by fid for each
    // match below.
    files.removeDuplicates();
    const auto latest = std::make_shared<milliseconds>(clock->elapsed() + patienceForSubtitles);
    const auto fetch = [drive, clock, latest](QString fileId, CancelToken) {
        return linkInTime(drive, clock, fileId, latest);
    };
    const auto fetching =
        runCancellable(context.get<Navigator>(), processing(QStringLiteral("正在获取字幕链接...")), 4,
                       std::vector<QString>(files.begin(), files.end()), fetch);
    const PartialResults<QString> links = co_await fetching;
    // Results may have gaps: places[i] tells which entry of `files` results[i] belongs to.
    QHash<QString, QString> addresses;
    for (size_t index = 0; index < links.results.size(); ++index)
        addresses.insert(files[qsizetype(links.places[index])], links.results[index]);
    for (const auto& leftOut : links.leftOut)
        logLine(QStringLiteral("获取字幕直链失败: ") + leftOut.reason);

    Json subtitles = Json::array();
    for (const auto& [subtitle, source] : matches)
        if (const QString url = addresses.value(subtitle.fid()); !url.isEmpty())
            subtitles.push_back({{"url", url},
                                 {"name", subtitle.name()},
                                 {"fid", subtitle.fid()},
                                 {"type", quarkNameExtension(subtitle.name())},
                                 {"base_url", source}});
    co_return subtitles;
}
