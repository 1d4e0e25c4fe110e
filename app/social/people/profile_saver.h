#pragma once

#include "app/core/auth_session.h"

class PictureStore;

/// Sends what a person has changed about their own profile. App-wide: it goes on when the page that asked has
/// closed, and ends where the session does.
class ProfileSaver : public QObject {
    Q_OBJECT

public:
    explicit ProfileSaver(AppContext& context);

    struct Changes {
        QString username;
        /// Newly chosen pictures; without one the old one stays.
        std::optional<MultipartField> avatar;
        std::optional<MultipartField> background;
        /// Signature, tags and what others may see, as the service names them.
        Json settings;
    };
    /// Fails with a text for the person. What was saved until then stays so.
    Task<> save(Changes changes);
    bool isSaving() const { return running_ > 0; }

signals:
    /// The service has another profile now, or a part of it: also after a failure.
    void finished();

private:
    /// For those who only wait: whoever began it hears how it went.
    Task<> follow(Task<> sending);
    Task<> send(Changes changes, int session);
    /// Gives the picture's address.
    Task<QString> upload(MultipartField picture, QString kind, int session);
    Task<Json> put(QString path, Json body, QString problem, int session);
    /// Nothing is said in the name of whoever has signed in meanwhile.
    void leaveIfOver(int session) const;

    ApiClient& api_;
    AuthSession& session_;
    PendingWork& pendingWork_;
    PictureStore& pictures_;
    int running_ = 0;
};
