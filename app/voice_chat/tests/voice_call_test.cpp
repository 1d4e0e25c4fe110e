/*
 * Drives RoomVoice and the call service behind it against a test service, a scripted room channel
 * and the fake media engine. A test presses the buttons, delivers the messages that a room would
 * send, and compares what the channel sent, what the media did and which notice came up. Much of
 * this runs through the event loop, so results are awaited with waitUntil, while settle gives
 * unwanted effects the time to show. The last test needs none of it and checks the reading and
 * writing of messages alone.
 */
#include "app/voice_chat/room_voice.h"
#include "app/voice_chat/tests/fake_voice_engine.h"
#include "app/voice_chat/voice_chat.h"
#include "app/voice_chat/voice_panel.h"
#include "engine/message_codec.h"
#include "platform/host_channel/host_messenger.h"
#include "service/test_service.h"
#include "tests/support/test_client.h"
#include "tests/support/wait_for.h"

#include <QQmlContext>
#include <gtest/gtest.h>

namespace {

// Notes each message as its type and, if it has one, its target: an offer to user 1 becomes
// "voice_offer 1". While opens is false nothing is noted and send returns false.
struct FakeChannel : RoomChannel {
    bool isOpen() const override { return opens; }
    bool send(const Json& message) override {
        if (opens)
            sent << textAt(message, "type") + (message.contains("target_user_id")
                                                   ? ' ' + QString::number(intAt(message, "target_user_id"))
                                                   : QString());
        return opens;
    }
    // The parsed result is dereferenced unchecked, so the text has to be valid JSON.
    void deliver(const char* json) { emit received(*parseJson(QByteArray(json))); }

    bool opens = true;
    QStringList sent;
};

/// The third account talks; ids below 3 are called by it, others call.
struct VoiceCallTest : testing::Test {
    VoiceCallTest() {
        // The order matters: the accounts get the ids 1, 2 and 3, on which the member lists below
        // rely.
        for (const char* name : {"an", "bo", "li"})
            service.addUser(name, QString(name) + "@example.com", "secret1");
        addVoiceChat(client.context, [this] { return std::make_unique<FakeVoiceEngine>(media); });
        waitFor(client.session.login("li", "secret1"));
        // With the configuration fetched first, the constructor of RoomVoice finds voice enabled
        // and a service exists from the start of each test.
        waitFor(client.context.get<AppConfigProvider>().fetchFromServer(true));
        voice = std::make_unique<RoomVoice>(client.context, channel);
    }

    // Valid only while voice is enabled and someone is signed in; otherwise there is no service to
    // refer to.
    VoiceCallService& call() { return *voice->service(); }
    // Ends when voice_join is out, which is before the call counts as joined: that takes a list of
    // members, delivered by the test. An older voice_join left in channel.sent would end the wait
    // at once.
    void join() {
        voice->toggleCall();
        ASSERT_TRUE(waitUntil([&] { return channel.sent.contains("voice_join"); }));
    }
    static void settle() { runFor(150); }
    // Compares the whole record in order, so a surplus message sent earlier fails the test just as
    // a lacking one does.
    bool sends(const QStringList& expected) {
        return waitUntil([&] { return channel.sent == expected; });
    }

    // The order of these members is needed: the client reads the origin of the service, and voice
    // comes last so that it is destroyed first, while the channel and the media that it refers to
    // still exist.
    TestService service;
    TestClient client{service.origin(), {}};
    FakeVoiceMedia media;
    FakeChannel channel;
    std::unique_ptr<RoomVoice> voice;
};

// The own id, 3, lies between the others: this client calls 1 and 2, and waits for the call of 9.
constexpr char everybody[] =
    R"({"type": "voice_members", "members": [{"id": 1, "username": "an"}, {"id": 2, "username": "bo"},
        {"id": 3, "username": "li"}, {"id": 9, "username": "xu"}]})";

} // namespace

