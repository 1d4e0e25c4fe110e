#pragma once

#include "app/core/screen.h"
#include "app/sources/webdav/webdav_file_rows.h"
#include "app/sources/webdav/webdav_service.h"

/// Walks through the folders of the current account, plays their videos and makes rooms of them. Owned by its
/// view.
class WebDavBrowserPage : public Screen {
    Q_OBJECT
    QML_ELEMENT
    Q_PROPERTY(State state READ state NOTIFY changed)
    Q_PROPERTY(bool isFirstLoad READ isFirstLoad NOTIFY changed)
    /// The folder that is shown is being read anew.
    Q_PROPERTY(bool isRefreshing READ isRefreshing NOTIFY changed)
    Q_PROPERTY(QString errorMessage READ errorMessage NOTIFY changed)
    Q_PROPERTY(bool isConnected READ isConnected NOTIFY changed)
    /// From the root to the folder that is shown.
    Q_PROPERTY(QStringList crumbs READ crumbs NOTIFY changed)
    Q_PROPERTY(bool isSearching READ isSearching NOTIFY changed)
    Q_PROPERTY(WebDavFileRows* files READ files CONSTANT)
    /// The address of a video is being asked for.
    Q_PROPERTY(bool isOpening READ isOpening NOTIFY changed)

public:
    enum State { Loading, NoServer, Problem, Folder };
    Q_ENUM(State)

    void opened() override;

    State state() const;
    bool isFirstLoad() const { return isFirstLoad_; }
    bool isRefreshing() const { return isLoading_ && isRefreshing_; }
    const QString& errorMessage() const { return errorMessage_; }
    bool isConnected() const { return service().isConnected(); }
    QStringList crumbs() const;
    bool isSearching() const { return isSearching_; }
    WebDavFileRows* files() { return &files_; }
    bool isOpening() const { return isOpening_; }
    const QString& currentPath() const { return currentPath_; }

    Q_INVOKABLE void openCrumb(int index);
    Q_INVOKABLE void goUp() { openCrumb(int(crumbs().size()) - 2); }
    Q_INVOKABLE void open(int row) { openFile(files_.at(row)); }
    Q_INVOKABLE void retry() { loadDirectory(currentPath_); }
    Q_INVOKABLE void refresh();
    Q_INVOKABLE void setSearching(bool isSearching);
    Q_INVOKABLE void search(const QString& text) { files_.setFilter(text); }
    Q_INVOKABLE void clearCache();
    Q_INVOKABLE void openAccounts();
    Q_INVOKABLE void connectNewAccount();
    /// Of a folder in the list.
    Q_INVOKABLE void createRoomFromFolder(int row);
    Q_INVOKABLE void createRoomFromCurrentFolder();

    Task<> loadDirectory(QString path, bool isForced = false);
    Task<> openFile(DavEntry entry);

signals:
    void changed();
    /// Another folder than before. `row` leads back to where the person was; below 0 when none does.
    void folderShown(int row);

private:
    WebDavService& service() const { return app<WebDavService>(); }
    /// The person has gone elsewhere: no player comes after them.
    void stopOpening();

    QString currentPath_ = QStringLiteral("/");
    /// Where `files_` lie; another one while that is being read, or could not be.
    QString shownPath_;
    WebDavFileRows files_;
    QString errorMessage_;
    bool isLoading_ = true;
    bool isFirstLoad_ = true;
    bool isRefreshing_ = false;
    bool isSearching_ = false;
    bool isOpening_ = false;
    LatestRun newest_;
    LatestRun opening_;
};
