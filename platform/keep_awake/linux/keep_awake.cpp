#include "platform/keep_awake/keep_awake.h"

#include "platform/linux/session_bus.h"
#include "platform/text/log.h"

#include <QDBusConnection>
#include <QDBusMessage>
#include <QDBusPendingCallWatcher>
#include <QDBusPendingReply>

#include <optional>

/// The desktop answers with a number to end the request with. It may come after the request was given up.
struct KeepAwake::Request {
    std::optional<uint> number;
    bool isGivenUp = false;
};

namespace {

QDBusPendingCall call(const char* method, const QVariantList& arguments) {
    QDBusMessage message = QDBusMessage::createMethodCall(
        "org.freedesktop.ScreenSaver", "/org/freedesktop/ScreenSaver", "org.freedesktop.ScreenSaver", method);
    message.setArguments(arguments);
    return QDBusConnection::sessionBus().asyncCall(message);
}

} // namespace

KeepAwake::KeepAwake() {
    if (!hasSessionBus() || !QDBusConnection::sessionBus().isConnected())
        return;
    request_ = std::make_shared<Request>();
    // The only one that watches this call: a second would never hear of an answer that is there already.
    auto* watcher = new QDBusPendingCallWatcher(call("Inhibit", {"Kivora", "Video"}));
    QObject::connect(watcher, &QDBusPendingCallWatcher::finished, watcher, [watcher, request = request_] {
        watcher->deleteLater();
        const QDBusPendingReply<uint> reply(*watcher);
        if (reply.isError())
            logLine(QStringLiteral("启用防锁屏失败: ") + reply.error().message());
        else if (request->isGivenUp)
            call("UnInhibit", {reply.value()});
        else
            request->number = reply.value();
    });
}

KeepAwake::~KeepAwake() {
    if (!request_)
        return;
    request_->isGivenUp = true;
    if (request_->number)
        call("UnInhibit", {*request_->number});
}
