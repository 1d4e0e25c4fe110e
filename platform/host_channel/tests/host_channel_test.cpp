#include "platform/host_channel/host_channel.h"

#include "engine/message_codec.h"
#include "platform/host_channel/host_messenger.h"

#include <QCoreApplication>
#include <QTest>
#include <gtest/gtest.h>

namespace {
void answer(void*, const char* message, size_t size, KivoraReply reply, void* replyContext) {
    const MethodCall call = decodeCall({message, size});
    const std::string answer = encodeReply(call.method == "echo"     ? MethodReply::success(call.argument)
                                           : call.method == "refuse" ? MethodReply::error("bad_args", "不行")
                                                                     : MethodReply::notImplemented());
    reply(replyContext, answer.data(), answer.size());
}

template <class T> T finish(Task<T> task) {
    if (!QTest::qWaitFor([&] { return task.isDone(); }))
        throw std::runtime_error("no answer");
    return task.takeResult();
}
} // namespace

TEST(HostChannel, AnswersAndRefusalsOfTheHostReachTheCaller) {
    HostMessenger messenger(qApp);
    HostChannel channel("kivora/test");
    Task<Json> early = channel.invoke("echo", "早");
    messenger.setHostHandler("kivora/test", &answer, nullptr);
    EXPECT_EQ(finish(std::move(early)), "早") << "a call made before the host listens finds it";
    try {
        finish(channel.invoke("refuse"));
        FAIL();
    } catch (const HostCallFailed& error) {
        EXPECT_EQ(error.code, "bad_args");
        EXPECT_EQ(error.message(), "不行");
    }
    EXPECT_THROW(finish(channel.invoke("Echo")), HostMethodMissing);
    messenger.setHostHandler("kivora/test", nullptr, nullptr);
    EXPECT_THROW(finish(channel.invoke("echo")), HostMethodMissing);
}

TEST(HostChannel, WithoutAHostEveryCallSaysSo) {
    HostChannel channel("kivora/test");
    EXPECT_THROW(finish(channel.invoke("echo")), HostMethodMissing);
}

TEST(HostChannel, CallsOfTheHostArriveOnTheirChannelOnly) {
    HostMessenger messenger(qApp);
    HostChannel audio("kivora/audio_output");
    HostChannel other("kivora/other");
    QStringList calls;
    QObject::connect(&audio, &HostChannel::called, &audio, [&](const QString& method, const Json& argument) {
        calls << method + jsonText(argument);
    });
    QObject::connect(&other, &HostChannel::called, &other, [&] { calls << "other"; });
    emit messenger.receivedFromHost("kivora/audio_output", encodeCall({"defaultOutputChanged", nullptr}));
    emit messenger.receivedFromHost("kivora/audio_output", "broken");
    EXPECT_EQ(calls, QStringList{"defaultOutputChangednull"});
}
