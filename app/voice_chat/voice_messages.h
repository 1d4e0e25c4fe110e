#pragma once

#include "platform/text/json.h"
#include "platform/voice/voice_media_engine.h"

/// One who takes part in the call.
struct VoiceMember {
    qint64 id = 0;
    QString username;
    QString avatarUrl;
    bool isMuted = false;
};

/// The list of a "voice_members" message without the user's own entry, in the service's order. Throws a
/// Failure when one entry is no member.
QList<VoiceMember> parseVoiceMembers(const Json& members, qint64 ownUserId);

IceCandidate parseIceCandidate(const Json& candidate);
Json iceCandidateJson(const IceCandidate& candidate);
/// "host", "srflx" or "relay", for the log.
QString classifyIceCandidate(const QString& candidate);

/// The "ice_servers" of the service's reply; "urls" is a text or a list.
QList<IceServer> parseIceServers(const Json& reply);
/// Their addresses. The credentials are nobody's business.
QString describeIceServers(const QList<IceServer>& servers);
