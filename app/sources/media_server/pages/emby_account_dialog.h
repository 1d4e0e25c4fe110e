#pragma once

#include "app/sources/media_server/pages/media_screen.h"

/// Adds an account, or edits the one with `accountId`. What was typed stays until the server has accepted it.
/// Owned by its view.
class EmbyAccountDialog : public MediaScreen {
    Q_OBJECT
    QML_ELEMENT
    Q_PROPERTY(QString accountId MEMBER accountId_)
    Q_PROPERTY(bool isBusy READ isBusy NOTIFY changed)

public:
    bool isBusy() const { return isBusy_; }
    Q_INVOKABLE void submit(const QString& serverUrl, const QString& username, const QString& password,
                            const QString& serverName) {
        save(serverUrl, username, password, serverName);
    }
    Task<> save(QString serverUrl, QString username, QString password, QString serverName);

signals:
    void saved();

private:
    QString accountId_;
    bool isBusy_ = false;
};
