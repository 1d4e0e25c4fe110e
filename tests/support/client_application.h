#pragma once

#include <QGuiApplication>
#include <QQuickWindow>

#include <clocale>

/// The application of a program that shows whole clients and their films, set up as the client's own.
class ClientApplication : public QGuiApplication {
public:
    ClientApplication(int& argc, char** argv)
        : QGuiApplication(drawnWithOpenGL(argc), argv) {
        // The toolkit has just set another one, with which the player library reads no number.
        std::setlocale(LC_NUMERIC, "C");
    }

private:
    static int& drawnWithOpenGL(int& argc) {
        QQuickWindow::setGraphicsApi(QSGRendererInterface::OpenGL);
        return argc;
    }
};
