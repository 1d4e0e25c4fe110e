#pragma once

#include "app/admin/console/admin_request.h"
#include "app/core/screen.h"
#include "app/room/reports/room_report.h"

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
    Q_INVOKABLE void banUser(qint64 userId, const QString& reason);

signals:
    void isSendingChanged();
    void accepted();

private:
    void updateReport(const QString& id, RoomReport::State state, const QString& note);
    Task<> send(AdminRequest request, QString failure);
    void setSending(bool isSending);

    bool isSending_ = false;
};
