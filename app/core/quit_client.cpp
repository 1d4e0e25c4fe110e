#include "app/core/quit_client.h"

#include <QCoreApplication>
#include <QEvent>

void quitClient() {
    // An event posted before the loop begins would be lost.
    QMetaObject::invokeMethod(
        qApp,
        [] {
            QEvent quit(QEvent::Quit);
            QCoreApplication::sendEvent(qApp, &quit);
        },
        Qt::QueuedConnection);
}
