#pragma once

#include "app/admin/console/admin_request.h"
#include "app/core/screen.h"
#include "app/room/reports/room_report.h"

/// What to say when somebody could not be banned, or not let in again: a refusal speaks for itself.
QString banProblem(const QString& whatFailed, const Failure& failure);

/// Sends what an administrator has decided in a sheet. It stays open until the service has accepted that, so
/// that a refusal costs no word. Owned by its view.
class ModerationDecision : public Screen {
    Q_OBJECT
    QML_ELEMENT
    Q_PROPERTY(bool isSending READ isSending NOTIFY isSendingChanged)

public:
    bool isSending() const { return isSending_; }

    Q_INVOKABLE void process(const RoomReport& report, const QString& note) {
        updateReport(report.id, RoomReport::Processed, note);
    }
    Q_INVOKABLE void ignore(const RoomReport& report, const QString& note) {
        updateReport(report.id, RoomReport::Ignored, note);
    }
    Q_INVOKABLE void ban(qint64 userId, const QString& reason) { banUser(userId, reason); }

signals:
    void isSendingChanged();
    void accepted();

private:
    Task<> updateReport(QString id, RoomReport::State state, QString note);
    Task<> banUser(qint64 userId, QString reason);
    Task<> send(AdminRequest request);
    void setSending(bool isSending);

    bool isSending_ = false;
};