TEST_F(VoiceCallTest, TheHigherIdCallsOnceAndTheLowerAnswers) {
    channel.deliver(everybody);
    EXPECT_EQ(call().members().size(), 3) << "who talks is known to everybody in the room";
    EXPECT_EQ(call().status(), VoiceCallService::idle);
    join();
    channel.sent.clear();
    // Delivered twice on purpose: the second list must not lead to second offers for 1 and 2,
    // whose connections are already being made.
    channel.deliver(everybody);
    channel.deliver(everybody);
    EXPECT_EQ(call().status(), VoiceCallService::joined);
    ASSERT_TRUE(sends({"voice_offer 1", "voice_offer 2"})) << qPrintable(channel.sent.join(", "));
    // One request for each connection, and two connections were begun.
    EXPECT_EQ(service.requestCount("/rtc/ice-servers"), 2);

    // Both candidates of 9 come before its offer. "early" has to wait until the remote description
    // is set, and the empty one is dropped, so the steps below show "early" after "remote offer
    // theirs" and nothing of the other.
    media.steps.clear();
    channel.deliver(
        R"({"type": "voice_ice_candidate", "from_user_id": 9, "candidate": {"candidate": "early"}})");
    channel.deliver(R"({"type": "voice_ice_candidate", "from_user_id": 9, "candidate": {"candidate": ""}})");
    channel.deliver(R"({"type": "voice_offer", "from_user_id": 9, "sdp": "theirs"})");
    ASSERT_TRUE(sends({"voice_offer 1", "voice_offer 2", "voice_answer 9"}));
    channel.deliver(R"({"type": "voice_answer", "from_user_id": 1, "sdp": "yes"})");
    channel.deliver(
        R"({"type": "voice_ice_candidate", "from_user_id": 1, "candidate": {"candidate": "late"}})");
    EXPECT_TRUE(waitUntil([&] { return media.steps.contains("candidate late"); }));
    EXPECT_EQ(media.steps, QStringList({"remote offer theirs", "candidate early", "answer",
                                        "remote answer yes", "candidate late"}));

    // 12 is in no list yet, so its offer is kept without an answer. The list after it has a text
    // where the id belongs and must change nothing: the connections to 1, 2 and 9 stay, which
    // makes 3.
    channel.deliver(R"({"type": "voice_offer", "from_user_id": 12, "sdp": "stranger"})");
    channel.deliver(R"({"type": "voice_members", "members": [{"id": "1"}]})");
    settle();
    EXPECT_EQ(media.openPeers, 3) << "nobody answers someone whom the service has not named";
    // This list names 12 alone. The kept offer is answered without being sent again, and the
    // connections to 1, 2 and 9 are closed, which leaves one.
    channel.deliver(R"({"type": "voice_members", "members": [{"id": 12, "username": "wu"}]})");
    EXPECT_TRUE(waitUntil([&] { return channel.sent.contains("voice_answer 12"); }));
    EXPECT_EQ(media.openPeers, 1) << "the departed are gone";
}

