#pragma once

#include "platform/async/failure.h"

#include <QDateTime>

#include <optional>
#include <vector>

/// A file or a folder on a WebDAV server.
struct DavEntry {
    /// From the server's address on, decoded and without a "/" at its end: "/电影/Ep #1.mkv".
    QString path;
    QString name;
    bool isFolder = false;
    std::optional<qint64> size;
    QString contentType;
    QString eTag;
    /// In UTC, as servers give it; invalid when they do not.
    QDateTime modified;
};

/// The answer is no list of files.
class MultistatusError : public Failure {
public:
    using Failure::Failure;
};

/// Reads the entries of `folder` (a path as in DavEntry) in the server's order, without the folder itself.
/// Takes whatever prefixes the server uses, in its XML and before its paths: one behind a proxy does not know
/// its own address.
std::vector<DavEntry> readMultistatus(const QByteArray& xml, const QString& folder);
