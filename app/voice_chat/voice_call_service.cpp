/*
 * Takes the user through a voice call: microphone permission, the local stream, then a
 * "voice_join" to the room, after which the incoming member lists decide which peers are opened or
 * closed. Messages of the channel arrive in onMessage() and are handed on by type. The number
 * call_ ties the waits together: release() raises it, so a join() that wakes up later sees that
 * its call is over and stops. Failures on this side go through fail(), which tears the call down
 * before it shows the error.
 */
#include "app/voice_chat/voice_call_service.h"

#include "app/voice_chat/media_answer.h"
#include "platform/text/enum_text.h"
#include "platform/text/log.h"

namespace {
constexpr auto longestWait = 10s;
const QString joinFailure = QStringLiteral("加入语音通话失败: ");
} // namespace

VoiceCallService::VoiceCallService(RoomChannel& channel, AuthSession& session, Clock& clock,
                                   VoiceDevices& devices)
    : channel_(channel)
    , session_(session)
    , devices_(devices)
    , ownUserId_(session.userId())
    , answerTimer_(clock, [this] { fail("join_failed", joinFailure + QStringLiteral("服务器没有响应")); }) {
    connect(&channel, &RoomChannel::received, this, &VoiceCallService::onMessage);
    connect(&channel, &RoomChannel::lost, this, [this] {
        // Read before hangUp(), which destroys the stream and would turn the answer into false.
        const bool wasHeard = hasMicrophone();
        hangUp();
        // Nobody should go on talking to people who do not hear it.
        if (wasHeard)
            emit failed(QStringLiteral("语音通话已中断"));
    });
}

Task<> VoiceCallService::join(bool isMuted) {
    if (status_ != idle && status_ != error)
        co_return;
    // After an error sent by the service the old stream and membership can still exist, so they
    // are ended before a new attempt. This also raises call_, which is why the number is read
    // afterwards.
    abandonCall();
    const int call = call_;
    setStatus(requestingPermission);
    try {
        VoiceMediaEngine* engine = co_await devices_.engine();
        if (call != call_)
            co_return;
        const bool isAllowed = co_await isMicrophoneAllowed(engine);
        if (call != call_)
            co_return;
        if (!isAllowed)
            co_return fail("mic_permission_denied", QStringLiteral("需要麦克风权限才能进行语音通话"));
        setStatus(joining);
        // Starts only once permission is given, so the user may take his time over that question.
        // If it runs out, fail() raises call_, and join() merely returns after its wait.
        answerTimer_.once(longestWait);
        co_await openLocalStream(engine, isMuted);
        if (call != call_)
            co_return;
        co_await watchAudioOutput();
        if (call != call_)
            co_return;
        if (!channel_.send({{"type", "voice_join"}}))
            throw Failure(QStringLiteral("房间未连接"));
        // Set only after the message went out: from here on a member list opens peers, and giving
        // up has to be announced. The timer starts afresh, so the service gets the full 10 seconds
        // to answer.
        hasJoined_ = true;
        answerTimer_.once(longestWait);
    } catch (const std::exception& error) {
        // The error of an abandoned call must not tear down the one that replaced it.
        if (call != call_)
            co_return;
        logLine(QStringLiteral("VoiceCallService join error: ") + errorText(error));
        fail("join_failed", joinFailure + errorText(error));
    }
}

Task<bool> VoiceCallService::isMicrophoneAllowed(VoiceMediaEngine* engine) {
    const MicrophonePermission known = engine->microphonePermission();
    if (known != MicrophonePermission::denied)
        co_return known == MicrophonePermission::granted;
    Completer<MicrophonePermission> answer;
    engine->requestMicrophonePermission(answerTo(answer));
    co_return co_await answer.task() == MicrophonePermission::granted;
}

Task<> VoiceCallService::openLocalStream(VoiceMediaEngine* engine, bool isMuted) {
    VoiceStreamEvents events;
    events.outputsChanged = [this] { refreshAudioOutputs(); };
    events.failed = [this](const QString& reason) {
        // hasJoined_ picks the wording here, before fail() resets it.
        fail("join_failed", (hasJoined_ ? QStringLiteral("语音通话已中断: ") : joinFailure) + reason);
    };
    Completer<> opened;
    isMuted_ = isMuted;
    localStream_ = engine->openStream(std::move(events), answerTo(opened));
    // Done before the wait, so that somebody who joins muted is not heard while the stream is
    // still opening.
    if (isMuted)
        localStream_->setMicrophoneEnabled(false);
    co_await opened.task();
}

