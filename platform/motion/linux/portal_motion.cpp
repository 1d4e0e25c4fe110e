#include "platform/motion/linux/portal_motion.h"

#include "platform/linux/session_bus.h"

#include <QDBusConnection>
#include <QDBusMessage>
#include <QDBusPendingCallWatcher>
#include <QDBusPendingReply>
#include <QDBusVariant>

namespace {

const QString service = QStringLiteral("org.freedesktop.portal.Desktop");
const QString path = QStringLiteral("/org/freedesktop/portal/desktop");
const QString interface = QStringLiteral("org.freedesktop.portal.Settings");

/// Desktops tell it in one of two ways: the older says whether animations are on, the newer whether
/// motion is to be reduced.
const QString desktopGroup = QStringLiteral("org.gnome.desktop.interface");
const QString animationsKey = QStringLiteral("enable-animations");
const QString appearanceGroup = QStringLiteral("org.freedesktop.appearance");
const QString reducedMotionKey = QStringLiteral("reduced-motion");

} // namespace

std::unique_ptr<SystemMotion> SystemMotion::watch(Told told) {
    return hasSessionBus() ? std::make_unique<PortalMotion>(std::move(told)) : nullptr;
}

PortalMotion::PortalMotion(Told told)
    : told_(std::move(told)) {
    QDBusConnection bus = QDBusConnection::sessionBus();
    bus.connect(service, path, interface, QStringLiteral("SettingChanged"), this,
                SLOT(settingChanged(QString, QString, QDBusVariant)));
    ask(desktopGroup, animationsKey);
    ask(appearanceGroup, reducedMotionKey);
}

void PortalMotion::ask(const QString& group, const QString& key) {
    auto call = QDBusMessage::createMethodCall(service, path, interface, QStringLiteral("Read"));
    call << group << key;
    auto* watcher = new QDBusPendingCallWatcher(QDBusConnection::sessionBus().asyncCall(call), this);
    connect(watcher, &QDBusPendingCallWatcher::finished, this, [this, watcher, key] {
        watcher->deleteLater();
        const QDBusPendingReply<QDBusVariant> reply = *watcher;
        // A desktop without this setting answers with an error: then motion stays as it is.
        if (reply.isValid())
            take(key, reply.value().variant());
    });
}

void PortalMotion::settingChanged(const QString& group, const QString& key, const QDBusVariant& value) {
    if ((group == desktopGroup && key == animationsKey) ||
        (group == appearanceGroup && key == reducedMotionKey))
        take(key, value.variant());
}

void PortalMotion::take(const QString& key, const QVariant& value) {
    // The older method wraps the value once more.
    const QVariant plain = value.canConvert<QDBusVariant>() ? value.value<QDBusVariant>().variant() : value;
    told_(key == animationsKey ? !plain.toBool() : plain.toUInt() == 1);
}
