#pragma once

#include "app/core/screen.h"
#include "app/sources/netdisk/share_drives.h"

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
    Q_PROPERTY(QString problem READ problem NOTIFY changed)
    /// The share is being read.
    Q_PROPERTY(bool isParsing READ isParsing NOTIFY changed)
    /// The address of a file is being asked for.
    Q_PROPERTY(bool isFetching READ isFetching NOTIFY changed)

public:
    QString title() const;
    const QVariantList& files() const { return files_; }
    const QString& problem() const { return problem_; }
    bool isParsing() const { return isParsing_; }
    bool isFetching() const { return isFetching_; }

    Q_INVOKABLE void reload() { load(); }
    Q_INVOKABLE void openFile(int row) { play(row); }
    Q_INVOKABLE void openAccountSettings() { configureDriveCredentials(context(), drive_); }

    Task<> load();
    Task<> play(int row);

signals:
    void changed();
    void filesChanged();

private:
    void opened() override { load(); }
    void setFetching(bool isFetching);
    /// None after a message.
    Task<std::optional<NetdiskPlaySource>> findSource(ShareFileEntry file);

    QString drive_;
    QString link_;
    QString passcode_;
    QString titleHint_;
    QString title_;
    QVariantList files_;
    QString problem_;
    bool isParsing_ = false;
    bool isFetching_ = false;
    /// From the click on a file until the person is back from its player.
    bool isOpening_ = false;
};
