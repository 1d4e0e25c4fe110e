#pragma once

#include "app/core/screen.h"
#include "app/settings/pages/log_rows.h"
#include "platform/async/latest_run.h"

/// Shows the log of the client, and lets the person copy, export and clear it. Owned by its view.
class CrashLogPage : public Screen {
    Q_OBJECT
    QML_ELEMENT
    Q_PROPERTY(bool isLoading READ isLoading NOTIFY changed)
    Q_PROPERTY(bool isEmpty READ isEmpty NOTIFY changed)
    Q_PROPERTY(QString sizeText READ sizeText NOTIFY changed)
    Q_PROPERTY(LogRows* rows READ rows CONSTANT)

public:
    bool isLoading() const { return isLoading_; }
    bool isEmpty() const { return logText_.isEmpty(); }
    const QString& sizeText() const { return sizeText_; }
    LogRows* rows() { return &rows_; }

    Q_INVOKABLE void reload() { loadLog(); }
    Q_INVOKABLE void copyLog();
    Q_INVOKABLE void askToClear() { clearLog(); }
    Q_INVOKABLE void share() { exportLog(); }

    Task<> loadLog();
    /// Asks first.
    Task<> clearLog();
    Task<> exportLog();

signals:
    void changed();

private:
    LatestRun latest_;
    LogRows rows_;
    QString logText_;
    QString sizeText_;
    bool isLoading_ = true;
};
