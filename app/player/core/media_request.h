#pragma once

#include "app/player/core/media_source.h"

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
    /// The password goes out before the host asks for it.
    bool isPasswordVolunteered = false;
};

MediaRequest mediaRequest(const MediaSource& source);
/// "https://name:password@host/…": the player answers with it when this very host asks.
QString withSignIn(const QString& address, const HttpSignIn& signIn);
