#pragma once

#include "app/core/app_context.h"
#include "app/core/outside_host.h"
#include "app/sources/netdisk/drive_credentials.h"
#include "app/sources/netdisk/share_files.h"
#include "platform/http/http_message.h"

#include <QDateTime>

/// Why drive 123 did not do what was asked.
class Pan123ApiError : public Failure {
public:
    Pan123ApiError(QString message, long status, bool isAuthExpired)
        : Failure(std::move(message))
        , status_(status)
        , isAuthExpired_(isAuthExpired) {}

    long status() const { return status_; }
    /// Signing in once more may help.
    bool isAuthExpired() const { return isAuthExpired_; }

private:
    long status_;
    bool isAuthExpired_;
};

/// A request as the drive expects it, from another browser than the others do.
HttpRequest pan123Request(const AppContext& context, const OutsideHost& host, const QString& path,
                          const FormFields& query = {});
/// The drive's answer; fails with a Pan123ApiError where it refuses.
Json checkPan123Reply(const HttpReply& reply);

/// Finds what a file of drive 123 plays from, which takes an account there. App-wide: a sign-in lasts until
/// the drive ends it, and is never written down.
class Pan123Client : public QObject {
    Q_OBJECT

public:
    explicit Pan123Client(AppContext& context)
        : context_(context) {}

    /// The file itself first, then the qualities that the drive has made of it.
    Task<NetdiskPlaySource> getPlaySource(ShareFileEntry file, DriveAccount account);

private:
    struct Token {
        QString text;
        QDateTime expiry;
    };
    struct Attempt;

    /// Several who need it at once share one sign-in.
    Task<QString> getToken(DriveAccount account);
    Task<QString> signIn(DriveAccount account);
    Task<QString> signInAndKeep(DriveAccount account);
    Task<Attempt> tryPlaySource(ShareFileEntry file, DriveAccount account);
    Task<QString> fetchDownloadUrl(ShareFileEntry file, QString token);
    Task<std::vector<NetdiskPlayVariant>> fetchPlayVariants(ShareFileEntry file, QString token);
    Task<Json> send(HttpRequest request);

    AppContext& context_;
    /// By account and password, so that a changed account signs in anew.
    QHash<QString, Token> tokens_;
    QHash<QString, Task<QString>> signIns_;
};

/// The address inside one that only leads there.
QString unwrapPan123Download(const QString& url);
