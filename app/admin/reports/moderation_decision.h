#pragma once

#include "app/admin/console/admin_editor.h"
#include "app/room/reports/room_report.h"

/// What to say when somebody could not be banned, or not let in again: a refusal speaks for itself.
QString banProblem(const QString& whatFailed, const Failure& failure);

/// What an administrator has decided in a sheet about a report. Owned by its view.
class ModerationDecision : public AdminEditor {
    Q_OBJECT
    QML_ELEMENT

public:
    Q_INVOKABLE void process(const RoomReport& report, const QString& note) {
        updateReport(report.id, RoomReport::Processed, note);
    }
    Q_INVOKABLE void ignore(const RoomReport& report, const QString& note) {
        updateReport(report.id, RoomReport::Ignored, note);
    }
    Q_INVOKABLE void ban(qint64 userId, const QString& reason) { banUser(userId, reason); }

private:
    Task<> updateReport(QString id, RoomReport::State state, QString note);
    Task<> banUser(qint64 userId, QString reason);
};
