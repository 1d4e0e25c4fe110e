/*
 * Makes one media connection for each other member and carries descriptions and candidates between
 * it and the room channel. createOffer starts a connection to someone whom this client calls,
 * handleOffer one to someone who calls it; both take a place, fetch the servers, attach a peer and
 * send their description. handleAnswer completes an offer made here. Remote candidates may come at
 * any moment of this and wait in pendingCandidates_ until flushPendingCandidates hands them over.
 */
#include "app/voice_chat/voice_call_service.h"

#include "app/core/outside_addresses.h"
#include "app/voice_chat/media_answer.h"
#include "platform/text/log.h"

/// The connections to the others, one for each. Between two waits their place may have been given up, or
/// taken by a newer connection: its number tells.

namespace {

void logFailure(const char* step, qint64 userId, const std::exception& error) {
    logLine(QStringLiteral("VoiceCallService %1 %2: %3")
                .arg(QLatin1String(step))
                .arg(userId)
                .arg(errorText(error)));
}

} // namespace

Task<> VoiceCallService::createOffer(qint64 userId) {
    // Taken before the first wait, so the user has an entry while the servers are fetched. Its
    // connection is still null then, and candidates that arrive are queued.
    const int number = takePlace(userId);
    try {
        const QList<IceServer> servers = co_await fetchIceServers();
        if (!findPeer(userId, number))
            co_return;
        Completer<QString> offer;
        attachPeer(userId, servers).createOffer(answerTo(offer));
        const QString sdp = co_await offer.task();
        // The sdp describes this one connection. If a newer one has taken the place, sending it
        // would lead the other side to answer a connection that is gone.
        if (findPeer(userId, number))
            channel_.send(
                {{"type", "voice_offer"}, {"target_user_id", userId}, {"sdp", sdp}, {"sdp_type", "offer"}});
    } catch (const std::exception& error) {
        logFailure("createOffer error for user", userId, error);
        // The next list of members makes another one.
        if (findPeer(userId, number))
            closePeer(userId);
    }
}

Task<> VoiceCallService::handleOffer(Json message) {
    const qint64 userId = intAt(message, "from_user_id");
    if (!hasJoined_) {
        logLine(QStringLiteral("VoiceCallService: Ignore offer before local join"));
        co_return;
    }
    if (!isMember(userId)) {
        // An offer can arrive before the list that names its sender. One is kept for each user, so
        // a later offer replaces an earlier one.
        earlyOffers_[userId] = std::move(message);
        co_return;
    }
    // An offer from someone who is already connected starts afresh: the old entry is dropped
    // together with its connection.
    const int number = takePlace(userId);
    try {
        const QList<IceServer> servers = co_await fetchIceServers();
        if (!findPeer(userId, number))
            co_return;
        // The entry in peers_ owns the connection, so after each wait this reference may be used
        // only once findPeer has found the same number again.
        VoicePeer& connection = attachPeer(userId, servers);
        Completer<> remote;
        connection.setRemoteDescription(QStringLiteral("offer"), textAt(message, "sdp"), answerTo(remote));
        co_await remote.task();
        if (!findPeer(userId, number))
            co_return;
        flushPendingCandidates(userId);
        Completer<QString> answer;
        connection.createAnswer(answerTo(answer));
        const QString sdp = co_await answer.task();
        if (findPeer(userId, number))
            channel_.send(
                {{"type", "voice_answer"}, {"target_user_id", userId}, {"sdp", sdp}, {"sdp_type", "answer"}});
    } catch (const std::exception& error) {
        logFailure("handleOffer error from", userId, error);
    }
}

Task<> VoiceCallService::handleAnswer(Json message) {
    const qint64 userId = intAt(message, "from_user_id");
    if (!hasJoined_) {
        logLine(QStringLiteral("VoiceCallService: Ignore answer before local join"));
        co_return;
    }
    const auto found = peers_.find(userId);
    if (found == peers_.end() || !found->second.connection) {
        logLine(QStringLiteral("VoiceCallService: No peer connection for user %1").arg(userId));
        co_return;
    }
    // Read from the entry instead of taking a new place, because the answer completes the
    // connection that made the offer.
    const int number = found->second.number;
    try {
        Completer<> remote;
        found->second.connection->setRemoteDescription(QStringLiteral("answer"), textAt(message, "sdp"),
                                                       answerTo(remote));
        co_await remote.task();
        if (findPeer(userId, number))
            flushPendingCandidates(userId);
    } catch (const std::exception& error) {
        logFailure("handleAnswer error from", userId, error);
    }
}

void VoiceCallService::handleIceCandidate(const Json& message) {
    if (!hasJoined_) {
        logLine(QStringLiteral("VoiceCallService: Ignore ICE before local join"));
        return;
    }
    if (!valueAt(message, "candidate").is_object())
        return;
    const qint64 userId = intAt(message, "from_user_id");
    const IceCandidate candidate = parseIceCandidate(message["candidate"]);
    const auto found = peers_.find(userId);
    // An empty candidate only marks the end of the other side's candidates and holds no address to
    // try.
    if (candidate.candidate.isEmpty()) {
        logLine(QStringLiteral("VoiceCallService: Ignore empty ICE from %1").arg(userId));
    } else if (found == peers_.end() || !found->second.connection) {
        logLine(QStringLiteral("VoiceCallService: Queue ICE before peer connection from %1").arg(userId));
        // Also reached while the entry exists but the servers are still being fetched.
        pendingCandidates_[userId].push_back(candidate);
    } else {
        logLine(QStringLiteral("VoiceCall: RECEIVED ICE from peer %1 type=%2: %3")
                    .arg(userId)
                    .arg(classifyIceCandidate(candidate.candidate), candidate.candidate));
        // WebRTC refuses candidates as long as the remote description is not set, so until then
        // they join the queue.
        if (found->second.hasRemoteDescription) {
            found->second.connection->addIceCandidate(candidate);
            return;
        }
        logLine(QStringLiteral("VoiceCallService: Queue ICE before remote description from %1").arg(userId));
        pendingCandidates_[userId].push_back(candidate);
    }
}

