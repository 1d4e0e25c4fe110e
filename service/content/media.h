#pragma once

#include "service/common/http_server.h"

/// The file of that name in the folder. What comes with the service is always there.
QString mediaFile(const QString& folder, const QString& name);

/// A file, or the part of it that the request names.
Reply fileReply(const QString& path, const Request& request);

/// Gives out the files of one folder, whole or by byte ranges, so that a player can seek.
class Media {
public:
    Media(HttpServer& server, const QString& folder);

private:
    Reply file(Request request);

    QString folder_;
};