// Each moment is ended twice, once with the button and once by destroying RoomVoice as a closing
// page does. Whichever way it ends, nothing may stay open, and answers that come late must not
// open anything again.
TEST_F(VoiceCallTest, HangingUpClosesTheMicrophoneAtEveryMoment) {
    const struct {
        const char* moment;
        std::function<void()> reach;
    } moments[] = {
        {"while the engine is loaded", [&] { voice->toggleCall(); }},
        {"while the microphone opens",
         [&] {
             // With the answer held back, the stream exists but its opening stays unfinished.
             media.holdsMicrophone = true;
             voice->toggleCall();
             waitUntil([&] { return media.openStreams == 1; });
         }},
        {"while the service has not answered", [&] { join(); }},
        {"while talking",
         [&] {
             join();
             channel.deliver(everybody);
         }},
        {"after an error of the service",
         [&] {
             join();
             channel.deliver(R"({"type": "voice_error", "code": "busy", "message": "忙"})");
             EXPECT_EQ(call().status(), VoiceCallService::error);
             EXPECT_TRUE(voice->barState()->isInCall());
         }},
    };
    for (const bool isLeaving : {false, true})
        for (const auto& [moment, reach] : moments) {
            SCOPED_TRACE(moment);
            reach();
            if (isLeaving)
                voice.reset();
            else
                voice->toggleCall();
            // Checked before the event loop runs again: the microphone has to close within the
            // call itself, not some time after it.
            EXPECT_EQ(media.openStreams, 0);
            media.holdsMicrophone = false;
            // The list is emptied before the held answers are called, so the next round starts
            // without them. They now report success for a stream that is gone.
            for (const VoiceAnswer<>& late : std::exchange(media.heldMicrophones, {}))
                late({});
            settle();
            EXPECT_EQ(media.openStreams + media.openPeers, 0);
            if (isLeaving)
                voice = std::make_unique<RoomVoice>(client.context, channel);
            // Holds also after "error of the service": the button then hangs up instead of joining
            // again, because the open microphone still counts as a call.
            EXPECT_EQ(call().status(), VoiceCallService::idle);
            EXPECT_FALSE(voice->barState()->isInCall());
            // Otherwise the voice_join of this round would satisfy the wait in the next join.
            channel.sent.clear();
        }
    join();
    // Here nobody presses a button; the lost channel alone has to end the call and tell the user.
    emit channel.lost();
    EXPECT_EQ(media.openStreams, 0) << "the room's connection is gone";
    EXPECT_EQ(client.notices.text(), "语音通话已中断");
}

// The fake begins each stream unmuted, so the first check proves that joining has muted it. No
// list of members is delivered: the mute can be lifted while the service has not answered yet.
TEST_F(VoiceCallTest, MayBeginMuted) {
    voice->joinCall(true);
    ASSERT_TRUE(sends({"voice_join"}));
    EXPECT_FALSE(media.isMicrophoneEnabled);
    voice->toggleMute();
    EXPECT_TRUE(media.isMicrophoneEnabled);
}

TEST_F(VoiceCallTest, AFailedJoinSaysWhyAndMayBeTriedAgain) {
    // prepare breaks something before the button is pressed; then, where there is one, breaks it
    // after voice_join has gone out. The case with the clock moves the test's time on by 10
    // seconds instead of waiting for them.
    const struct {
        std::function<void()> prepare;
        std::function<void()> then;
        const char* code;
        const char* message;
    } cases[] = {
        {[&] { media.permission = MicrophonePermission::denied; },
         {},
         "mic_permission_denied",
         "需要麦克风权限才能进行语音通话"},
        {[&] { media.microphoneError = "没有找到麦克风"; },
         {},
         "join_failed",
         "加入语音通话失败: 没有找到麦克风"},
        {[&] { channel.opens = false; }, {}, "join_failed", "加入语音通话失败: 房间未连接"},
        {[] {}, [&] { client.clock.advance(10s); }, "join_failed", "加入语音通话失败: 服务器没有响应"},
        {[] {}, [&] { media.events.failed("拔掉了"); }, "join_failed", "语音通话已中断: 拔掉了"},
    };
    // All cases run on the same service, so from the second on each also proves that the error
    // before it doesn't block a new attempt.
    for (const auto& [prepare, then, code, message] : cases) {
        SCOPED_TRACE(message);
        prepare();
        voice->toggleCall();
        // An empty std::function counts as false. Those cases fail without a voice_join on record,
        // so waiting for one would never succeed.
        if (then) {
            ASSERT_TRUE(waitUntil([&] { return channel.sent.contains("voice_join"); }));
            then();
        }
        ASSERT_TRUE(waitUntil([&] { return call().status() == VoiceCallService::error; }));
        EXPECT_EQ(call().errorCode(), code);
        EXPECT_EQ(call().errorMessage(), message);
        EXPECT_EQ(client.notices.text(), message);
        EXPECT_EQ(media.openStreams, 0);
        // Undoes what prepare may have broken, so that the next case fails for its own reason
        // alone.
        media.permission = MicrophonePermission::granted;
        media.microphoneError.clear();
        channel.opens = true;
        channel.sent.clear();
    }
    join();
    channel.deliver(everybody);
    EXPECT_EQ(call().status(), VoiceCallService::joined);
    // Unlike the failures above, a full room leads back to idle and keeps no error; the reason
    // reaches the user through the notice only.
    channel.deliver(R"({"type": "voice_error", "code": "voice_room_full", "message": "满了"})");
    EXPECT_EQ(call().status(), VoiceCallService::idle);
    EXPECT_EQ(call().errorMessage(), "");
    EXPECT_EQ(client.notices.text(), "满了");
}

