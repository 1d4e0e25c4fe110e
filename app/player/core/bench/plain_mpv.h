#pragma once

#include <QJsonObject>
#include <QLocalSocket>
#include <QProcess>
#include <QSize>
#include <QTemporaryDir>

/// The yardstick: the mpv program in a window of its own, driven through its socket.
class PlainMpv {
public:
    PlainMpv(const QSize& window);
    ~PlainMpv();

    /// Sends a command and waits for the event; false when it never comes.
    bool command(const QStringList& arguments, const QString& event = {});
    qint64 processId() const { return process_.processId(); }

private:
    QTemporaryDir folder_;
    QProcess process_;
    QLocalSocket socket_;
};
