/*
 * Turns a sorted folder listing into the texts, tags and entries that its heading or its preview
 * shows. folderHeadOf and folderPreviewOf each start a new FolderHead with title and cover, then
 * fill it by the folder's kind. Both get the next episode from findNextEpisode and the version
 * from chosenIn, so they agree on what would play. What a kind does not set stays empty, and a
 * focus without an id means that there is nothing definite to play.
 */
#include "app/sources/quark_browser/folder_head.h"

#include "app/sources/quark/drive_texts.h"
#include "app/sources/quark/release_names.h"

namespace {

struct Sums {
    qint64 duration = 0;
    double size = 0;
    QStringList resolutions;
};

// Adds up durations and sizes, and lists each resolution once, in the order in which the videos
// first show it.
Sums sumsOf(const std::vector<QuarkEntry>& videos) {
    Sums sums;
    for (const QuarkEntry& video : videos) {
        sums.duration += quarkFileDuration(video.record());
        sums.size += numberAt(video.record(), "size");
        const QString resolution = quarkResolutionLabel(video.record());
        if (!resolution.isEmpty() && !sums.resolutions.contains(resolution))
            sums.resolutions.append(resolution);
    }
    return sums;
}

// Zero gives an empty text, so that no "0 集" appears.
QString counted(size_t count, const QString& unit) {
    return count > 0 ? QStringLiteral("%1 %2").arg(count).arg(unit) : QString();
}

// Searches as findNextEpisode does, from the end and by play time. What it finds is therefore
// either the next episode itself or the one right before it, and describeEpisodes tells its cases
// apart by that. When nothing was played, the entry has no id.
QuarkEntry lastPlayed(const std::vector<QuarkEntry>& episodes) {
    for (size_t place = episodes.size(); place-- > 0;)
        if (quarkLastPlayTime(episodes[place].record()) > 0)
            return episodes[place];
    return {};
}

// An id that is not in the list, such as one not chosen yet, falls back to the default version.
// That needs at least one version in the list.
QuarkEntry chosenIn(const std::vector<QuarkEntry>& versions, const QString& chosen) {
    const auto found = std::ranges::find(versions, chosen, &QuarkEntry::fid);
    return found == versions.end() ? pickDefaultVersion(versions) : *found;
}

// A season takes the series' name from the folder above it. That needs three names, as in root,
// "Some Show", "第2季", which gives "Some Show · 第2季"; with only two, the folder above would be the
// root.
void describeEpisodes(FolderHead& head, const std::vector<QuarkEntry>& episodes, const QStringList& path) {
    const Sums sums = sumsOf(episodes);
    const QString duration = formatWatchTimeShort(sums.duration);
    // "第2季" alone would name no series.
    if (path.size() >= 3 && isSeasonFolderName(path.back()))
        head.title = parseMediaTitle(path[path.size() - 2]).title + QStringLiteral(" · ") + path.back();
    head.tags = sums.resolutions;
    head.meta = joinFacts({counted(episodes.size(), QStringLiteral("集")),
                           duration.isEmpty() ? QString() : QStringLiteral("共 ") + duration,
                           formatByteSize(sums.size)});
    const auto next = findNextEpisode(episodes);
    // The focus keeps its empty id here, as no episode is left to go on with.
    if (!next) {
        head.status = QStringLiteral("全部看完了");
        return;
    }
    head.focus = *next;
    const QuarkEntry last = lastPlayed(episodes);
    const QString label = episodeShortLabel(*next);
    // Without any play time, findNextEpisode has given the first episode, so the text speaks of
    // starting there.
    if (last.fid().isEmpty()) {
        head.status = QStringLiteral("还没看过，从 %1 开始").arg(label);
        head.focusLabel = QStringLiteral("接着看 ") + label;
    } else if (last.fid() != next->fid()) {
        // Two different ids mean that the last played episode was watched, and the focus is the
        // one after it.
        head.status = QStringLiteral("上次看到 %1 · 下一集 %2").arg(episodeShortLabel(last), label);
        head.focusLabel = QStringLiteral("接着看 ") + label;
    } else {
        // The same episode was left unfinished. A duration of 2700 with a play time of 900 leaves
        // 1800.
        const qint64 left = quarkFileDuration(next->record()) - quarkLastPlayTime(next->record());
        head.status = QStringLiteral("上次看到 %1 · 还剩 %2").arg(label, formatWatchTimeLong(left));
        head.focusLabel = QStringLiteral("继续看 ") + label;
    }
}

void describeVersions(FolderHead& head, const std::vector<QuarkEntry>& versions, const QString& chosen) {
    // Cover and duration come from the default version, so they stay the same when the person
    // chooses another; only the focus and its label follow the choice. The list is not empty,
    // because FolderContents makes a folder plain when none of its versions can be played.
    const QuarkEntry usual = pickDefaultVersion(versions);
    const QString duration = formatWatchTimeShort(quarkFileDuration(usual.record()));
    head.cover = usual;
    head.focus = chosenIn(versions, chosen);
    head.focusLabel = QStringLiteral("用 %1 开房间").arg(head.focus.versionLabel());
    head.meta = joinFacts({duration.isEmpty() ? QString() : QStringLiteral("时长 ") + duration,
                           counted(versions.size(), QStringLiteral("个可播放版本"))});
}

} // namespace

