#pragma once

#include "app/core/auth_session.h"
#include "platform/async/latest_run.h"

/// The service's own reason why a request brought nothing; it may have none.
class CheckInRefused : public Failure {
public:
    using Failure::Failure;
};

/// Whether the person has checked in today, and the points that they have. It belongs to one person and one
/// day: when either changes, it is read again. One for all that shows it.
class CheckIn : public QObject {
    Q_OBJECT
    QML_ELEMENT
    QML_SINGLETON
    APP_WIDE(CheckIn)
    /// A truth value; invalid until it is known.
    Q_PROPERTY(QVariant isDone READ isDone NOTIFY changed)
    Q_PROPERTY(bool isLoaded READ isLoaded NOTIFY changed)
    Q_PROPERTY(bool isLoading READ isLoading NOTIFY changed)
    Q_PROPERTY(bool isCheckingIn READ isCheckingIn NOTIFY changed)
    /// Why it could not be loaded; empty when it could.
    Q_PROPERTY(QString errorText READ errorText NOTIFY changed)
    Q_PROPERTY(int totalCheckIns READ totalCheckIns NOTIFY changed)
    Q_PROPERTY(int totalPoints READ totalPoints NOTIFY changed)
    Q_PROPERTY(int availablePoints READ availablePoints NOTIFY changed)
    Q_PROPERTY(int usedPoints READ usedPoints NOTIFY changed)
    /// The last ten of each, with "icon", "title", "subtitle" and "points".
    Q_PROPERTY(QVariantList recentCheckIns READ recentCheckIns NOTIFY changed)
    Q_PROPERTY(QVariantList transactions READ transactions NOTIFY changed)

public:
    CheckIn(AuthSession& session, Clock& clock, Preferences& preferences);

    QVariant isDone() const { return isDone_ ? QVariant(*isDone_) : QVariant(); }
    bool isLoaded() const { return !status_.is_null(); }
    bool isLoading() const { return isLoading_; }
    bool isCheckingIn() const { return isCheckingIn_; }
    const QString& errorText() const { return errorText_; }
    int totalCheckIns() const { return int(intAt(status_, "total_check_ins")); }
    int totalPoints() const { return int(intAt(status_, "total_points")); }
    int availablePoints() const { return int(intAt(status_, "available_points")); }
    int usedPoints() const { return int(intAt(status_, "used_points")); }
    QVariantList recentCheckIns() const;
    QVariantList transactions() const;

    /// Never fails; what was known stays.
    Task<> refresh();
    /// Gives the service's word on it. Fails with its reason.
    Task<QString> checkIn();

signals:
    void changed();

private:
    /// The payload of a reply; fails for anything but a success.
    Task<Json> ask(QString path, QString method = QStringLiteral("GET"));
    Task<> loadTransactions();
    void startDay();
    void followDay();
    /// The service's midnight may be another.
    void refreshWhenOld();
    void setDone(bool isDone);
    QString cacheKey() const { return QStringLiteral("check_in_date_%1").arg(userId_); }
    QString today() const { return clock_.now().date().toString("yyyy-MM-dd"); }

    AuthSession& session_;
    Clock& clock_;
    Preferences& preferences_;
    /// A timer for midnight would sleep with the computer.
    Timer minutes_;
    QString day_;
    QDateTime answeredAt_;
    qint64 userId_ = 0;
    LatestRun latest_;
    std::optional<bool> isDone_;
    Json status_;
    Json transactions_ = Json::array();
    QString errorText_;
    bool isLoading_ = false;
    bool isCheckingIn_ = false;
};
