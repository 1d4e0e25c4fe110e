#include "platform/keep_awake/keep_awake.h"

#include "platform/linux/session_bus.h"
#include "platform/text/log.h"

#include <QDBusConnection>
#include <QDBusMessage>
#include <QDBusPendingCallWatcher>
#include <QDBusPendingReply>

/// The desktop answers with a number to end the request with. It may come after the request was given up.
struct KeepAwake::Request {
    QDBusPendingCall reply;

    static QDBusPendingCall call(const char* method, const QVariantList& arguments) {
        QDBusMessage message =
            QDBusMessage::createMethodCall("org.freedesktop.ScreenSaver", "/org/freedesktop/ScreenSaver",
                                           "org.freedesktop.ScreenSaver", method);
        message.setArguments(arguments);
        return QDBusConnection::sessionBus().asyncCall(message);
    }
    template <class Action> static void whenAnswered(const QDBusPendingCall& reply, Action action) {
        auto* watcher = new QDBusPendingCallWatcher(reply);
        QObject::connect(watcher, &QDBusPendingCallWatcher::finished,
                         [action](QDBusPendingCallWatcher* watcher) {
                             action(QDBusPendingReply<uint>(*watcher));
                             watcher->deleteLater();
                         });
    }
};

KeepAwake::KeepAwake() {
    if (!hasSessionBus())
        return;
    request_.reset(new Request{Request::call("Inhibit", {"Kivora", "Video"})});
    Request::whenAnswered(request_->reply, [](const QDBusPendingReply<uint>& reply) {
        if (reply.isError())
            logLine(QStringLiteral("启用防锁屏失败: ") + reply.error().message());
    });
}

KeepAwake::~KeepAwake() {
    if (!request_)
        return;
    Request::whenAnswered(request_->reply, [](const QDBusPendingReply<uint>& reply) {
        if (!reply.isError())
            Request::call("UnInhibit", {reply.value()});
    });
}
