#include "app/core/quit_client.h"

#include <QCoreApplication>
#include <QEvent>

void quitClient() { QCoreApplication::postEvent(qApp, new QEvent(QEvent::Quit)); }
