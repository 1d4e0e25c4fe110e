#pragma once

#include "app/core/auth_session.h"
#include "app/core/notices.h"

/// The room code of a link such as kivora://room/123456 or https://<API host>/r/123456; empty for others.
QString parseRoomDeepLink(const QString& link, const QString& apiOrigin);
/// The key of kivora://dynamic/<key> or https://<API host>/d/<key>; empty for others.
QString parseDynamicPageDeepLink(const QString& link, const QString& apiOrigin);

/// Follows the client's own links, wherever they come from: the command line, a second start of the
/// program, a text that somebody wrote. What arrives before anyone is signed in waits for the home page.
class DeepLinkRouter : public QObject {
    Q_OBJECT

public:
    DeepLinkRouter(ApiClient& api, AuthSession& session, Navigator& navigator, Notices& notices);

    void handleLink(const QString& link);
    /// True when it was one of the client's own links, which is then followed.
    bool handleAppLink(const QString& link);
    Task<> joinRoomFromDeepLink(QString code);
    void openDynamicPage(const QString& key);
    /// The home page calls this once it is up.
    void processPending();

private:
    Task<Json> joinRoom(QString code);
    Task<> openPage(QString name, QVariantMap arguments);

    ApiClient& api_;
    AuthSession& session_;
    Navigator& navigator_;
    Notices& notices_;
    QString pendingRoomCode_;
    QString pendingDynamicKey_;
};
