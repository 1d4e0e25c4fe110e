#pragma once

#include "app/core/notices.h"
#include "platform/preferences/preferences.h"
#include "platform/secrets/secrets.h"

/// Small values that hold for the whole run and belong to no single feature.
class ProcessValues : public QObject {
    Q_OBJECT

public:
    ProcessValues(Preferences& preferences, Secrets& secrets);

    /// Whether rule plugins are fetched through the mirror.
    bool isPluginMirrorEnabled() const { return isPluginMirrorEnabled_; }
    void setPluginMirrorEnabled(bool isOn);
    /// Names this installation to media servers.
    const QString& mediaServerDeviceId() const { return mediaServerDeviceId_; }

    /// The reduced form of the client: media servers only, no rooms. Takes effect at the next start.
    bool isAppStoreMode() const { return isAppStoreMode_; }
    void setAppStoreModeOverride(bool isOn);
    /// Flips the mode and says so in a dialog that can restart the client.
    Task<> toggleAppStoreMode(Navigator& navigator);

    /// Reads what bilibili knows of the person; the cookie is a secret.
    Task<> loadBilibiliLogin();
    const QString& bilibiliCookieText() const { return bilibiliCookieText_; }
    const QMap<QString, QString>& bilibiliCookies() const { return bilibiliCookies_; }
    const std::optional<Json>& bilibiliUserInfo() const { return bilibiliUserInfo_; }

signals:
    void restartWanted();

private:
    Preferences& preferences_;
    Secrets& secrets_;
    bool isPluginMirrorEnabled_;
    bool isAppStoreMode_;
    QString mediaServerDeviceId_;
    QString bilibiliCookieText_;
    QMap<QString, QString> bilibiliCookies_;
    std::optional<Json> bilibiliUserInfo_;
};

/// Names and values of a cookie header; of two with the same name the later one counts.
QMap<QString, QString> parseCookieString(const QString& text);
