#include <QGuiApplication>
#include <QQuickWindow>

#include <cstdio>

/// The plainest program with the same toolkit: what the client's start and memory are compared with.
int main(int argc, char** argv) {
    QQuickWindow::setGraphicsApi(QSGRendererInterface::OpenGL);
    QGuiApplication application(argc, argv);
    QQuickWindow window;
    window.resize(1280, 820);
    QObject::connect(
        &window, &QQuickWindow::frameSwapped, &application, [] { std::fputs("first frame\n", stderr); },
        Qt::ConnectionType(Qt::DirectConnection | Qt::SingleShotConnection));
    window.show();
    return application.exec();
}
