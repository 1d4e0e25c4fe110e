#pragma once

#include <QObject>

/// Whether the person asked the system for less motion. It follows the desktop's setting while the client
/// runs. KIVORA_REDUCED_MOTION=1 or 0 in the environment decides instead, for tests and pictures.
/// Lives on the UI thread.
class MotionPreference : public QObject {
    Q_OBJECT

public:
    MotionPreference();

    bool isReduced() const { return isReduced_; }

signals:
    void changed();

private slots:
    void settingChanged(const QString& group, const QString& key, const class QDBusVariant& value);

private:
    void ask(const QString& group, const QString& key);
    void take(const QString& key, const QVariant& value);

    bool isReduced_ = false;
};
