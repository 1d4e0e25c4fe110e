/*
 * Keeps the path through the drive and the contents of its last step, and turns them into the rows
 * of the page. Moving about ends in `open()`, which sets the path, empties the page and calls
 * `load()`; that fills `contents_`, and `arrange()` derives head, video ids and rows from it. The
 * path always keeps its first step, the root, and much of the code reads it without asking. The
 * top folders are held apart from the contents, since they are wanted in deeper folders too.
 */
#include "app/sources/quark_browser/drive_folder.h"

#include "app/core/notices.h"
#include "app/sources/quark/quark_drive_client.h"
#include "platform/text/log.h"

namespace {

const QString unreadable = QStringLiteral("加载文件失败，可能需要重新登录");

/// The light ones first, since everybody in a room has to load them.
std::vector<QuarkEntry> lightestFirst(std::vector<QuarkEntry> versions) {
    // False sorts before true, so all 4K versions come last, and within each group the smaller
    // file leads: 9 GB in 1080P stands before 5 GB in 4K.
    std::ranges::stable_sort(versions, {}, [](const QuarkEntry& version) {
        return std::pair(quarkResolutionLabel(version.record()) == QLatin1String("4K"),
                         numberAt(version.record(), "size"));
    });
    return versions;
}

} // namespace

void DriveFolder::start(const QString& id, const QString& name) {
    std::vector<Step> path{path_.front()};
    // An empty id or the root's own id leads to the root alone, so it never stands in the path
    // twice.
    if (!id.isEmpty() && id != path.front().id)
        path.push_back({id, name});
    open(std::move(path));
}

void DriveFolder::reset() {
    // Cancelled first, so that a listing still on its way does not fill the page that is being
    // emptied.
    newest_.cancel();
    path_.resize(1);
    clear();
}

void DriveFolder::clear() {
    contents_ = {};
    setTopFolders({});
    // Whoever comes back to this page sees no empty folder, but how to go on.
    if (!isLoading_)
        problem_ = unreadable;
    arrange();
    emit moved();
}

QStringList DriveFolder::path() const {
    QStringList names;
    for (const Step& step : path_)
        names.append(step.name);
    return names;
}

QuarkEntry DriveFolder::firstSeason() const {
    const std::vector<QuarkEntry> seasons = contents_.seasons();
    return isSeries() ? seasons.front() : QuarkEntry();
}

// `left` is the id of the folder that one comes back from; `load()` looks for its row. The old
// contents and the chosen version go before loading starts, so they are never shown under the new
// path.
void DriveFolder::open(std::vector<Step> path, QString left) {
    path_ = std::move(path);
    left_ = std::move(left);
    contents_ = {};
    chosenVersion_.clear();
    arrange();
    emit moved();
    load();
}

void DriveFolder::enter(const QString& id, const QString& name) {
    std::vector<Step> path = path_;
    path.push_back({id, name});
    open(std::move(path));
}

void DriveFolder::enterThrough(const QuarkEntry& folder, const QuarkEntry& child) {
    // Adds the step in between without loading it. From the root this gives root, series, season,
    // and only the season is listed.
    path_.push_back({folder.fid(), folder.name()});
    enter(child.fid(), child.name());
}

void DriveFolder::goTo(int place) {
    // The last step is the folder already open, so it is left out along with places that do not
    // exist.
    if (place < 0 || place >= int(path_.size()) - 1)
        return;
    // `end` is the first step to be cut off. In a path of three, place 0 keeps the root and hands
    // on the id of step 1, the folder whose row is then looked for.
    const auto end = path_.begin() + place + 1;
    open({path_.begin(), end}, end->id);
}

void DriveFolder::goToTop(const QuarkEntry& folder) { open({path_.front(), {folder.fid(), folder.name()}}); }

Task<> DriveFolder::load() {
    isLoading_ = true;
    problem_.clear();
    emit changed();
    // Runs beside the listing and is not waited for: the folder can be shown before the top
    // folders are there.
    if (!isRoot() && topFolders_.isEmpty())
        loadTopFolders();
    bool wasSignedIn = false;
    bool needsSignIn = false;
    try {
        // Asked before listing, because a sign-in that the drive ends takes the cookie with it.
        // Afterwards nobody could tell one that ran out from one that never was.
        const QString cookie = co_await page_.context().get<QuarkDriveClient>().currentCookie();
        wasSignedIn = !cookie.isEmpty();
        std::vector<Json> entries =
            co_await newest_(page_.context().get<QuarkDriveClient>().listFolder(id()));
        contents_ = FolderContents(std::move(entries), isRoot());
        if (isRoot())
            setTopFolders(contents_.folders);
        // Has to come before `arrange()`, which tells the page that something changed.
        isLoading_ = false;
        arrange();
        // Taken out as it is read, so that a later reload does not jump to the row again.
        const QString left = std::exchange(left_, {});
        if (const int row = left.isEmpty() ? -1 : rows_.rowOf(left); row >= 0)
            emit returned(row);
    } catch (const QuarkFailure& failure) {
        needsSignIn = failure.kind() == QuarkFailure::Kind::signInNeeded;
        // Whoever was not signed in before gets no failure to read, just the request to sign in.
        if (!needsSignIn || wasSignedIn)
            fail(failure.message());
    }
    if (!needsSignIn)
        co_return;
    // What went wrong can be read before the sign-in covers it.
    if (wasSignedIn)
        co_await newest_(page_.context().get<Clock>().wait(500ms));
    emit signInNeeded();
}

