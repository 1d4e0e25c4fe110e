#include "app/startup/graphics_driver.h"

#include <QFile>
#include <QOpenGLContext>

namespace {

/// The toolkit asks the driver whether several threads may draw, and waits for it before it makes a window.
/// Only these have ever been refused.
bool mayRefuseThreads() {
    return QFile::exists(QStringLiteral("/sys/module/nouveau")) ||
           QFile::exists(QStringLiteral("/sys/module/vboxvideo"));
}

} // namespace

void prepareGraphicsDriver() {
    if (!mayRefuseThreads())
        qputenv("QT_OPENGL_NO_SANITY_CHECK", "1");
}

std::jthread loadGraphicsDriver(std::future<void> isFree) {
    return std::jthread([isFree = std::move(isFree)] {
        QOpenGLContext::supportsThreadedOpenGL();
        isFree.wait();
        QOpenGLContext().create();
    });
}
