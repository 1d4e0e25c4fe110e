/*
 * Ties the parts of the drive's page together: what is pressed goes on to the folder, the opener
 * or the rooms, and their signals come back as the end of a selection, a refresh or a login. Work
 * on rooms starts from a list of videos, taken from the open folder, from another panel or from a
 * folder that is read for it. The tasks are started without being waited for, so they report
 * problems through notices themselves.
 */
#include "app/sources/quark_browser/quark_drive_page.h"

#include "app/core/notices.h"
#include "app/sources/quark/drive_texts.h"
#include "app/sources/quark/quark_drive_client.h"
#include "app/ui/overlays/run_cancellable.h"
#include "platform/text/log.h"

namespace {

// True stands for the list, the opposite of isWall_, so the value is negated both when it is read
// and when it is written.
const QString listKey = QStringLiteral("quark_library_as_list");

// A value that holds no entry becomes a default one and is not left out, so the result is as long
// as the list.
std::vector<QuarkEntry> toEntries(const QVariantList& list) {
    std::vector<QuarkEntry> entries;
    for (const QVariant& each : list)
        entries.push_back(each.value<QuarkEntry>());
    return entries;
}

} // namespace

QuarkDrivePage::QuarkDrivePage() {
    connect(&folder_, &DriveFolder::signInNeeded, this, [this] { openLogin(); });
    connect(&folder_, &DriveFolder::moved, this, &QuarkDrivePage::selectionEnded);
    connect(&rooms_, &DriveRooms::done, this, &QuarkDrivePage::selectionEnded);
    connect(&opener_, &DriveOpener::watched, this, [this] {
        refresh();
        emit watched();
    });
}

void QuarkDrivePage::opened() {
    // Also when that happens on another page.
    connect(&app<QuarkDriveClient>(), &QuarkDriveClient::accountChanged, this, [this] {
        if (app<QuarkDriveClient>().isSignedIn())
            folder_.changeAccount();
        else
            folder_.clear();
    });
    // Without a stored choice this gives false, the list. The folder is told before start(), so it
    // knows its form when it begins to load.
    isWall_ = !app<Preferences>().boolean(listKey).value_or(true);
    folder_.setWall(isWall_);
    emit changed();
    folder_.start(folderId_, title_);
}

void QuarkDrivePage::setSelecting(bool isSelecting) {
    if (isSelecting_ == isSelecting)
        return;
    isSelecting_ = isSelecting;
    folder_.setSelecting(isSelecting);
    emit changed();
}

void QuarkDrivePage::setWall(bool isWall) {
    if (isWall_ == isWall)
        return;
    isWall_ = isWall;
    app<Preferences>().set(listKey, !isWall);
    folder_.setWall(isWall);
    emit changed();
}

void QuarkDrivePage::refresh() {
    app<QuarkDriveClient>().folderStats().clear();
    folder_.load();
}

// No answer counts as false, so leaving the login without signing in closes this page as well.
Task<> QuarkDrivePage::openLogin() {
    const QVariant answer = co_await app<Navigator>().open("QuarkLoginPage");
    if (!answer.toBool())
        emit closeRequested();
}

void QuarkDrivePage::open(const QuarkEntry& entry) {
    if (entry.isFolder())
        folder_.enter(entry.fid(), entry.name());
    else
        opener_.open(entry);
}

// Versions are the same film several times over, so only the one in focus stands for the title;
// otherwise all videos of the folder do.
std::vector<QuarkEntry> QuarkDrivePage::videosOfTitle() const {
    return folder_.areVersions() ? std::vector{folder_.head().focus} : folder_.contents().videos;
}

// Goes through the folder's videos, so the result has their order and not that of the ids, and ids
// from elsewhere drop out. Videos c, a, b with the ids b, c give c, b.
std::vector<QuarkEntry> QuarkDrivePage::chosen(const QStringList& fileIds) const {
    const QSet<QString> wanted(fileIds.begin(), fileIds.end());
    std::vector<QuarkEntry> videos;
    std::ranges::copy_if(folder_.contents().videos, std::back_inserter(videos),
                         [&wanted](const QuarkEntry& video) { return wanted.contains(video.fid()); });
    return videos;
}

QString QuarkDrivePage::selectionSummary(const QStringList& fileIds) const {
    qint64 seconds = 0;
    for (const QuarkEntry& video : chosen(fileIds))
        seconds += quarkFileDuration(video.record());
    const QString duration = formatWatchTimeShort(seconds);
    return QStringLiteral("已选 %1 个").arg(fileIds.size()) +
           (duration.isEmpty() ? QString() : QStringLiteral(" · 共 ") + duration);
}

