#pragma once

#include "platform/voice/gstreamer/call_pipeline.h"

#include <atomic>

/// The connection to one other person, as a branch of the call's pipeline. Lives on the engine's thread,
/// where the library's own threads hand over what they have to say.
class PeerConnection : public std::enable_shared_from_this<PeerConnection> {
public:
    PeerConnection(EngineThread& thread, std::shared_ptr<CallPipeline> call,
                   EventTarget<VoicePeerEvents> events);

    /// Throws std::runtime_error.
    void open(const QList<IceServer>& servers);
    void close();
    /// `kind` is "offer" or "answer". What comes out becomes the local description.
    void createDescription(const QByteArray& kind, Reply<QString> reply);
    void setRemoteDescription(const QString& type, const QString& sdp, Reply<> reply);
    void addIceCandidate(const IceCandidate& candidate);

private:
    using AnswerHandler =
        std::function<void(PeerConnection& self, const QString& error, const GstStructure* answer)>;

    void useServers(const QList<IceServer>& servers);
    void listen();
    void tellCandidate(unsigned line, const QString& text);
    /// Asks the library for something by a signal. The handler runs on the engine's thread, unless this is
    /// closed by then.
    template <class Argument> void ask(const QByteArray& signal, Argument* argument, AnswerHandler handler);

    EngineThread& thread_;
    std::shared_ptr<CallPipeline> call_;
    EventTarget<VoicePeerEvents> events_;
    GstPointer<GstElement> branch_;
    GstPointer<GstElement> connection_;
    GstPointer<GstPad> mixed_;
    std::shared_ptr<std::atomic_bool> isConnected_ = std::make_shared<std::atomic_bool>();
    QStringList localMediaIds_;
    QStringList remoteMediaIds_;
};
