#pragma once

#include "app/core/api_client.h"
#include "app/sources/netdisk/drive_credentials.h"
#include "app/sources/netdisk/share_files.h"

/// A failure whose text says all that there is to say.
class NetdiskError : public Failure {
public:
    using Failure::Failure;
};

/// What the service calls the credentials that it was given. Good for a while; never kept.
struct NetdiskCredentialRef {
    QString provider;
    QString credentialId;
};

/// The address of a file that names no secret: "netdisk://pan115/FILE?credential_id=…". Rooms keep it, so
/// that the service can find the file anew for everybody. `playing` is what plays now, whose quality the room
/// gets.
QString buildNetdiskResolveSource(const NetdiskCredentialRef& credential, const ShareFileEntry& file,
                                  const NetdiskPlaySource& playing, const QString& provider);

/// Has our own service find out what a file on a drive plays from. App-wide.
class NetdiskSourceService : public QObject {
    Q_OBJECT

public:
    NetdiskSourceService(ApiClient& api, DriveCredentials& credentials)
        : api_(api)
        , credentials_(credentials) {}

    /// Fails with what is missing when the person has not said how to sign in there.
    Task<NetdiskCredentialRef> registerCredential(QString provider);
    /// Fails unless the drive takes the account.
    Task<> verifyCredentials(DriveAccount account, QString provider);
    Task<NetdiskPlaySource> resolvePlaySource(ShareFileEntry file, QString provider);
    /// The address for a room.
    Task<QString> roomSource(ShareFileEntry file, NetdiskPlaySource playing, QString provider);

private:
    Task<Json> credentialPayload(QString provider);

    ApiClient& api_;
    DriveCredentials& credentials_;
};

/// What a status of the service means to the person.
QString netdiskResolveErrorMessage(long status);
QString netdiskCredentialErrorMessage(long status);
QString netdiskVerifyErrorMessage(long status);
