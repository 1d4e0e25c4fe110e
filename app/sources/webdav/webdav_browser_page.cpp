/*
 * Drives the folder view: loadDirectory() is the one way to another folder, whether by crumb,
 * retry, refresh or a change of account. It sets the flags that state() is worked out from, fills
 * the rows and then tells the view where to scroll. Opening a video first asks the service for an
 * address and then shows the player page; going elsewhere cancels that.
 */
#include "app/sources/webdav/webdav_browser_page.h"

#include "app/core/navigator.h"
#include "app/core/notices.h"
#include "app/sources/webdav/webdav_files.h"
#include "app/sources/webdav/webdav_rooms.h"

void WebDavBrowserPage::opened() {
    connect(&service(), &WebDavService::changed, this, &WebDavBrowserPage::changed);
    connect(&service(), &WebDavService::currentAccountChanged, this, [this] {
        // Without this, the root of the new account would pass for the folder already shown, and
        // folderShown() would not be emitted.
        shownPath_.clear();
        loadDirectory(QStringLiteral("/"));
    });
    loadDirectory(currentPath_);
}

WebDavBrowserPage::State WebDavBrowserPage::state() const {
    // A refresh does not count as loading, so the rows stay visible meanwhile.
    if (isLoading_ && !isRefreshing_)
        return Loading;
    if (!service().currentAccount())
        return NoServer;
    return errorMessage_.isEmpty() ? Folder : Problem;
}

QStringList WebDavBrowserPage::crumbs() const {
    return QStringList{QStringLiteral("根目录")} + currentPath_.split('/', Qt::SkipEmptyParts);
}

void WebDavBrowserPage::openCrumb(int index) {
    // For "/a/b" the crumbs are the root, "a" and "b": index 1 gives "/a" and index 0 gives "/".
    // At the root, goUp() passes -1, which is ignored.
    if (index >= 0)
        loadDirectory('/' + crumbs().sliced(1, index).join('/'));
}

void WebDavBrowserPage::setSearching(bool isSearching) {
    isSearching_ = isSearching;
    files_.setFilter({});
    emit changed();
}

void WebDavBrowserPage::refresh() {
    // Must be read before loadDirectory(), which changes the state and clears isRefreshing_. For
    // that reason the flag is also set only after the call.
    const bool isShown = state() == Folder;
    loadDirectory(currentPath_, true);
    isRefreshing_ = isShown;
    emit changed();
}

Task<> WebDavBrowserPage::loadDirectory(QString path, bool isForced) {
    // At once, so that "retry" means the folder that failed.
    currentPath_ = path;
    stopOpening();
    isLoading_ = true;
    isRefreshing_ = false;
    errorMessage_.clear();
    setSearching(false);
    const Task<WebDavFolder> loading = newest_(service().list(path, isForced));
    try {
        const WebDavFolder folder = co_await loading;
        files_.show(folder);
    } catch (const Failure& failure) {
        // After a failure no folder counts as shown, so a retry that succeeds emits folderShown()
        // even for the same path.
        shownPath_.clear();
        errorMessage_ = isConnected() ? QStringLiteral("加载失败: ") + failure.message() : failure.message();
    }
    isLoading_ = false;
    isFirstLoad_ = false;
    emit changed();
    if (!errorMessage_.isEmpty() || shownPath_ == path)
        co_return;
    // Going from "/a/b" up to "/a" looks for the row that leads to "/a/b", which is "b".
    const QString left = std::exchange(shownPath_, path);
    emit folderShown(files_.rowTowards(left));
}

Task<> WebDavBrowserPage::openFile(DavEntry entry) {
    if (entry.isFolder) {
        loadDirectory(entry.path);
        co_return;
    }
    if (fileKindOf(entry) != FileKind::video)
        co_return app<Notices>().showSnackBar(QStringLiteral("暂不支持打开 %1 类型的文件").arg(entry.name));
    const std::optional<WebDavAccount> account = service().currentAccount();
    if (isOpening_ || !account)
        co_return;
    isOpening_ = true;
    emit changed();
    const Task<QString> asking = opening_(service().playAddress(*account, entry.path));
    const QString address = co_await asking;
    isOpening_ = false;
    emit changed();
    QVariantMap info{{"format", extensionOf(entry.name)}, {"fileName", entry.name}, {"filePath", entry.path}};
    if (entry.size)
        info["size"] = *entry.size;
    if (entry.modified.isValid())
        info["modifiedTime"] = entry.modified.toString(QStringLiteral("yyyy-MM-dd HH:mm:ss.zzz"));
    app<Navigator>().show(QStringLiteral("WebDavPlayerPage"),
                          {{"url", address}, {"title", entry.name}, {"info", info}});
}

void WebDavBrowserPage::stopOpening() {
    opening_.cancel();
    // Lowered by hand, since openFile() lowers it only once its address has come.
    isOpening_ = false;
    emit changed();
}

void WebDavBrowserPage::clearCache() {
    service().clearCache();
    app<Notices>().showSnackBar(QStringLiteral("缓存已清除"), 2000);
}

// Both change the current account, which brings its root.
void WebDavBrowserPage::openAccounts() {
    stopOpening();
    app<Navigator>().show(QStringLiteral("WebDavAccountsPage"));
}

void WebDavBrowserPage::connectNewAccount() {
    app<Navigator>().show(QStringLiteral("WebDavAccountEditorPage"));
}

void WebDavBrowserPage::createRoomFromFolder(int row) {
    const DavEntry& folder = files_.at(row);
    ::createRoomFromFolder(context(), {.path = folder.path, .name = folder.name});
}

void WebDavBrowserPage::createRoomFromCurrentFolder() {
    ::createRoomFromFolder(context(), {.path = currentPath_});
}
