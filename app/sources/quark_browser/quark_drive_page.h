#pragma once

#include "app/core/screen.h"
#include "app/sources/quark_browser/drive_folder.h"
#include "app/sources/quark_browser/drive_opener.h"
#include "app/sources/quark_browser/drive_rooms.h"

/// The person's cloud drive, one folder at a time. Its parts do the work: the folder that is shown, what
/// opens its files, and the rooms that are made of its videos.
class QuarkDrivePage : public Screen {
    Q_OBJECT
    QML_ELEMENT
    /// Where it begins. Set once.
    Q_PROPERTY(QString folderId MEMBER folderId_)
    Q_PROPERTY(QString title MEMBER title_)
    /// Videos are being chosen.
    Q_PROPERTY(bool isSelecting READ isSelecting WRITE setSelecting NOTIFY changed)
    /// Collections are shown as a wall of posters.
    Q_PROPERTY(bool isWall READ isWall WRITE setWall NOTIFY changed)
    Q_PROPERTY(DriveFolder* folder READ folder CONSTANT)

public:
    QuarkDrivePage();

    bool isSelecting() const { return isSelecting_; }
    void setSelecting(bool isSelecting);
    bool isWall() const { return isWall_; }
    void setWall(bool isWall);
    DriveFolder* folder() { return &folder_; }

    /// "已选 3 个 · 共 2 小时 15 分".
    Q_INVOKABLE QString selectionSummary(const QStringList& fileIds) const;

    Q_INVOKABLE void open(const QuarkEntry& entry);
    Q_INVOKABLE void play(const QuarkEntry& video) { opener_.playVideo(video); }
    /// One that lies in another folder.
    Q_INVOKABLE void playElsewhere(const QuarkEntry& video) { opener_.playElsewhere(video); }
    /// After pressing "refresh".
    Q_INVOKABLE void refresh();
    Q_INVOKABLE void signIn() { openLogin(); }

    /// Rooms of the title that the folder holds: all episodes, or the version that is chosen.
    Q_INVOKABLE void createRoomOfTitle() { createRoom(videosOfTitle(), folder_.head().title); }
    Q_INVOKABLE void appendTitle() { append(videosOfTitle()); }
    /// Rooms of the folder's chosen videos, or of some that another panel shows.
    Q_INVOKABLE void createRoomOfChosen(const QStringList& fileIds) { createRoom(chosen(fileIds), {}); }
    Q_INVOKABLE void appendChosen(const QStringList& fileIds) { append(chosen(fileIds)); }
    Q_INVOKABLE void createRoomOf(const QVariantList& videos, const QString& name);
    Q_INVOKABLE void appendAll(const QVariantList& videos);
    /// Asks what to do with the videos of a folder that is not open.
    Q_INVOKABLE void showFolderActions(const QuarkEntry& folder) { chooseFolderAction(folder); }

    Q_INVOKABLE void showAccount(bool isWide) { openAccount(isWide); }

signals:
    void changed();
    void selectionEnded();
    /// What was watched last is no longer what it was.
    void watched();
    void closeRequested();

private:
    void opened() override;
    Task<> openLogin();
    std::vector<QuarkEntry> videosOfTitle() const;
    std::vector<QuarkEntry> chosen(const QStringList& fileIds) const;
    Task<> createRoom(std::vector<QuarkEntry> videos, QString name);
    Task<> append(std::vector<QuarkEntry> videos);
    Task<> chooseFolderAction(QuarkEntry folder);
    /// Of several versions of a film only the one that suits a room best.
    Task<std::vector<QuarkEntry>> videosOf(QuarkEntry folder);
    Task<> openAccount(bool isWide);
    Task<bool> isSure(QString title, QString message, QString confirmLabel);

    QString folderId_ = QStringLiteral("0");
    QString title_;
    DriveFolder folder_{*this};
    DriveOpener opener_{*this, folder_};
    DriveRooms rooms_{*this};
    bool isSelecting_ = false;
    bool isWall_ = false;
};
