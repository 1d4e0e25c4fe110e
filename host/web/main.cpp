#include "host/web/web_pages.h"

#include <QGuiApplication>
#include <QLocalSocket>
#include <QQuickWindow>
#include <QtWebEngineQuick/qtwebenginequickglobal.h>

#include <cstdio>
#include <unistd.h>

/// The web engine for the client that started it, which listens on the local socket named as the argument.
/// It shows no window: pictures of its pages go to the client, and it ends with the line to it.
int main(int argc, char** argv) {
    if (argc != 2) {
        std::fputs("kivora-web is started by the client when it needs a web page.\n", stderr);
        return 2;
    }
    if (geteuid() == 0 && !qEnvironmentVariableIsSet("QTWEBENGINE_DISABLE_SANDBOX")) {
        std::fputs("以 root 身份运行时不能打开网页，除非设置 QTWEBENGINE_DISABLE_SANDBOX=1\n", stderr);
        return 1;
    }
    qputenv("QT_QPA_PLATFORM", "offscreen");
    // Sizes arrive in the client's own measure. What enlarges its window would enlarge the page once more.
    for (const char* scale :
         {"QT_SCALE_FACTOR", "QT_SCREEN_SCALE_FACTORS", "QT_FONT_DPI", "QT_USE_PHYSICAL_DPI"})
        qunsetenv(scale);
    const QByteArray flags = qgetenv("QTWEBENGINE_CHROMIUM_FLAGS");
    qputenv("QTWEBENGINE_CHROMIUM_FLAGS",
            flags + " --disable-gpu --autoplay-policy=no-user-gesture-required");
    QQuickWindow::setGraphicsApi(QSGRendererInterface::Software);
    QtWebEngineQuick::initialize();
    QGuiApplication application(argc, argv);
    QGuiApplication::setQuitOnLastWindowClosed(false);

    QLocalSocket line;
    line.connectToServer(QString::fromLocal8Bit(argv[1]));
    if (!line.waitForConnected()) {
        std::fputs("The client that this page is for has gone.\n", stderr);
        return 1;
    }
    QObject::connect(&line, &QLocalSocket::disconnected, &application, &QCoreApplication::quit);
    try {
        WebPages pages(line);
        return QGuiApplication::exec();
    } catch (const std::exception& error) {
        std::fprintf(stderr, "%s\n", error.what());
        return 1;
    }
}
