#pragma once

#include "app/core/navigator.h"
#include "app/core/screen.h"

/// Tells the service what is wrong with a room. Stays open until that has worked.
class ReportRoomDialog : public Screen {
    Q_OBJECT
    QML_ELEMENT
    Q_PROPERTY(Route* route MEMBER route_)
    Q_PROPERTY(QString roomCode MEMBER roomCode_)
    Q_PROPERTY(bool isSending READ isSending NOTIFY isSendingChanged)

public:
    bool isSending() const { return isSending_; }
    Q_INVOKABLE void submit(const QString& reason) { submitRoomReport(reason); }

signals:
    void isSendingChanged();

private:
    Task<> submitRoomReport(QString reason);
    Task<> send(QString reason);
    void setSending(bool isSending);

    QPointer<Route> route_;
    QString roomCode_;
    bool isSending_ = false;
};