void QuarkDrivePage::createRoomOf(const QVariantList& videos, const QString& name) {
    createRoom(toEntries(videos), name);
}

void QuarkDrivePage::appendAll(const QVariantList& videos) { append(toEntries(videos)); }

// Takes the videos by value: the invokable methods do not wait for the task, and a reference to
// their temporary list would dangle once the coroutine is suspended.
Task<> QuarkDrivePage::createRoom(std::vector<QuarkEntry> videos, QString name) {
    if (videos.empty())
        co_return app<Notices>().showSnackBar(QStringLiteral("没有可用的视频文件"));
    co_await rooms_.create(std::move(videos), name);
}

Task<> QuarkDrivePage::append(std::vector<QuarkEntry> videos) {
    if (videos.empty())
        co_return app<Notices>().showSnackBar(QStringLiteral("没有可用的视频文件"));
    co_await rooms_.append(std::move(videos));
}

Task<> QuarkDrivePage::chooseFolderAction(QuarkEntry folder) {
    const QVariantMap arguments{{"name", folder.name()}};
    const QVariant answer = co_await app<Navigator>().open("QuarkFolderActionsSheet", arguments);
    // A sheet that is closed without a choice gives an invalid answer. A valid one other than
    // "create" means append, further down.
    if (!answer.isValid())
        co_return;
    const std::vector<QuarkEntry> videos = co_await videosOf(folder);
    // videosOf has already shown a notice that says why there are none.
    if (videos.empty())
        co_return;
    if (answer == QStringLiteral("create"))
        co_await rooms_.create(videos, folder.name());
    else
        co_await rooms_.append(videos);
}

Task<std::vector<QuarkEntry>> QuarkDrivePage::videosOf(QuarkEntry folder) {
    auto& drive = app<QuarkDriveClient>();
    auto& notices = app<Notices>();
    FolderContents contents;
    try {
        const auto list = [&drive, folder](CancelToken) { return drive.listFolder(folder.fid()); };
        const auto listing =
            runCancellable(app<Navigator>(), processing(QStringLiteral("正在读取文件夹视频...")), list);
        std::vector<Json> entries = co_await listing;
        contents = FolderContents(std::move(entries), false);
    } catch (const Failure& failure) {
        notices.showSnackBar(QStringLiteral("读取文件夹失败: ") + failure.message());
        co_return {};
    }
    if (contents.videos.empty()) {
        notices.showSnackBar(QStringLiteral("该文件夹下没有可用的视频文件"));
        co_return {};
    }
    // Three versions of one film give a list of one, and the notice names the version that was
    // taken. Other kinds of folder hand over all their videos.
    if (contents.kind != QuarkFolderKind::versions)
        co_return contents.videos;
    const QuarkEntry version = pickDefaultVersion(contents.videos);
    notices.showSnackBar(QStringLiteral("这是同一部片的 %1 个版本，已选「%2」；要换版本请进入文件夹")
                             .arg(contents.videos.size())
                             .arg(version.versionLabel()));
    co_return std::vector{version};
}

Task<bool> QuarkDrivePage::isSure(QString title, QString message, QString confirmLabel) {
    const Notices::Question question{.title = title, .message = message, .confirmLabel = confirmLabel};
    return app<Notices>().confirm(question);
}

Task<> QuarkDrivePage::openAccount(bool isWide) {
    const QVariantMap arguments{{"isWide", isWide}};
    const QVariant answer = co_await app<Navigator>().open("QuarkAccountSheet", arguments);
    const QString wish = answer.toString();
    // Stays false when the answer is none of the three wishes, as when the sheet is dismissed, so
    // the logout below needs both a known wish and a yes.
    bool isAgreed = false;
    if (wish == QLatin1String("logout"))
        isAgreed = co_await isSure(QStringLiteral("退出夸克账号"),
                                   QStringLiteral("退出后要重新扫码才能浏览网盘。"), QStringLiteral("退出"));
    else if (wish == QLatin1String("switch"))
        isAgreed =
            co_await isSure(QStringLiteral("切换夸克账号"),
                            QStringLiteral("会退出当前账号，再扫码登录另一个账号。"), QStringLiteral("切换"));
    else if (wish == QLatin1String("renew"))
        isAgreed =
            co_await isSure(QStringLiteral("重置登录状态"),
                            QStringLiteral("确定要清除当前登录状态并重新登录吗？"), QStringLiteral("确定"));
    if (!isAgreed)
        co_return;
    app<QuarkDriveClient>().logout();
    if (wish == QLatin1String("logout")) {
        emit closeRequested();
        co_return;
    }
    // What the old account showed goes before the login opens. If that login is given up,
    // openLogin closes the page.
    folder_.reset();
    co_await openLogin();
}
