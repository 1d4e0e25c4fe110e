#pragma once

#include "app/core/auth_session.h"
#include "app/core/notices.h"

/// One of the client's own links: "room" and "123456" of kivora://room/123456, and of the same room's page on
/// the web, https://<API host>/r/123456.
struct DeepLink {
    QString kind;
    QString target;

    bool operator==(const DeepLink&) const = default;
};

/// None when the text is no such link.
std::optional<DeepLink> parseDeepLink(const QString& link, const QString& apiOrigin);

/// Follows the client's own links, wherever they come from: the command line, a second start of the
/// program, a text that somebody wrote. What arrives before anyone is signed in waits for the home page.
class DeepLinkRouter : public QObject {
    Q_OBJECT

public:
    using Handler = std::function<void(const QString& target)>;

    DeepLinkRouter(ApiClient& api, AuthSession& session, Notices& notices);

    /// A feature takes the links of one kind: links.add("room", …).
    void add(const QString& kind, Handler handler) { handlers_.insert(kind, std::move(handler)); }

    void handleLink(const QString& link);
    /// True when it was one of the client's own links, which is then followed.
    bool handleAppLink(const QString& link);
    /// The home page calls this once it is up.
    void processPending();

private:
    void follow(const DeepLink& link);
    /// After weeks the session may be over without the client knowing: then the link waits for the next one.
    Task<> keepUnlessSignedIn(DeepLink link);

    ApiClient& api_;
    AuthSession& session_;
    Notices& notices_;
    QHash<QString, Handler> handlers_;
    /// The newest of each kind.
    QMap<QString, QString> pending_;
};
