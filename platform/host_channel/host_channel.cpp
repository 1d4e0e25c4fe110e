#include "platform/host_channel/host_channel.h"

#include "engine/message_codec.h"
#include "platform/host_channel/host_messenger.h"
#include "platform/text/log.h"

HostChannel::HostChannel(QString name, QObject* parent)
    : QObject(parent)
    , name_(name.toStdString()) {
    if (const HostMessenger* messenger = HostMessenger::ofProcess())
        connect(messenger, &HostMessenger::receivedFromHost, this, &HostChannel::receive);
}

Task<Json> HostChannel::invoke(QString method, Json argument) {
    HostMessenger* messenger = HostMessenger::ofProcess();
    if (!messenger)
        throw HostMethodMissing(QStringLiteral("当前环境不支持此功能"));
    const std::string message = encodeCall({method.toStdString(), std::move(argument)});
    MethodReply reply = decodeReply(co_await messenger->ask(name_, message));
    switch (reply.kind) {
    case MethodReply::Kind::Success:
        co_return std::move(reply.value);
    case MethodReply::Kind::Error:
        throw HostCallFailed(QString::fromStdString(reply.errorCode),
                             QString::fromStdString(reply.errorMessage), std::move(reply.value));
    case MethodReply::Kind::NotImplemented:
        break;
    }
    throw HostMethodMissing(QStringLiteral("当前系统不支持此功能"));
}

void HostChannel::receive(const std::string& channel, const std::string& message) {
    if (channel != name_)
        return;
    try {
        const MethodCall call = decodeCall(message);
        emit called(QString::fromStdString(call.method), call.argument);
    } catch (const std::invalid_argument& error) {
        logLine(QStringLiteral("%1: %2").arg(QString::fromStdString(name_), errorText(error)));
    }
}
