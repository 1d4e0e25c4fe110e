#include "app/startup/activation.h"

#include <QGuiApplication>
#include <QWindow>

#if QT_CONFIG(xcb)
#include <QtGui/private/qtx11extras_p.h>
#endif

namespace {

constexpr auto variable = "XDG_ACTIVATION_TOKEN";
const QString argumentName = QStringLiteral("--activation-token=");

QByteArray& ownActivation() {
    static QByteArray activation;
    return activation;
}

} // namespace

void keepActivation() {
    // Older systems know the second name only.
    ownActivation() = qgetenv(qEnvironmentVariableIsEmpty(variable) ? "DESKTOP_STARTUP_ID" : variable);
    // Programs that the client opens have no part in it. The variable itself stays: one that is new later
    // would move all others, while threads may be reading them.
    qputenv(variable, "");
}

QString activationArgument() { return argumentName + ownActivation(); }

void endWithoutWindow() {
#if QT_CONFIG(xcb)
    if (!QX11Info::isPlatformX11() || QX11Info::nextStartupId().isEmpty())
        return;
    // The toolkit tells the desktop as soon as any window opens, so this is one that nobody sees.
    QWindow unseen;
    unseen.setFlags(Qt::BypassWindowManagerHint);
    unseen.setGeometry(-1, -1, 1, 1);
    unseen.show();
#endif
}

void bringToFront(QWindow& window, const QStringList& arguments) {
    window.setWindowStates(window.windowStates() & ~Qt::WindowMinimized);
    window.raise();
#if QT_CONFIG(xcb)
    // Else the system takes it for a wish from when the person last used this window.
    if (QX11Info::isPlatformX11())
        QX11Info::setAppTime(QX11Info::getTimestamp());
#endif
    if (QGuiApplication::platformName() == QStringLiteral("wayland"))
        for (const QString& argument : arguments.filter(argumentName))
            qputenv(variable, argument.mid(argumentName.size()).toUtf8());
    window.requestActivate();
}
