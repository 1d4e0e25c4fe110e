#pragma once

#include "app/core/screen.h"

/// The form of the classic home that makes a room of a name and a link. Owned by its view.
class CreateRoomSheet : public Screen {
    Q_OBJECT
    QML_ELEMENT
    Q_PROPERTY(QString name MEMBER name_)
    Q_PROPERTY(QString link READ link WRITE setLink NOTIFY changed)
    Q_PROPERTY(QString maxMembers READ maxMembers WRITE setMaxMembers NOTIFY changed)
    /// What is wrong with the link, and what helps; empty for one that can be played as it is.
    Q_PROPERTY(QString linkWarning READ linkWarning NOTIFY changed)
    Q_PROPERTY(QString linkTip READ linkTip NOTIFY changed)
    Q_PROPERTY(bool isPrivate READ isPrivate NOTIFY changed)
    /// A room for so few is never open to all.
    Q_PROPERTY(bool isPrivateLocked READ isPrivateLocked NOTIFY changed)
    Q_PROPERTY(bool isPublicAllowed READ isPublicAllowed CONSTANT)
    Q_PROPERTY(bool isCreating READ isCreating NOTIFY changed)

public:
    const QString& link() const { return link_; }
    void setLink(const QString& link);
    const QString& maxMembers() const { return maxMembers_; }
    void setMaxMembers(const QString& text);
    QString linkWarning() const;
    QString linkTip() const;
    bool isPrivate() const { return isPrivate_; }
    bool isPrivateLocked() const;
    bool isPublicAllowed() const;
    bool isCreating() const { return isCreating_; }

    Q_INVOKABLE void setPrivate(bool isPrivate) { choosePrivate(isPrivate); }
    Q_INVOKABLE void submit() { create(); }
    /// The form stays as it is when the room could not be made.
    Task<> create();

signals:
    void changed();
    void closeRequested();

private:
    Task<> choosePrivate(bool isPrivate);
    Task<bool> confirmLink();

    QString name_;
    QString link_;
    QString maxMembers_ = QStringLiteral("100");
    bool isPrivate_ = true;
    bool isCreating_ = false;
};