Task<> DriveFolder::changeAccount() {
    // These belong to the account before; `load()` gets new ones.
    setTopFolders({});
    if (!isRoot()) {
        isLoading_ = true;
        problem_.clear();
        emit changed();
        try {
            co_await newest_(page_.context().get<QuarkDriveClient>().fileInfo(id()));
        } catch (const QuarkFailure& failure) {
            // Only a refusal means that the new account does not have this folder, and the way
            // leads back to the root. After any other failure the folder is tried as usual, and
            // `load()` reports what is wrong.
            if (failure.kind() == QuarkFailure::Kind::refused)
                co_return open({path_.front()});
        }
    }
    co_await load();
}

void DriveFolder::fail(const QString& reason) {
    logLine(QStringLiteral("加载文件失败: ") + reason);
    isLoading_ = false;
    // With rows on the page the message comes as a toast and they stay; an empty page has room for
    // it. The exact reason goes to the log alone.
    if (isEmpty())
        problem_ = unreadable;
    else
        page_.context().get<Notices>().showErrorToast(unreadable);
    emit changed();
}

Task<> DriveFolder::loadTopFolders() {
    try {
        const std::vector<Json> entries = co_await page_.context().get<QuarkDriveClient>().listFolder("0");
        setTopFolders(FolderContents(entries, true).folders);
    } catch (const QuarkFailure& failure) {
        // Not shown to anybody, as the folder itself may have loaded. The list stays empty, so the
        // next load below the root tries again.
        logLine(QStringLiteral("读取根目录失败: ") + failure.message());
    }
}

void DriveFolder::setTopFolders(const std::vector<QuarkEntry>& folders) {
    topFolders_ = toVariants(folders);
    emit topFoldersChanged();
}

void DriveFolder::chooseVersion(const QString& fileId) {
    chosenVersion_ = fileId;
    arrange();
}

void DriveFolder::setSelecting(bool isSelecting) {
    isSelecting_ = isSelecting;
    arrange();
}

void DriveFolder::setWall(bool isWall) {
    isWall_ = isWall;
    arrange();
}

// Works from what is already in memory and asks the drive nothing, so the setters above can call
// it at once. Whatever changes the contents, the path or a choice has to call it, or the rows stay
// as they were.
void DriveFolder::arrange() {
    head_ = folderHeadOf(contents_, path(), chosenVersion_);
    videoIds_.clear();
    for (const QuarkEntry& video : contents_.videos)
        videoIds_.append(video.fid());
    rows_.show(sections());
    emit changed();
}

std::vector<DriveRows::Section> DriveFolder::sections() const {
    const QString folders = QStringLiteral("文件夹");
    const QString videos = QStringLiteral("视频");
    const QString others = QStringLiteral("其他文件");
    // Binds by position and not by name, so the order of the fields in `FolderContents` matters
    // here.
    const auto& [kind, inner, playable, rest] = contents_;
    // Episodes are chosen by their numbers; everything else by its row.
    if (kind == QuarkFolderKind::episodes && isSelecting_)
        return {{QString(), playable, DriveRows::EpisodeChip}, {folders, inner}, {others, rest}};
    // While selecting, every kind but episodes skips the switch and gets the plain layout at the
    // end.
    if (!isSelecting_) {
        switch (kind) {
        case QuarkFolderKind::episodes:
            return {{QStringLiteral("剧集"), playable}, {folders, inner}, {others, rest}};
        case QuarkFolderKind::seasons:
            // The folders are split over two sections: the seasons as cards, and those left over
            // as rows.
            return {{QStringLiteral("选择季"), contents_.seasons(), DriveRows::FolderCard},
                    {QStringLiteral("其他文件夹"), contents_.seasons(false)},
                    {others, rest},
                    {videos, playable}};
        case QuarkFolderKind::versions:
            return {{QStringLiteral("选一个版本"), lightestFirst(playable), DriveRows::Version, false},
                    {folders, inner},
                    {QStringLiteral("不能在线播放"), rest}};
        case QuarkFolderKind::library:
            // The wall changes the folders of a library and no other kind.
            return {{folders, inner, isWall_ ? DriveRows::Poster : DriveRows::Row},
                    {QStringLiteral("散落的视频"), playable},
                    {others, rest}};
        case QuarkFolderKind::plain:
            break;
        }
    }
    return {{folders, inner}, {videos, playable}, {others, rest}};
}
