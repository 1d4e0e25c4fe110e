#pragma once

#include "app/core/screen.h"

/// Tells the service what is wrong with a room. Stays open until that has worked. Owned by its view.
class ReportRoomDialog : public Screen {
    Q_OBJECT
    QML_ELEMENT
    Q_PROPERTY(QString roomCode MEMBER roomCode_)
    Q_PROPERTY(QString reason MEMBER reason_)
    /// Sent when the person gives none; when this is empty too, they have to.
    Q_PROPERTY(QString usualReason MEMBER usualReason_)
    Q_PROPERTY(bool isSending READ isSending NOTIFY isSendingChanged)

public:
    bool isSending() const { return isSending_; }
    Q_INVOKABLE void submit() { submitRoomReport(); }

signals:
    void isSendingChanged();
    void sent();

private:
    Task<> submitRoomReport();
    Task<> send(QString roomCode, QString reason);
    void setSending(bool isSending);

    QString roomCode_;
    QString reason_;
    QString usualReason_;
    bool isSending_ = false;
};
