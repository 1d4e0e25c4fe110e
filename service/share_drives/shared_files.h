#pragma once

#include "service/common/message.h"

/// What every share of the played drives holds: one film beside a text, and a series in a folder.
struct SharedFile {
    int id;
    /// 0 for the share itself.
    int folder;
    QString name;
    /// Folders have none.
    qint64 size;

    bool isFolder() const { return size == 0; }
    bool isVideo() const { return name.endsWith(".mkv") || name.endsWith(".mp4"); }
};

const QList<SharedFile>& sharedFiles();
QList<SharedFile> sharedFilesIn(int folder);
const SharedFile* findSharedFile(int id);

/// Where the film of a file plays from.
QString sharedFileAddress(const Request& request, int id, const QString& quality = {});

/// What opens every share that has a pass code, and every account.
inline const QString sharePasscode = QStringLiteral("k1v0");
inline const QString drivePassword = QStringLiteral("kivora-demo");
