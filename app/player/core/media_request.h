#pragma once

#include "platform/http/http_headers.h"

#include <QMap>
#include <QStringList>

/// The headers that a host asked for, as far as they can be sent. A room's owner chooses them for every
/// member, so none may smuggle in another header or a whole request.
HttpHeaders mediaHeaders(const QMap<QString, QString>& wanted);

/// What mpv is told about a web address. It sends header fields to whoever an address leads to, so what tells
/// who the person is goes where the player binds it to its host: a password into the address, a cookie into a
/// jar.
struct MediaRequest {
    QString address;
    // mpv's own name, for hosts that turn away those who give none.
    QString userAgent = "libmpv";
    QStringList fields;
    QString cookies;
};

MediaRequest mediaRequest(const QString& address, const QMap<QString, QString>& headers);
