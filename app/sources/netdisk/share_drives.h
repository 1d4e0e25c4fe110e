#pragma once

#include "app/core/app_context.h"
#include "app/sources/netdisk/share_files.h"
#include "platform/async/task.h"

/// A cloud drive whose shares the client opens: all that the pages need to know of it.
struct ShareDrive {
    /// Also the tag of its rooms, and what its records name as "provider".
    QString id;
    QString name;
    /// Stands for it where there is no room for the name.
    QString badge;
    /// The title of a share that has none.
    QString untitledShare;
    /// Opened with "link", "passcode" and, where it is known, "titleHint".
    QString sharePage;

    bool (*isOwnLink)(const QString& text);
    Task<DriveShareListing> (*listShare)(QObject& asker, AppContext& context, QString link, QString passcode);
    Task<NetdiskPlaySource> (*findPlaySource)(AppContext& context, ShareFileEntry file);

    /// Asks for what it takes to sign in there, and keeps it. Opened with "drive".
    QString credentialsView;
    QString credentialsTitle;
    QString accountLabel;
};

/// In the order in which a link is tried.
const std::vector<ShareDrive>& shareDrives();
/// Null for an unknown one.
const ShareDrive* findShareDrive(const QString& id);

/// Whether the drive can be asked for a film. Where it cannot yet, the person is asked for what is missing.
Task<bool> ensureDriveCredentials(AppContext& context, QString drive);
Task<> configureDriveCredentials(AppContext& context, QString drive);
