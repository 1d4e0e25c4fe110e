#pragma once

#include "app/core/screen.h"

#include <QQuickItem>

/// Passes a room on: as a picture, a link or a message. Owned by its view.
class RoomSharePanel : public Screen {
    Q_OBJECT
    QML_ELEMENT
    /// The record of the room.
    Q_PROPERTY(QVariantMap room MEMBER room_)
    Q_PROPERTY(QString roomCode READ roomCode NOTIFY changed)
    Q_PROPERTY(QString name READ name NOTIFY changed)
    Q_PROPERTY(QString ownerName READ ownerName NOTIFY changed)
    Q_PROPERTY(QString cover READ cover NOTIFY changed)
    /// Opens the room in the client, or its page on the web.
    Q_PROPERTY(QString link READ link NOTIFY changed)
    /// The picture is being made.
    Q_PROPERTY(bool isBusy READ isBusy NOTIFY changed)

public:
    QString roomCode() const;
    QString name() const;
    QString ownerName() const;
    QString cover() const;
    QString link() const;
    bool isBusy() const { return isBusy_; }

    /// Draws the card three times as large as on screen, keeps it as a file, and puts it on the clipboard,
    /// from where it goes into any chat.
    Q_INVOKABLE void shareCardImage(QQuickItem* card) { shareCard(card); }
    Q_INVOKABLE void copyLink();
    Q_INVOKABLE void copyInvite() { copyInvitation(); }

signals:
    void changed();
    void closeRequested();

private:
    void opened() override { emit changed(); }
    Task<> shareCard(QQuickItem* card);
    Task<> copyInvitation();
    void setBusy(bool isBusy);

    QVariantMap room_;
    bool isBusy_ = false;
};
