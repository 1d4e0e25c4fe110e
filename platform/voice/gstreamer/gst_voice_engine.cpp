#include "platform/voice/gstreamer/gst_voice_engine.h"

#include "platform/voice/gstreamer/peer_connection.h"

#include <QThreadPool>

namespace {

/// What the UI thread holds of an object on the engine's thread. It is made there, used there and closed
/// there.
template <class Object> class Remote {
public:
    explicit Remote(EngineThread& thread)
        : thread_(thread) {}

    template <class... Arguments> void make(Arguments... arguments) {
        thread_.run([box = box_, &thread = thread_, arguments...] {
            *box = std::make_shared<Object>(thread, arguments...);
        });
    }
    /// Nothing happens when it is closed already.
    void run(std::function<void(Object&)> work) const {
        thread_.run([box = box_, work = std::move(work)] {
            if (*box)
                work(**box);
        });
    }
    void close() const {
        thread_.run([box = box_] {
            if (*box)
                (*box)->close();
            box->reset();
        });
    }
    /// To be read on the engine's thread only.
    const std::shared_ptr<std::shared_ptr<Object>>& box() const { return box_; }
    EngineThread& thread() const { return thread_; }

private:
    EngineThread& thread_;
    std::shared_ptr<std::shared_ptr<Object>> box_ = std::make_shared<std::shared_ptr<Object>>();
};

QString textOf(const std::exception& error) { return QString::fromUtf8(error.what()); }

class GstVoicePeer : public VoicePeer {
public:
    GstVoicePeer(const Remote<CallPipeline>& call, const QList<IceServer>& servers, VoicePeerEvents events)
        : events_(std::move(events))
        , connection_(call.thread()) {
        call.thread().run([call = call.box(), connection = connection_.box(), &thread = call.thread(),
                           servers, events = events_] {
            if (!*call)
                return;
            const auto made = std::make_shared<PeerConnection>(thread, *call, events);
            try {
                made->open(servers);
                *connection = made;
            } catch (const std::exception& error) {
                qWarning().noquote() << "VoiceCall:" << textOf(error);
                made->close();
            }
        });
    }
    ~GstVoicePeer() override {
        events_.close();
        connection_.close();
    }

    void createOffer(VoiceAnswer<QString> answer) override { describe("offer", std::move(answer)); }
    void createAnswer(VoiceAnswer<QString> answer) override { describe("answer", std::move(answer)); }
    void setRemoteDescription(const QString& type, const QString& sdp, VoiceAnswer<> answer) override {
        connection_.run([type, sdp, reply = Reply<>(std::move(answer))](PeerConnection& connection) {
            connection.setRemoteDescription(type, sdp, reply);
        });
    }
    void addIceCandidate(const IceCandidate& candidate) override {
        connection_.run([candidate](PeerConnection& connection) { connection.addIceCandidate(candidate); });
    }

private:
    void describe(const QByteArray& kind, VoiceAnswer<QString> answer) {
        connection_.run([kind, reply = Reply<QString>(std::move(answer))](PeerConnection& connection) {
            connection.createDescription(kind, reply);
        });
    }

    EventTarget<VoicePeerEvents> events_;
    Remote<PeerConnection> connection_;
};

class GstVoiceStream : public VoiceStream {
public:
    GstVoiceStream(EngineThread& thread, VoiceStreamEvents events, VoiceAnswer<> opened)
        : events_(std::move(events))
        , call_(thread) {
        call_.make(events_, Reply<>(std::move(opened)));
    }
    ~GstVoiceStream() override {
        events_.close();
        call_.close();
    }

    void setMicrophoneEnabled(bool isEnabled) override {
        call_.run([isEnabled](CallPipeline& call) { call.setMicrophoneEnabled(isEnabled); });
    }
    std::unique_ptr<VoicePeer> createPeer(const QList<IceServer>& servers, VoicePeerEvents events) override {
        return std::make_unique<GstVoicePeer>(call_, servers, std::move(events));
    }
    void listOutputs(VoiceAnswer<QList<AudioOutputDevice>> answer) override {
        using Outputs = QList<AudioOutputDevice>;
        call_.run([reply = Reply<Outputs>(std::move(answer))](CallPipeline& call) {
            reply.give(
                [outputs = call.outputs()](const VoiceAnswer<Outputs>& answer) { answer({}, outputs); });
        });
    }
    void selectOutput(const QString& deviceId, VoiceAnswer<> answer) override {
        call_.run([deviceId, reply = Reply<>(std::move(answer))](CallPipeline& call) {
            try {
                call.selectOutput(deviceId);
                reply.give([](const VoiceAnswer<>& answer) { answer({}); });
            } catch (const std::exception& error) {
                reply.fail(textOf(error));
            }
        });
    }

private:
    EventTarget<VoiceStreamEvents> events_;
    Remote<CallPipeline> call_;
};

} // namespace

GstVoiceEngine::GstVoiceEngine() {
    thread_.run([] {
        gst_init(nullptr, nullptr);
        // What connects to the others takes as long to load as the microphone takes to open.
        QThreadPool::globalInstance()->start([] {
            for (const char* plugin : {"webrtc", "nice", "dtls", "srtp", "rtpmanager", "rtp"})
                GstPointer<GstPlugin>(gst_plugin_load_by_name(plugin));
        });
    });
}

void GstVoiceEngine::requestMicrophonePermission(VoiceAnswer<MicrophonePermission> answer) {
    Reply<MicrophonePermission>(std::move(answer)).give([](const VoiceAnswer<MicrophonePermission>& answer) {
        answer({}, MicrophonePermission::granted);
    });
}

std::unique_ptr<VoiceStream> GstVoiceEngine::openStream(VoiceStreamEvents events, VoiceAnswer<> opened) {
    return std::make_unique<GstVoiceStream>(thread_, std::move(events), std::move(opened));
}
