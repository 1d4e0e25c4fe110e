/*
 * Turns the list of recent plays into at most six cards, one for each folder. `load()` runs
 * `find()`, which keeps an unfinished file as it is and replaces a watched one by the episode
 * after it; `titleOf()` then names the result. It runs at opening, on `reload()` and when the
 * account changes.
 */
#include "app/sources/quark_browser/continue_watching.h"

#include "app/sources/quark/quark_drive_client.h"
#include "app/sources/quark/release_names.h"
#include "platform/text/log.h"

void QuarkContinueWatching::opened() {
    connect(&app<QuarkDriveClient>(), &QuarkDriveClient::accountChanged, this, [this] { load(); });
    load();
}

Task<> QuarkContinueWatching::load() {
    try {
        const std::vector<QuarkContinueItem> found = co_await newest_(find());
        // Reached only when the search succeeded, so a failed reload leaves the old cards in
        // place.
        items_.clear();
        for (const QuarkContinueItem& item : found)
            items_.append(QVariant::fromValue(item));
        emit changed();
    } catch (const Failure& failure) {
        logLine(QStringLiteral("继续看加载失败: ") + failure.message());
    }
}

Task<std::vector<QuarkContinueItem>> QuarkContinueWatching::find() {
    constexpr size_t most = 6;
    const std::vector<Json> played = co_await app<QuarkDriveClient>().recentPlays();
    std::vector<QuarkContinueItem> items;
    QSet<QString> folders;
    for (const Json& file : played) {
        const QString folder = textAt(file, "pdir_fid");
        if (items.size() == most)
            break;
        if (!isQuarkVideoEntry(file) || quarkLastPlayTime(file) < 1 || folders.contains(folder))
            continue;
        // Marked before it is known whether a card comes of it. If the first file that counts
        // leads nowhere, older files of the same folder are not tried.
        folders.insert(folder);
        const bool isWatched = isQuarkEntryWatched(file);
        Json entry = file;
        if (isWatched)
            entry = co_await episodeAfter(file);
        if (entry.is_null())
            continue;
        const QString title = co_await titleOf(entry);
        items.emplace_back(entry, title, isWatched, file, app<Clock>().now());
    }
    co_return items;
}

Task<Json> QuarkContinueWatching::episodeAfter(Json file) {
    std::vector<Json> videos;
    try {
        videos = co_await app<QuarkDriveClient>().listFolder(textAt(file, "pdir_fid"));
    } catch (const QuarkFailure& failure) {
        // The drive remembers what was played in folders that are gone; the others have something to go on
        // with.
        logLine(QStringLiteral("继续看加载失败: ") + failure.message());
        co_return Json();
    }
    // Only videos, in episode order, so that the neighbour in the list is the next episode and not
    // a sub-title.
    std::erase_if(videos, [](const Json& entry) { return !isQuarkVideoEntry(entry); });
    sortQuarkEpisodes(videos);
    const auto found = std::ranges::find(videos, quarkFileId(file), quarkFileId);
    // The two tests for the end have to come before `found[1]`, which would otherwise read past
    // the list.
    if (found == videos.end() || found + 1 == videos.end() || isQuarkEntryWatched(found[1]))
        co_return Json();
    co_return found[1];
}

Task<QString> QuarkContinueWatching::titleOf(Json entry) {
    const QString name = quarkFileName(entry);
    EpisodeLabel label = formatEpisodeLabel(name);
    // The folder is asked for only when the name has no title of its own: "01.mkv" in "霓虹侦探 1080P"
    // becomes "霓虹侦探".
    if (!label.hasTitle) {
        QString folderName;
        try {
            const Json folder = co_await app<QuarkDriveClient>().fileInfo(textAt(entry, "pdir_fid"));
            folderName = quarkFileName(folder);
        } catch (const Failure&) {
            // The file's own name has to do.
        }
        label = formatEpisodeLabel(name, folderName);
    }
    co_return label.label.isEmpty() ? name : label.label;
}
