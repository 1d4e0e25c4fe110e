#pragma once

#include "app/core/app_context.h"
#include "platform/async/task.h"

/// A drive as the pages list it; Quark's is among them, whose shares have pages of their own.
class KnownDrive {
    Q_GADGET
    QML_ANONYMOUS
    Q_PROPERTY(QString id MEMBER id CONSTANT)
    Q_PROPERTY(QString name MEMBER name CONSTANT)
    /// What one signs in with: "账号和密码".
    Q_PROPERTY(QString credentials MEMBER credentials CONSTANT)
    Q_PROPERTY(bool isConfigured MEMBER isConfigured CONSTANT)

public:
    QString id;
    QString name;
    QString badge;
    QString credentials;
    bool isConfigured = false;

    bool operator==(const KnownDrive&) const = default;
};

/// All of them, in their order on every page; nothing is known of their accounts.
const std::vector<KnownDrive>& knownDrives();
/// One called "网盘" for an id that nobody knows.
KnownDrive knownDrive(const QString& id);
/// With what the person has told of each account.
Task<std::vector<KnownDrive>> loadNetdiskConfiguredFlags(AppContext& context);

/// The drive that takes the link; empty when none does.
QString recognizeShareProvider(const AppContext& context, const QString& link);
/// Opens the share in the page of that drive, and ends when the person is back. `titleHint` is what it was
/// called where the link stood.
Task<> openDriveShare(AppContext& context, QString drive, QString link, QString passcode,
                      QString titleHint = {});
/// The same for a link that was found by its title. Most are Quark's, and so is one that no drive knows.
Task<> openFoundShare(AppContext& context, QString link, QString titleHint);