QString folderTitleOf(const QStringList& path) {
    // A path with no name, or with the root's alone, stands for the drive itself.
    if (path.size() < 2)
        return QStringLiteral("夸克网盘");
    return parseMediaTitle(path.back()).title;
}

FolderHead folderHeadOf(const FolderContents& contents, const QStringList& path,
                        const QString& chosenVersion) {
    FolderHead head{.title = folderTitleOf(path), .folderName = path.isEmpty() ? QString() : path.back()};
    // Only a first guess: describeVersions replaces it with the default version.
    if (!contents.videos.empty())
        head.cover = contents.videos.front();
    if (contents.kind == QuarkFolderKind::seasons) {
        const ParsedMediaTitle parsed = parseMediaTitle(head.folderName);
        // The count is not empty here, as a folder is of this kind only with two or more seasons.
        head.tags = QStringList{counted(contents.seasons().size(), QStringLiteral("季"))} + parsed.tags;
        head.meta = parsed.year ? QString::number(*parsed.year) : QString();
    } else if (contents.kind == QuarkFolderKind::episodes) {
        describeEpisodes(head, contents.videos, path);
    } else if (contents.kind == QuarkFolderKind::versions) {
        describeVersions(head, contents.videos, chosenVersion);
    }
    return head;
}

FolderHead folderPreviewOf(const FolderContents& contents, const QString& folderName,
                           const QString& chosenVersion) {
    const std::vector<QuarkEntry>& videos = contents.videos;
    const ParsedMediaTitle parsed = parseMediaTitle(folderName);
    const Sums sums = sumsOf(videos);
    FolderHead head{.title = parsed.title, .folderName = folderName};
    head.tags = QStringList{parsed.countLabel()} + parsed.tags + sums.resolutions;
    // The count label may be empty, and a resolution may stand both in the folder's name and in
    // its files, so empty and repeated tags are taken out.
    head.tags.removeAll(QString());
    head.tags.removeDuplicates();
    if (!videos.empty())
        head.cover = videos.front();
    // Versions are one film, so adding them up would mislead: three files of a two-hour film would
    // read as six hours. Their total duration and size are left out.
    const bool areVersions = contents.kind == QuarkFolderKind::versions;
    if (contents.kind == QuarkFolderKind::seasons)
        head.meta = counted(contents.seasons().size(), QStringLiteral("季"));
    else
        head.meta = joinFacts(
            {counted(videos.size(), areVersions ? QStringLiteral("个版本") : QStringLiteral("个视频")),
             counted(contents.folders.size(), QStringLiteral("个文件夹")),
             areVersions ? QString() : formatWatchTimeShort(sums.duration),
             areVersions ? QString() : formatByteSize(sums.size)});
    if (contents.kind == QuarkFolderKind::episodes) {
        const auto next = findNextEpisode(videos);
        head.focus = next.value_or(QuarkEntry());
        // Only an episode that was left in the middle has play time here. One that follows a
        // watched episode has none, since findNextEpisode starts from the last one that was
        // played.
        const bool isBegun = next && quarkLastPlayTime(next->record()) >= 1;
        head.status = next ? (isBegun ? QStringLiteral("继续看 ") : QStringLiteral("下一集 ")) +
                                 episodeShortLabel(*next)
                           : QStringLiteral("全部看完了");
    } else if (areVersions) {
        head.cover = pickDefaultVersion(videos);
        head.focus = chosenIn(videos, chosenVersion);
        head.focusLabel = QStringLiteral("用 %1 开房间").arg(head.focus.versionLabel());
        head.status = QStringLiteral("同一部片的 %1 个版本，开房间只用选中的那个").arg(videos.size());
    } else if (videos.size() == 1) {
        // A single video needs no choice. With several in a folder of no special kind, the focus
        // stays empty.
        head.focus = videos.front();
    }
    return head;
}
