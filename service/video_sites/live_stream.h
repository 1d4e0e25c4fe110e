#pragma once

#include "service/common/http_server.h"

#include <QElapsedTimer>
#include <QTimer>

/// A broadcast that never ends, as FLV: whoever comes sees what the others see at that moment. It shows the
/// same few seconds again and again, with a clock in them.
class LiveStream : public QObject {
    Q_OBJECT

public:
    /// An FLV file that begins with a full picture.
    explicit LiveStream(const QString& file);

    Reply watch();
    /// Sends nothing for a while and keeps everybody's connection. What was on air meanwhile is lost.
    void pause(std::chrono::seconds time);

private:
    struct Tag {
        /// Milliseconds from the start of the file.
        qint64 time;
        QByteArray bytes;
        bool isFullPicture;
    };
    struct Viewer {
        QPointer<QTcpSocket> socket;
        /// Waits for a full picture to begin with.
        bool isWaiting = true;
    };

    void sendOn();
    QByteArray stamped(const Tag& tag, qint64 time) const;

    QByteArray head_;
    std::vector<Tag> tags_;
    qint64 length_ = 0;
    std::vector<Viewer> viewers_;
    QElapsedTimer onAir_;
    /// The next tag, counted on through all rounds.
    size_t next_ = 0;
    qint64 silentUntil_ = 0;
    QTimer timer_;
};
