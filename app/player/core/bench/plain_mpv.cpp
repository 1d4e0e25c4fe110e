#include "app/player/core/bench/plain_mpv.h"

#include <QDeadlineTimer>
#include <QJsonArray>
#include <QJsonDocument>
#include <QThread>

PlainMpv::PlainMpv(const QSize& window) {
    const QString address = folder_.filePath("mpv");
    process_.setProcessChannelMode(QProcess::ForwardedErrorChannel);
    process_.start("mpv", {"--no-config", "--idle=yes", "--force-window=immediate", "--vo=gpu",
                           "--gpu-api=opengl", "--gpu-context=x11egl", "--ao=null", "--hwdec=no", "--no-osc",
                           "--keep-open=yes", "--really-quiet", "--no-border",
                           QStringLiteral("--geometry=%1x%2+0+0").arg(window.width()).arg(window.height()),
                           "--no-keepaspect-window", "--input-ipc-server=" + address});
    QDeadlineTimer limit(20000);
    do {
        QThread::msleep(20);
        socket_.connectToServer(address);
    } while (!socket_.waitForConnected(100) && !limit.hasExpired());
}

PlainMpv::~PlainMpv() {
    command({"quit"});
    if (!process_.waitForFinished(5000))
        process_.kill();
    process_.waitForFinished();
}

bool PlainMpv::command(const QStringList& arguments, const QString& event) {
    const QJsonObject request{{"command", QJsonArray::fromStringList(arguments)}};
    socket_.write(QJsonDocument(request).toJson(QJsonDocument::Compact) + '\n');
    socket_.flush();
    QDeadlineTimer limit(20000);
    while (!event.isEmpty() && !limit.hasExpired()) {
        if (!socket_.canReadLine() && !socket_.waitForReadyRead(int(limit.remainingTime())))
            return false;
        while (socket_.canReadLine())
            if (QJsonDocument::fromJson(socket_.readLine())["event"] == event)
                return true;
    }
    return event.isEmpty();
}
