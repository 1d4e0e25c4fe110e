#pragma once

#include "platform/voice/voice_media_engine.h"

#include <optional>

/// "stun:host:port" as the media library wants it, or none for an address of another kind.
std::optional<QByteArray> stunAddress(const QString& url);
/// The same for "turn:" and "turns:", with the name and the password that the relay asks for.
std::optional<QByteArray> turnAddress(const QString& url, const IceServer& server);

/// Which line of a session description has which "a=mid:", in the order of its media lines.
QStringList mediaIds(const QString& sdp);