// Gives a usable answer in spite of failures: a status other than 200, a body that is no JSON and
// a failed request all end at the fallback server. A valid reply is returned as it is, even if its
// list is empty.
Task<QList<IceServer>> VoiceCallService::fetchIceServers() {
    try {
        const HttpReply reply = co_await session_.sendAuthorized(QStringLiteral("/rtc/ice-servers"));
        if (reply.status == 200) {
            const auto body = reply.json();
            if (!body)
                throw Failure(QStringLiteral("the reply is no JSON"));
            const QList<IceServer> servers = parseIceServers(*body);
            // The description holds the addresses only; username and credential stay out of the
            // log.
            logLine(QStringLiteral("VoiceCall: ICE servers fetched: ") + describeIceServers(servers));
            co_return servers;
        }
    } catch (const std::exception& error) {
        logLine(QStringLiteral("VoiceCall: Failed to fetch ICE servers: ") + errorText(error));
    }
    logLine(QStringLiteral("VoiceCall: Using fallback STUN server"));
    const IceServer fallback{{OutsideAddresses::stunServer}, {}, {}};
    co_return QList<IceServer>{fallback};
}

int VoiceCallService::takePlace(qint64 userId) {
    // What it had to wait for belongs to the newer connection.
    Peer& peer = peers_[userId] = Peer();
    // Counted over all users and never set back. If a coroutine holds number 4 and a newer one
    // takes the user's place with 5, findPeer with 4 gives null and the older one stops.
    peer.number = ++lastPeerNumber_;
    return peer.number;
}

VoiceCallService::Peer* VoiceCallService::findPeer(qint64 userId, int number) {
    const auto found = peers_.find(userId);
    return found != peers_.end() && found->second.number == number ? &found->second : nullptr;
}

// Needs an open localStream_ and a place that the caller has just checked, since it writes the
// connection into the user's entry.
VoicePeer& VoiceCallService::attachPeer(qint64 userId, const QList<IceServer>& servers) {
    // Captures the id by value, because the callbacks below keep a copy and run long after this
    // method has returned.
    const auto logState = [userId](const char* what, const QString& state) {
        logLine(QStringLiteral("VoiceCall: Peer %1 %2: %3").arg(userId).arg(QLatin1String(what), state));
    };
    VoicePeerEvents events;
    events.localCandidate = [this, userId](const IceCandidate& candidate) {
        onLocalCandidate(userId, candidate);
    };
    events.connectionState = [this, userId, logState](const QString& state) {
        logState("connection state", state);
        peers_[userId].state = state;
        emit changed();
    };
    events.iceConnectionState = [this, logState](const QString& state) {
        logState("ICE connection", state);
        emit changed();
    };
    events.iceGatheringState = [logState](const QString& state) { logState("ICE gathering", state); };
    events.remoteAudio = [userId] {
        logLine(QStringLiteral("VoiceCall: Remote audio stream added from %1, audioTracks=1").arg(userId));
    };
    Peer& peer = peers_[userId];
    // Replaces whatever connection the entry held; the entry owns the new one, and callers get a
    // reference only.
    peer.connection = localStream_->createPeer(servers, std::move(events));
    return *peer.connection;
}

void VoiceCallService::onLocalCandidate(qint64 userId, const IceCandidate& candidate) {
    if (candidate.candidate.isEmpty()) {
        logLine(QStringLiteral("VoiceCall: Skip empty ICE candidate for peer %1").arg(userId));
        return;
    }
    logLine(QStringLiteral("VoiceCall: ICE candidate for peer %1 type=%2: %3")
                .arg(userId)
                .arg(classifyIceCandidate(candidate.candidate), candidate.candidate));
    // Each candidate is sent on its own as the engine reports it, apart from the sdp.
    channel_.send({{"type", "voice_ice_candidate"},
                   {"target_user_id", userId},
                   {"candidate", iceCandidateJson(candidate)}});
}

// Call it only after findPeer has confirmed the place and the remote description is set: the entry
// must have a connection.
void VoiceCallService::flushPendingCandidates(qint64 userId) {
    Peer& peer = peers_[userId];
    peer.hasRemoteDescription = true;
    // extract takes the queue out of the map, so no candidate is added twice. With nothing queued
    // it gives an empty handle and the loop is skipped.
    if (const auto waiting = pendingCandidates_.extract(userId))
        for (const IceCandidate& candidate : waiting.mapped())
            peer.connection->addIceCandidate(candidate);
}

void VoiceCallService::closePeer(qint64 userId) {
    // Erasing the entry also ends coroutines that still wait for this user, as findPeer no longer
    // finds their number. The queue goes too, so that old candidates don't reach a later
    // connection.
    peers_.erase(userId);
    pendingCandidates_.erase(userId);
}

bool VoiceCallService::isMember(qint64 userId) const {
    return std::any_of(members_.begin(), members_.end(),
                       [userId](const VoiceMember& member) { return member.id == userId; });
}

QString VoiceCallService::connectionState(qint64 userId) const {
    // Looked up with find, because a mere question about the state must not add an entry; someone
    // without one gets an empty text.
    const auto found = peers_.find(userId);
    return found == peers_.end() ? QString() : found->second.state;
}