void VoiceCallService::onMessage(const Json& message) {
    const QString type = textAt(message, "type");
    try {
        if (type == QStringLiteral("voice_members") && valueAt(message, "members").is_array())
            onMembers(message["members"]);
        else if (type == QStringLiteral("voice_offer"))
            handleOffer(message);
        else if (type == QStringLiteral("voice_answer"))
            handleAnswer(message);
        else if (type == QStringLiteral("voice_ice_candidate"))
            handleIceCandidate(message);
        else if (type == QStringLiteral("voice_error"))
            onError(message);
    } catch (const std::exception& error) {
        // A bad message is logged and dropped. parseVoiceMembers() throws before members_ is
        // assigned, so the earlier list stays.
        logLine(QStringLiteral("处理WebSocket消息时出错: ") + errorText(error));
    }
}

// The list is kept even outside a call, but peers change only after joining. With the own id 7 and
// the members 3 and 9, this side calls 3 and leaves the call to 9.
void VoiceCallService::onMembers(const Json& members) {
    members_ = parseVoiceMembers(members, ownUserId_);
    if (hasJoined_) {
        answerTimer_.stop();
        setStatus(joined);
        // Collected first, because closing peers while walking through peers_ could invalidate the
        // loop.
        std::vector<qint64> departed;
        for (const auto& [userId, peer] : peers_)
            if (!isMember(userId))
                departed.push_back(userId);
        for (const qint64 userId : departed)
            closePeer(userId);
        // Walks through a copy, so the loop stays valid should a call in its body lead to a new
        // members_.
        for (const VoiceMember& member : QList<VoiceMember>(members_)) {
            // Of two people the one with the higher id calls the other.
            if (!peers_.contains(member.id) && member.id < ownUserId_)
                createOffer(member.id);
            // Taken out of the map, so the next member list does not handle the same offer again.
            if (auto early = earlyOffers_.extract(member.id))
                handleOffer(std::move(early.mapped()));
        }
    }
    emit changed();
}

void VoiceCallService::onError(const Json& message) {
    errorCode_ = textAt(message, "code");
    errorMessage_ = textAt(message, "message");
    logLine(QStringLiteral("VoiceCallService error: %1 - %2").arg(errorCode_, errorMessage_));
    // Copied because hangUp() clears errorMessage_ before the signal is sent.
    const QString text = errorMessage_;
    if (errorCode_ == QStringLiteral("voice_room_full"))
        hangUp();
    else
        setStatus(error);
    emit changed();
    emit failed(text);
}

// The reason is stored after abandonCall(), which clears it, and before setStatus(), whose signal
// makes listeners read it. The second changed() matters when the status was error already, since
// setStatus() is silent then.
void VoiceCallService::fail(const QString& code, const QString& message) {
    abandonCall();
    errorCode_ = code;
    errorMessage_ = message;
    setStatus(error);
    emit changed();
    emit failed(message);
}

// Unlike leaveCall(), this keeps members_ and the status, and it tells the room only if the join
// had been sent.
void VoiceCallService::abandonCall() {
    if (hasJoined_)
        channel_.send({{"type", "voice_leave"}});
    release();
    errorCode_.clear();
    errorMessage_.clear();
}

void VoiceCallService::leaveCall(bool sendLeave) {
    if (sendLeave)
        channel_.send({{"type", "voice_leave"}});
    release();
    members_.clear();
    errorCode_.clear();
    errorMessage_.clear();
    setStatus(idle);
    emit changed();
}

void VoiceCallService::release() {
    // Raised first, so that anything the teardown sets off already belongs to an ended call.
    ++call_;
    answerTimer_.stop();
    hasJoined_ = false;
    detachAudioOutput();
    peers_.clear();
    pendingCandidates_.clear();
    earlyOffers_.clear();
    localStream_.reset();
}

void VoiceCallService::toggleMute() {
    if (!localStream_)
        return;
    isMuted_ = !isMuted_;
    localStream_->setMicrophoneEnabled(!isMuted_);
    emit changed();
}

void VoiceCallService::setStatus(VoiceCallStatus status) {
    if (status == status_)
        return;
    status_ = status;
    logLine(QStringLiteral("VoiceCallService status: ") + enumText(status));
    emit changed();
}
