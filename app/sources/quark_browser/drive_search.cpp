/*
 * Searches the drive and shows the hits in two parts, folders first and then files grouped by the
 * folder they lie in. runSearch() gathers pages of hits, show() sorts them into folders_ and
 * groups_, and findPaths() then finds out group by group where each lies, so results are on screen
 * before their paths are. The signal changed leads to arrange(), which rebuilds the rows in
 * findings_ from that state. With a scope switched on, a group appears only once its path is known
 * to lead through the scope's folder.
 */
#include "app/sources/quark_browser/drive_search.h"

#include "app/core/navigator.h"
#include "app/sources/quark/drive_texts.h"
#include "app/sources/quark/quark_drive_client.h"
#include "app/sources/quark/release_names.h"
#include "app/sources/quark_browser/folder_contents.h"

QString QuarkSearchGroup::title() const {
    const QString name = folderName();
    // Without a folder's name the facts become the title, and subtitle() leaves them out so that
    // they do not stand there twice. A season's name is kept whole, where parsing would be for
    // names of films and series.
    return name.isEmpty() ? facts() : isSeasonFolderName(name) ? name : parseMediaTitle(name).title;
}

QString QuarkSearchGroup::subtitle() const {
    return folderName().isEmpty() ? pathText() : joinFacts({facts(), pathText()});
}

bool QuarkSearchGroup::isBelow(const QString& folder) const {
    // No path yet means no. The path ends with the group's own folder, so files directly in the
    // given folder count too.
    return path && std::ranges::find(*path, folder, &Step::id) != path->end();
}

QString QuarkSearchGroup::facts() const {
    int videos = 0;
    qint64 seconds = 0;
    for (const QVariant& each : entries) {
        const auto entry = each.value<QuarkEntry>();
        videos += entry.isVideo() ? 1 : 0;
        seconds += entry.isVideo() ? quarkFileDuration(entry.record()) : 0;
    }
    // Other files are mentioned only if there is no video: three videos and two sub-titles give "3
    // 个视频".
    return joinFacts({videos > 0 ? QStringLiteral("%1 个视频").arg(videos)
                                 : QStringLiteral("%1 个文件").arg(entries.size()),
                      formatWatchTimeShort(seconds)});
}

QString QuarkSearchGroup::pathText() const {
    // No path means that the search for it is not over; an empty one is an answer, as for files
    // right in the root.
    if (!path)
        return QStringLiteral("正在定位…");
    QStringList names;
    for (const Step& step : *path)
        names.append(step.name);
    return names.isEmpty() ? QStringLiteral("根目录") : names.join(QStringLiteral(" › "));
}

void QuarkDriveSearchPage::opened() {
    connect(this, &QuarkDriveSearchPage::changed, this, &QuarkDriveSearchPage::arrange);
    // What it shows may be somebody else's then.
    connect(&app<QuarkDriveClient>(), &QuarkDriveClient::accountChanged, this, [this] { runSearch(query_); });
}

Task<> QuarkDriveSearchPage::runSearch(QString text) {
    query_ = text.trimmed();
    problem_.clear();
    // Stopped before the groups are replaced, since the lookups under way are for groups of the
    // former search.
    newestPaths_.cancel();
    if (query_.isEmpty()) {
        // Also drops a search still on its way, whose hits would otherwise fill the page just
        // emptied.
        newest_.cancel();
        isSearching_ = false;
        show({});
        co_return;
    }
    isSearching_ = true;
    emit changed();
    try {
        Found found = co_await newest_(findAll(query_));
        isSearching_ = false;
        show(std::move(found));
    } catch (const Failure& failure) {
        isSearching_ = false;
        // The former hits stay, as show() is not called; only the problem is new.
        problem_ = failure.message();
        emit changed();
        co_return;
    }
    co_await findPaths();
}

Task<QuarkDriveSearchPage::Found> QuarkDriveSearchPage::findAll(QString text) {
    constexpr int mostPages = 4;
    Found found;
    for (int page = 1; page <= mostPages; ++page) {
        const QuarkSearchResult next = co_await app<QuarkDriveClient>().search(text, page);
        found.items.insert(found.items.end(), next.items.begin(), next.items.end());
        found.total = next.total;
        // Stops early once all hits are there. With 130 hits and pages of 50, the third page would
        // be the last. After four pages the rest is left out, which countText() tells from total.
        if (next.items.empty() || qint64(found.items.size()) >= found.total)
            break;
    }
    co_return found;
}

void QuarkDriveSearchPage::clearGroups() {
    // The inner exchange moves the present groups to formerGroups_, and the outer one hands out
    // those from the round before to be deleted. Groups thus live one round longer, because the
    // rows in findings_ still point to them until arrange() has run.
    qDeleteAll(std::exchange(formerGroups_, std::exchange(groups_, {})));
}

