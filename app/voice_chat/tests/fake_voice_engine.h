/*
 * Plays the media engine for tests: the engine hands out streams, a stream hands out peers, and
 * all of them write into one FakeVoiceMedia that they hold by reference. A test sets the answers
 * there beforehand and reads counts and steps afterwards, so the media must outlive them.
 * Constructors count up and destructors count down, which makes a microphone or connection that
 * was left open visible as a number above 0.
 */
#pragma once

#include "platform/voice/voice_media_engine.h"

#include <QCoreApplication>
#include <QMap>

/// What the engines of a test have in common: which microphones and connections are open, and what was asked
/// of them. Answers come from the event loop, as real ones do, or when the test gives them.
struct FakeVoiceMedia {
    int openStreams = 0;
    bool isMicrophoneEnabled = true;
    MicrophonePermission permission = MicrophonePermission::granted;
    /// Microphones that the test opens itself.
    bool holdsMicrophone = false;
    // Filled instead of answering while holdsMicrophone is set; the test calls them when it wants
    // the microphone to open.
    std::vector<VoiceAnswer<>> heldMicrophones;
    // Empty lets the microphone open; other text becomes the error of the opening.
    QString microphoneError;
    QList<AudioOutputDevice> outputs;
    QStringList selectedOutputs;
    /// "offer", "remote offer", "candidate X" and so on, of each connection that was made.
    QStringList steps;
    int openPeers = 0;
    // Those of the stream opened last, for the test to call.
    VoiceStreamEvents events;

    // Queues the work, so an answer comes after the asking call has returned, perhaps when the
    // asked stream or peer is already gone. The queued lambdas therefore capture values and never
    // the fake itself.
    static void later(std::function<void()> work) {
        QMetaObject::invokeMethod(qApp, std::move(work), Qt::QueuedConnection);
    }
};

class FakeVoicePeer : public VoicePeer {
public:
    explicit FakeVoicePeer(FakeVoiceMedia& media)
        : media_(media) {
        ++media.openPeers;
    }
    ~FakeVoicePeer() override { --media_.openPeers; }

    void createOffer(VoiceAnswer<QString> answer) override { describe("offer", std::move(answer)); }
    void createAnswer(VoiceAnswer<QString> answer) override { describe("answer", std::move(answer)); }
    void setRemoteDescription(const QString& type, const QString& sdp, VoiceAnswer<> answer) override {
        media_.steps << "remote " + type + ' ' + sdp;
        media_.later([answer = std::move(answer)] { answer({}); });
    }
    void addIceCandidate(const IceCandidate& candidate) override {
        media_.steps << "candidate " + candidate.candidate;
    }

private:
    // The step is noted at once and the answer follows later: an offer is answered with "my
    // offer".
    void describe(const QString& kind, VoiceAnswer<QString> answer) {
        media_.steps << kind;
        media_.later([answer = std::move(answer), kind] { answer({}, "my " + kind); });
    }
    FakeVoiceMedia& media_;
};

class FakeVoiceStream : public VoiceStream {
public:
    explicit FakeVoiceStream(FakeVoiceMedia& media)
        : media_(media) {
        ++media.openStreams;
        // Each stream starts unmuted, so a false seen later was set through this stream.
        media.isMicrophoneEnabled = true;
    }
    ~FakeVoiceStream() override { --media_.openStreams; }

    void setMicrophoneEnabled(bool isEnabled) override { media_.isMicrophoneEnabled = isEnabled; }
    std::unique_ptr<VoicePeer> createPeer(const QList<IceServer>&, VoicePeerEvents) override {
        return std::make_unique<FakeVoicePeer>(media_);
    }
    void listOutputs(VoiceAnswer<QList<AudioOutputDevice>> answer) override {
        media_.later([answer = std::move(answer), outputs = media_.outputs] { answer({}, outputs); });
    }
    void selectOutput(const QString& deviceId, VoiceAnswer<> answer) override {
        media_.selectedOutputs << deviceId;
        media_.later([answer = std::move(answer)] { answer({}); });
    }

private:
    FakeVoiceMedia& media_;
};

class FakeVoiceEngine : public VoiceMediaEngine {
public:
    explicit FakeVoiceEngine(FakeVoiceMedia& media)
        : media_(media) {}

    MicrophonePermission microphonePermission() const override { return media_.permission; }
    void requestMicrophonePermission(VoiceAnswer<MicrophonePermission> answer) override {
        media_.later([answer = std::move(answer)] { answer({}, MicrophonePermission::denied); });
    }
    std::unique_ptr<VoiceStream> openStream(VoiceStreamEvents events, VoiceAnswer<> opened) override {
        media_.events = std::move(events);
        if (media_.holdsMicrophone)
            media_.heldMicrophones.push_back(std::move(opened));
        else
            media_.later([opened = std::move(opened), error = media_.microphoneError] { opened(error); });
        // The stream counts as open before its opening is answered; dropping it gives up a
        // microphone that is still being opened.
        return std::make_unique<FakeVoiceStream>(media_);
    }

private:
    FakeVoiceMedia& media_;
};
