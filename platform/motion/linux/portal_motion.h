/*
 * Reads two desktop settings about motion over D-Bus, follows their change signals, and passes
 * each value on as one bool.
 */
#pragma once

#include "platform/motion/system_motion.h"

#include <QObject>

/// Asks the desktop's portal.
class PortalMotion : public QObject, public SystemMotion {
    Q_OBJECT

public:
    explicit PortalMotion(Told told);

private slots:
    void settingChanged(const QString& group, const QString& key, const class QDBusVariant& value);

private:
    void ask(const QString& group, const QString& key);
    void take(const QString& key, const QVariant& value);

    Told told_;
};
