#pragma once

#include "platform/folder_lock/folder_lock.h"

#include <QLocalServer>
#include <QObject>

/// Keeps one program per profile: a second start hands what it was told (a link) to the running one and
/// ends. Who has locked the profile decides who runs; only the same user of the machine can reach it.
class SingleInstance : public QObject {
    Q_OBJECT

public:
    explicit SingleInstance(const QString& profileFolder);

    /// True when this one runs now. False when another one does: it has the arguments, and this one should
    /// end. Waits for one that is just closing, and until one that is busy has time to listen.
    bool start(const QStringList& arguments);
    /// For one that is closing: whoever starts from now on waits until this object is gone, and runs then.
    void stopListening() { server_.close(); }

signals:
    void started(const QStringList& arguments);

private:
    bool isFirst();
    bool handOver(const QByteArray& message);
    void receive();

    QString name_;
    FolderLock lock_;
    QLocalServer server_;
};
