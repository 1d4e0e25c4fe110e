#pragma once

#include "app/core/screen.h"
#include "app/settings/danmaku_server_config.h"
#include "platform/async/task.h"

/// Where the comments over videos come from. Owned by its view.
class DanmakuServerSettingsPage : public Screen {
    Q_OBJECT
    QML_ELEMENT
    Q_PROPERTY(QString address MEMBER address_ NOTIFY changed)
    Q_PROPERTY(QString token MEMBER token_ NOTIFY changed)
    /// The client's own server holds, and the fields are not used.
    Q_PROPERTY(bool usesDefault MEMBER usesDefault_ NOTIFY changed)
    Q_PROPERTY(bool isTesting MEMBER isTesting_ NOTIFY changed)

public:
    /// Says whether the server answers.
    Q_INVOKABLE void testConnection() { test(); }
    Q_INVOKABLE void save() { store(); }

signals:
    void changed();
    void saved();

protected:
    void opened() override;

private:
    /// None when the address is none, and the person is told.
    std::optional<DanmakuServerConfig> chosen() const;
    Task<> read();
    Task<> test();
    Task<> store();
    void setTesting(bool isTesting);

    QString address_;
    QString token_;
    bool usesDefault_ = true;
    bool isTesting_ = false;
};