// Mutes before and during a call, then lets the service withdraw the feature in the middle of that
// call and offer it again.
TEST_F(VoiceCallTest, MutingAndTheFeatureSwitch) {
    voice->toggleMute();
    EXPECT_TRUE(call().isMuted()) << "there is no microphone";
    join();
    channel.deliver(everybody);
    EXPECT_FALSE(call().isMuted());
    voice->toggleMute();
    EXPECT_TRUE(voice->barState()->isMuted());
    EXPECT_FALSE(media.isMicrophoneEnabled);
    voice->toggleMute();
    EXPECT_TRUE(media.isMicrophoneEnabled);

    auto& config = client.context.get<AppConfigProvider>();
    // Sets the flag at the service and fetches it anew. RoomVoice follows the configuration's
    // changed signal, so the checks can stand right after the call.
    const auto offer = [&](bool isOffered) {
        const QJsonObject features{{"android", QJsonObject{{"voice_call", isOffered}}}};
        service.changeConfiguration({{"features", features}});
        waitFor(config.fetchFromServer(true));
    };
    // The call is still running here, so withdrawing the feature has to close the microphone as
    // well as remove the service.
    offer(false);
    EXPECT_EQ(voice->service(), nullptr);
    EXPECT_FALSE(voice->barState()->isInCall());
    EXPECT_EQ(media.openStreams, 0);
    // With the service gone, joining gives a notice and opens nothing.
    voice->joinCall();
    EXPECT_EQ(client.notices.text(), "语音通话功能暂不可用");
    offer(true);
    EXPECT_NE(voice->service(), nullptr);
}

TEST_F(VoiceCallTest, PlaysWhereTheUserOrTheSystemWants) {
    HostMessenger host(qApp);
    // Static because the handler below captures nothing and can reach the reply only this way.
    // Assigning a new text changes what the host answers next.
    static std::string standard;
    // No device of the engine has the id "{0.1}", so the name decides, and 耳机 belongs to "b".
    standard = encodeReply(MethodReply::success({{"id", "{0.1}"}, {"name", "耳机"}}));
    host.setHostHandler(
        "kivora/audio_output",
        [](void*, const char*, size_t, KivoraReply reply, void* context) {
            reply(context, standard.data(), standard.size());
        },
        nullptr);
    // "c" is a microphone and must not be listed as an output, which leaves 2.
    media.outputs = {{"a", "audiooutput", "音箱"}, {"b", "audiooutput", "耳机"}, {"c", "audioinput", "话筒"}};
    join();
    EXPECT_EQ(media.selectedOutputs, QStringList{"b"}) << "by its name, the id being unknown";
    EXPECT_EQ(call().audioOutputs().size(), 2);

    auto& preferred = client.context.get<VoiceDevices>().preferredAudioOutputId;
    const auto refresh = [&] { waitFor(call().refreshAudioOutputs()); };
    // Nothing has changed since joining, so this refresh must not add a second "b" to the selected
    // outputs.
    refresh();
    preferred = "a";
    refresh();
    // The wish names a device that is not listed, so the host's default counts. That is "a",
    // already in use, and neither the host's message nor the refresh selects it again.
    preferred = "gone";
    standard = encodeReply(MethodReply::success({{"id", "a"}}));
    emit host.receivedFromHost("kivora/audio_output", encodeCall({"defaultOutputChanged", nullptr}));
    refresh();
    EXPECT_EQ(media.selectedOutputs, QStringList({"b", "a"})) << "what is in use already is not chosen again";
    // A reply of null leads to no device; the output in use then stays.
    standard = encodeReply(MethodReply::success(nullptr));
    refresh();
    EXPECT_EQ(call().currentOutputId(), "a");

    // With no handler the host's method is missing, and the engine's own mark of the default
    // device decides: "b".
    host.setHostHandler("kivora/audio_output", nullptr, nullptr);
    media.outputs[1].isDefault = true;
    media.events.outputsChanged();
    EXPECT_TRUE(waitUntil([&] { return call().currentOutputId() == "b"; }))
        << "without a host the engine knows";
    // Without a stream a refresh does nothing; the last "b" in the list comes from the step
    // before.
    voice->hangUp();
    refresh();
    EXPECT_EQ(media.selectedOutputs, QStringList({"b", "a", "b"}));
}

