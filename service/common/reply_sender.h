#pragma once

#include "service/common/message.h"

#include <QFile>
#include <QTcpSocket>

/// Writes one reply to its connection, a file piece by piece as the other side takes it. Belongs to the
/// socket and deletes itself when everything is written.
class ReplySender : public QObject {
    Q_OBJECT

public:
    /// With `cutAfter` of 0 or more the connection closes after so many bytes of the body.
    ReplySender(QTcpSocket* socket, const Request& request, Reply reply, qint64 cutAfter);

private:
    void writeHead(const Reply& reply);
    void writeMore();
    void finish();

    QTcpSocket* socket_;
    QFile file_;
    qint64 left_ = 0;
    bool cut_ = false;
    bool close_ = false;
};
