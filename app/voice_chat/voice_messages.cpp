/*
 * Translates between the JSON of the voice messages and the structs used by the call. Member lists
 * are checked strictly and rejected as a whole, while missing parts of candidates are tolerated.
 * The remaining functions produce short texts for the log.
 */
#include "app/voice_chat/voice_messages.h"

#include "platform/async/failure.h"

QList<VoiceMember> parseVoiceMembers(const Json& members, qint64 ownUserId) {
    QList<VoiceMember> others;
    for (const Json& member : members) {
        const Json& id = valueAt(member, "id");
        // One entry without an integer id or a text as username discards the whole list, so
        // callers never work with half of it.
        if (!id.is_number_integer() || !valueAt(member, "username").is_string())
            throw Failure(QStringLiteral("voice_members: ") + jsonText(member));
        if (id.get<qint64>() != ownUserId)
            others.append({id.get<qint64>(), textAt(member, "username"), textAt(member, "avatar_url"),
                           valueAt(member, "muted") == Json(true)});
    }
    return others;
}

IceCandidate parseIceCandidate(const Json& candidate) {
    // The two optional fields stay unset unless they have the right type, which keeps a missing
    // line index apart from index 0.
    IceCandidate parsed{textAt(candidate, "candidate"), {}, {}};
    if (const Json& id = valueAt(candidate, "sdpMid"); id.is_string())
        parsed.sdpMid = id.get<QString>();
    if (const Json& line = valueAt(candidate, "sdpMLineIndex"); line.is_number_integer())
        parsed.sdpMLineIndex = line.get<int>();
    return parsed;
}

Json iceCandidateJson(const IceCandidate& candidate) {
    // Unset fields are sent as null, which parseIceCandidate() reads back as unset.
    const Json id = candidate.sdpMid ? Json(*candidate.sdpMid) : Json();
    const Json line = candidate.sdpMLineIndex ? Json(*candidate.sdpMLineIndex) : Json();
    return {{"candidate", candidate.candidate}, {"sdpMid", id}, {"sdpMLineIndex", line}};
}

QString classifyIceCandidate(const QString& candidate) {
    if (candidate.isEmpty())
        return QStringLiteral("end-of-candidates");
    // Looks for the type behind "typ ": a text with "typ srflx" gives "srflx", one with "typ
    // prflx" gives "unknown".
    for (const char* type : {"host", "srflx", "relay"})
        if (candidate.contains(QLatin1String("typ ") + QLatin1String(type)))
            return QLatin1String(type);
    return QStringLiteral("unknown");
}

QList<IceServer> parseIceServers(const Json& reply) {
    QList<IceServer> servers;
    for (const Json& server : listAt(reply, "ice_servers")) {
        // Empty when "urls" is a list, which is then read as several texts; a single text becomes
        // a list of one.
        const QString one = textAt(server, "urls");
        servers.append({one.isEmpty() ? textsAt(server, "urls") : QStringList{one},
                        textAt(server, "username"), textAt(server, "credential")});
    }
    return servers;
}

QString describeIceServers(const QList<IceServer>& servers) {
    QStringList addresses;
    for (const IceServer& server : servers)
        addresses += server.urls;
    return QLatin1Char('[') + addresses.join(QStringLiteral(", ")) + QLatin1Char(']');
}
