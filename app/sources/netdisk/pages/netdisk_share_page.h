#pragma once

#include "app/core/screen.h"
#include "app/sources/netdisk/share_drives.h"
#include "app/ui/lists/loading.h"

/// What lies in one share of a drive. Owned by its view; every drive has the same.
class NetdiskSharePage : public Screen {
    Q_OBJECT
    QML_ELEMENT
    /// Set once, before the page opens.
    Q_PROPERTY(QString drive MEMBER drive_)
    Q_PROPERTY(QString link MEMBER link_)
    Q_PROPERTY(QString passcode MEMBER passcode_)
    /// What the share was called where the link stood; empty when that is not known.
    Q_PROPERTY(QString titleHint MEMBER titleHint_)

    Q_PROPERTY(QString title READ title NOTIFY changed)
    Q_PROPERTY(QVariantList files READ files NOTIFY filesChanged)
    Q_PROPERTY(Loading* loading READ loading CONSTANT)
    /// The address of a file is being asked for.
    Q_PROPERTY(bool isFetching READ isFetching NOTIFY changed)

public:
    QString title() const;
    const QVariantList& files() const { return files_; }
    Loading* loading() { return &loading_; }
    bool isFetching() const { return isFetching_; }

    Q_INVOKABLE void load();
    Q_INVOKABLE void openFile(int row) { play(row); }
    Q_INVOKABLE void openAccountSettings() { configureDriveCredentials(context(), drive_); }

    Task<> play(int row);

signals:
    void changed();
    void filesChanged();

private:
    void opened() override { load(); }
    Task<DriveShareListing> fetchListing();
    void setFetching(bool isFetching);
    /// None after a message.
    Task<std::optional<NetdiskPlaySource>> findSource(ShareFileEntry file);

    Loading loading_;
    QString drive_;
    QString link_;
    QString passcode_;
    QString titleHint_;
    QString title_;
    QVariantList files_;
    bool isFetching_ = false;
    /// From the click on a file until the person is back from its player.
    bool isOpening_ = false;
};