TEST_F(VoiceCallTest, ThePanelShowsTheCallAndLetsChooseTheLoudspeakers) {
    // The first two entries share the label 音箱. The choice still has 3 options: the system's, 音箱
    // and 耳机.
    media.outputs = {
        {"default", "audiooutput", "音箱"}, {"a", "audiooutput", "音箱", true}, {"b", "audiooutput", "耳机"}};
    // The QML text below looks roomVoice up in the root context, so it is set before the view is
    // created.
    client.engine.rootContext()->setContextProperty("roomVoice", voice.get());
    const auto view =
        client.create("import Kivora.VoiceChat\nVoicePanelView { width: 360; voice: roomVoice }");
    auto* panel = view->findChild<VoicePanel*>();
    ASSERT_TRUE(panel);
    EXPECT_EQ(panel->detail(), "现在没有人在语音通话");
    channel.deliver(everybody);
    // Four are listed, but the own account is not counted, neither before the call nor during it.
    EXPECT_EQ(panel->detail(), "3 人正在语音通话");
    join();
    EXPECT_EQ(panel->state(), VoicePanel::Connecting);
    channel.deliver(everybody);
    EXPECT_EQ(panel->detail(), "和 3 人通话中");
    EXPECT_EQ(panel->outputLabel(), "音箱");

    panel->chooseOutput();
    ASSERT_TRUE(waitUntil([&] { return client.navigator.top() != nullptr; }));
    const QVariantMap asked = client.navigator.top()->arguments();
    EXPECT_EQ(asked["options"].toList().size(), 3) << "the system's, and each device once";
    // Closing the page with a value stands for the user's choice. It has to reach the running call
    // and also stay as the preferred device.
    client.navigator.top()->close("b");
    EXPECT_TRUE(waitUntil([&] { return panel->outputLabel() == "耳机"; }));
    EXPECT_EQ(client.context.get<VoiceDevices>().preferredAudioOutputId, "b");
    voice->hangUp();
    EXPECT_EQ(panel->state(), VoicePanel::Idle);
}

TEST(VoiceMessages, ReadAndWriteWhatTheOthersSpeak) {
    const QByteArray candidate = R"({"candidate":"x typ relay","sdpMid":null,"sdpMLineIndex":0})";
    // Read and written again, the candidate has to equal the input byte for byte, including the
    // null and the order of the keys.
    EXPECT_EQ(jsonBytes(iceCandidateJson(parseIceCandidate(*parseJson(candidate)))), candidate);
    EXPECT_EQ(classifyIceCandidate("x typ relay"), "relay");
    EXPECT_EQ(classifyIceCandidate(""), "end-of-candidates");
    EXPECT_EQ(classifyIceCandidate("x"), "unknown");

    // "urls" may be one text or a list, and an entry stays one server either way: three addresses
    // here make 2 servers.
    const QByteArray reply = R"({"ice_servers": [{"urls": "stun:a"},
        {"urls": ["turn:b", "turns:c"], "username": "u", "credential": "secret"}]})";
    const QList<IceServer> servers = parseIceServers(*parseJson(reply));
    ASSERT_EQ(servers.size(), 2);
    EXPECT_EQ(servers[1].credential, "secret");
    EXPECT_EQ(describeIceServers(servers), "[stun:a, turn:b, turns:c]") << "the log holds no secret";
    EXPECT_TRUE(parseIceServers(Json::object()).isEmpty());
}
