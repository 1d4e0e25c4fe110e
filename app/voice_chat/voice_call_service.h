#pragma once

#include "app/core/auth_session.h"
#include "app/room/channel/room_channel.h"
#include "app/voice_chat/voice_devices.h"
#include "app/voice_chat/voice_messages.h"
#include "platform/host_channel/host_channel.h"

/// The voice call of one room: who takes part, and a direct connection to each of them, which is agreed on
/// over the room's channel. Owned by RoomVoice, on the UI thread.
///
/// Hanging up ends whatever is under way at once: each wait is followed by a look whether the call is still
/// the same, and what belongs to an older one is closed by being destroyed.
class VoiceCallService : public QObject {
    Q_OBJECT

public:
    enum VoiceCallStatus { idle, requestingPermission, joining, joined, error };
    Q_ENUM(VoiceCallStatus)

    VoiceCallService(RoomChannel& channel, AuthSession& session, Clock& clock, VoiceDevices& devices);
    ~VoiceCallService() override { release(); }

    /// Nothing happens while one is under way.
    Task<> join(bool isMuted = false);
    void hangUp() { leaveCall(true); }
    /// The room is told, or it is not because it is left as well.
    void leaveCall(bool sendLeave);
    void toggleMute();

    VoiceCallStatus status() const { return status_; }
    /// The others, in the service's order, also while one does not take part.
    const QList<VoiceMember>& members() const { return members_; }
    /// "new", "connecting", "connected", "disconnected", "failed"; empty without a connection.
    QString connectionState(qint64 userId) const;
    /// There is a microphone to switch off, whatever the status says.
    bool hasMicrophone() const { return localStream_ != nullptr; }
    bool isMuted() const { return !localStream_ || isMuted_; }
    const QString& errorCode() const { return errorCode_; }
    const QString& errorMessage() const { return errorMessage_; }

    const QList<AudioOutputDevice>& audioOutputs() const { return audioOutputs_; }
    const std::optional<QString>& currentOutputId() const { return currentOutputId_; }
    /// Looks for the loudspeakers again and uses the right ones, after all earlier looks. Never fails.
    Task<> refreshAudioOutputs();

signals:
    void changed();
    /// For the person, who may look at another page; the text may be empty.
    void failed(const QString& message);

private:
    struct Peer {
        /// Tells it from an earlier connection to the same user.
        int number = 0;
        /// None while the addresses for it are still being fetched.
        std::unique_ptr<VoicePeer> connection;
        bool hasRemoteDescription = false;
        QString state;
    };

    // voice_call_service.cpp
    void onMessage(const Json& message);
    void onMembers(const Json& members);
    void onError(const Json& message);
    Task<bool> isMicrophoneAllowed(VoiceMediaEngine* engine);
    Task<> openLocalStream(VoiceMediaEngine* engine, bool isMuted);
    void fail(const QString& code, const QString& message);
    /// Ends what is left of a call that did not go well.
    void abandonCall();
    void release();
    void setStatus(VoiceCallStatus status);

    // voice_call_peers.cpp
    Task<> createOffer(qint64 userId);
    Task<> handleOffer(Json message);
    Task<> handleAnswer(Json message);
    void handleIceCandidate(const Json& message);
    Task<QList<IceServer>> fetchIceServers();
    int takePlace(qint64 userId);
    Peer* findPeer(qint64 userId, int number);
    VoicePeer& attachPeer(qint64 userId, const QList<IceServer>& servers);
    void onLocalCandidate(qint64 userId, const IceCandidate& candidate);
    void flushPendingCandidates(qint64 userId);
    void closePeer(qint64 userId);
    bool isMember(qint64 userId) const;

    // voice_call_outputs.cpp
    Task<> watchAudioOutput();
    Task<> syncAfter(Task<> earlier);
    Task<> syncAudioOutput();
    Task<std::optional<QString>> pickOutputDevice();
    void onHostAudioCall(const QString& method);
    void detachAudioOutput();

    RoomChannel& channel_;
    AuthSession& session_;
    VoiceDevices& devices_;
    const qint64 ownUserId_;
    VoiceCallStatus status_ = idle;
    QString errorCode_;
    QString errorMessage_;
    QList<VoiceMember> members_;

    /// Grows whenever a call begins or ends.
    int call_ = 0;
    std::unique_ptr<VoiceStream> localStream_;
    bool isMuted_ = false;
    /// The service has been told, so its members are those of this call too.
    bool hasJoined_ = false;
    Timer answerTimer_;

    int lastPeerNumber_ = 0;
    std::map<qint64, Peer> peers_;
    /// Came before their peer, or before its description.
    std::map<qint64, std::vector<IceCandidate>> pendingCandidates_;
    /// Came before the service named their sender.
    std::map<qint64, Json> earlyOffers_;

    std::unique_ptr<HostChannel> host_;
    QList<AudioOutputDevice> audioOutputs_;
    std::optional<QString> currentOutputId_;
    Task<> lastSync_ = readyTask();
};
