#pragma once

#include "app/core/screen.h"

/// Asks for name, size and privacy of a new room, and makes it. Owned by its view, which closes with the
/// record.
class DetailCreateRoomDialog : public Screen {
    Q_OBJECT
    QML_ELEMENT
    Q_PROPERTY(QString name READ name WRITE setName NOTIFY changed)
    Q_PROPERTY(QString maxMembers READ maxMembers WRITE setMaxMembers NOTIFY changed)
    Q_PROPERTY(QVariantMap video MEMBER video_)
    Q_PROPERTY(bool isLive MEMBER isLive_)
    /// Whether a name and a number are asked for here, not left to the service.
    Q_PROPERTY(bool checksEntries MEMBER checksEntries_)
    Q_PROPERTY(bool isPrivate MEMBER isPrivate_ NOTIFY changed)
    Q_PROPERTY(bool mustBePrivate READ mustBePrivate NOTIFY changed)
    Q_PROPERTY(bool isCreating READ isCreating NOTIFY changed)
    Q_PROPERTY(QString nameError READ nameError NOTIFY changed)

public:
    const QString& name() const { return name_; }
    void setName(const QString& name);
    const QString& maxMembers() const { return maxMembers_; }
    void setMaxMembers(const QString& text);
    /// Rooms for three and fewer are, but for live streams.
    bool mustBePrivate() const { return !isLive_ && maxMembers_.toInt() <= 3; }
    bool isCreating() const { return isCreating_; }
    const QString& nameError() const { return nameError_; }

    Q_INVOKABLE void submit() { create(); }
    /// The dialog stays as it is when the room could not be made.
    Task<> create();

signals:
    void changed();
    void created(const QVariantMap& room);

private:
    QString name_;
    QString maxMembers_;
    QVariantMap video_;
    QString nameError_;
    bool isLive_ = false;
    bool checksEntries_ = false;
    bool isPrivate_ = true;
    bool isCreating_ = false;
};
