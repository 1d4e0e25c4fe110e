#pragma once

#include <QList>
#include <QStringList>

#include <functional>
#include <memory>
#include <optional>

/// The media side of a voice call: the microphone, the loudspeakers and the connections to the others.
///
/// All of it is called on the UI thread and answers there, never from inside the call. What was asked for is
/// answered exactly once; an error is a text, empty when all went well. Destroying an object closes what it
/// stands for; it tells no more events then.

template <class... Value> using VoiceAnswer = std::function<void(const QString& error, Value... value)>;

struct IceServer {
    QStringList urls;
    QString username;
    QString credential;
};

struct IceCandidate {
    QString candidate;
    std::optional<QString> sdpMid;
    std::optional<int> sdpMLineIndex;
};

struct AudioOutputDevice {
    QString deviceId;
    QString kind;
    QString label;
    /// The one that the system plays on by itself.
    bool isDefault = false;
};

struct VoicePeerEvents {
    std::function<void(const IceCandidate&)> localCandidate;
    std::function<void(const QString&state)> connectionState, iceConnectionState, iceGatheringState;
    /// The other's voice is there, and heard.
    std::function<void()> remoteAudio;
};

/// The connection to one other person. The descriptions that it makes become its local one at once.
class VoicePeer {
public:
    virtual ~VoicePeer() = default;
    virtual void createOffer(VoiceAnswer<QString> answer) = 0;
    virtual void createAnswer(VoiceAnswer<QString> answer) = 0;
    /// `type` is "offer" or "answer".
    virtual void setRemoteDescription(const QString& type, const QString& sdp, VoiceAnswer<> answer) = 0;
    virtual void addIceCandidate(const IceCandidate& candidate) = 0;
};

struct VoiceStreamEvents {
    std::function<void()> outputsChanged;
    /// The call cannot go on, for example because the microphone is gone.
    std::function<void(const QString& error)> failed;
};

/// The microphone with everything else that belongs to one call. It goes last, after its peers.
class VoiceStream {
public:
    virtual ~VoiceStream() = default;
    virtual void setMicrophoneEnabled(bool isEnabled) = 0;
    virtual std::unique_ptr<VoicePeer> createPeer(const QList<IceServer>& servers,
                                                  VoicePeerEvents events) = 0;
    virtual void listOutputs(VoiceAnswer<QList<AudioOutputDevice>> answer) = 0;
    virtual void selectOutput(const QString& deviceId, VoiceAnswer<> answer) = 0;
};

enum class MicrophonePermission { granted, denied, permanentlyDenied, restricted };

class VoiceMediaEngine {
public:
    /// Waits until what was open is closed.
    virtual ~VoiceMediaEngine() = default;
    virtual MicrophonePermission microphonePermission() const = 0;
    virtual void requestMicrophonePermission(VoiceAnswer<MicrophonePermission> answer) = 0;
    /// The answer tells whether the microphone is open; until then the stream can only be destroyed, which
    /// ends the attempt.
    virtual std::unique_ptr<VoiceStream> openStream(VoiceStreamEvents events, VoiceAnswer<> opened) = 0;
};
