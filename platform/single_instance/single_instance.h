#pragma once

#include <QLocalServer>
#include <QObject>

/// Keeps one program per profile: a second start hands what it was told (a link) to the running one and
/// ends. Only the same user of the machine can reach it.
class SingleInstance : public QObject {
    Q_OBJECT

public:
    /// Programs with the same profile folder are the same instance.
    explicit SingleInstance(const QString& profileFolder);

    /// True when another one runs and has taken the arguments: this one should end.
    bool handOver(const QStringList& arguments);
    /// Takes the place. Others hand over to this one from now on.
    void listen();

signals:
    void started(const QStringList& arguments);

private:
    void receive();

    QString name_;
    QLocalServer server_;
};