void QuarkDriveSearchPage::show(Found found) {
    total_ = found.total;
    folders_.clear();
    clearGroups();
    // The drive gives what fits best first; only the files within a folder have an order of their own.
    std::vector<std::pair<QString, std::vector<Json>>> files;
    for (Json& item : found.items) {
        if (isQuarkFolder(item)) {
            folders_.append(QVariant::fromValue(QuarkEntry(std::move(item))));
            continue;
        }
        // Read before the item is moved away below.
        const QString parent = textAt(item, "pdir_fid");
        auto inside = std::ranges::find(files, parent, [](const auto& each) { return each.first; });
        if (inside == files.end())
            inside = files.insert(files.end(), {parent, {}});
        inside->second.push_back(std::move(item));
    }
    // The fullest folders come first, and stability keeps the drive's order among equals: sizes 2,
    // 5, 2 become 5, then the two others as they came.
    std::ranges::stable_sort(files, std::greater(), [](const auto& each) { return each.second.size(); });
    for (auto& [folderId, inside] : files) {
        sortQuarkEpisodes(inside);
        auto* group = new QuarkSearchGroup;
        group->setParent(this);
        group->folderId = folderId;
        // True only for the first group, as the list is still empty then.
        group->isExpanded = groups_.isEmpty();
        for (Json& file : inside)
            group->entries.append(QVariant::fromValue(QuarkEntry(std::move(file))));
        groups_.append(group);
    }
    // arrange() runs within this signal, so the rows are new by the time restarted is sent.
    emit changed();
    emit restarted();
}

Task<> QuarkDriveSearchPage::findPaths() {
    // A copy, since groups_ may be replaced while a lookup waits. The paths are sought one after
    // another, in the order on screen.
    const std::vector<QPointer<QuarkSearchGroup>> groups(groups_.begin(), groups_.end());
    for (const QPointer<QuarkSearchGroup>& group : groups) {
        const auto path = co_await newestPaths_(pathOf(group->folderId));
        group->path = path;
        emit group->changed();
        // The group's own signal is enough for its text. Only within a scope does a new path
        // decide whether the group is shown at all, so the rows must be arranged again.
        if (isInScope_)
            emit changed();
    }
}

Task<std::vector<QuarkSearchGroup::Step>> QuarkDriveSearchPage::pathOf(QString folderId) {
    constexpr size_t deepest = 12;
    std::vector<QuarkSearchGroup::Step> path;
    // Climbs from the folder to its parents until the root, "0", which is not part of the path.
    // The limit of 12 steps also ends the climb if the parents should form a circle.
    while (!folderId.isEmpty() && folderId != QLatin1String("0") && path.size() < deepest) {
        Json folder;
        try {
            folder = co_await app<QuarkDriveClient>().fileInfo(folderId);
        } catch (const Failure&) {
            // The part that is known has to do.
            break;
        }
        // Each parent goes in front, so the path reads from the outermost folder inwards.
        path.insert(path.begin(), {folderId, quarkFileName(folder)});
        folderId = textAt(folder, "pdir_fid");
    }
    co_return path;
}

bool QuarkDriveSearchPage::isLocating() const {
    // Without a scope no group waits for its path to be shown, so there is nothing to wait for.
    return isInScope_ &&
           std::ranges::any_of(groups_, [](const QuarkSearchGroup* group) { return !group->path; });
}

QList<QuarkSearchGroup*> QuarkDriveSearchPage::groups() const {
    if (!isInScope_)
        return groups_;
    QList<QuarkSearchGroup*> shown;
    std::ranges::copy_if(groups_, std::back_inserter(shown),
                         [this](const QuarkSearchGroup* group) { return group->isBelow(scopeId_); });
    return shown;
}

void QuarkDriveSearchPage::arrange() {
    std::vector<DriveFinding> findings;
    if (const QVariantList found = folders(); !found.isEmpty()) {
        findings.push_back({QStringLiteral("最匹配的文件夹")});
        for (const QVariant& folder : found)
            findings.push_back({.heading = {}, .folder = folder.value<QuarkEntry>()});
    }
    if (const QList<QuarkSearchGroup*> found = groups(); !found.isEmpty()) {
        qsizetype count = 0;
        for (const QuarkSearchGroup* group : found)
            count += group->entries.size();
        findings.push_back({QStringLiteral("按所在文件夹 · %1 个文件").arg(count)});
        for (QuarkSearchGroup* group : found)
            findings.push_back({.heading = {}, .group = group});
    }
    // A row that shows a folder cannot go on as one of files.
    for (size_t row = 0; row < std::min(findings.size(), size_t(findings_.rowCount())); ++row)
        if (!findings[row].isLike(findings_.at(int(row))))
            findings_.show({});
    findings_.show(std::move(findings));
}

QString QuarkDriveSearchPage::countText() const {
    // Counts what was fetched, whether or not a scope hides some of it: 200 hits with 80 fetched
    // read as the first 80 of 200.
    qsizetype shown = folders_.size();
    for (const QuarkSearchGroup* group : groups_)
        shown += group->entries.size();
    return total_ > shown ? QStringLiteral("共 %1 项，显示前 %2 项").arg(total_).arg(shown)
                          : QStringLiteral("共 %1 项").arg(total_);
}

void QuarkDriveSearchPage::openFolder(const QString& id, const QString& name) {
    app<Navigator>().show("QuarkDrivePage", {{"folderId", id}, {"title", name}});
}

void QuarkDriveSearchPage::openFile(const QuarkEntry& file, const QString& folderName) {
    const QString folder = textAt(file.record(), "pdir_fid");
    // A video is played at once, with its folder's id along; for other files the folder they lie
    // in is opened instead.
    if (file.isVideo())
        app<Navigator>().show("QuarkVideoPage", {{"fid", file.fid()}, {"folderId", folder}});
    else
        openFolder(folder, folderName);
}
