#pragma once

#include <QQuickWindow>
#include <QStringList>

/// Shows the first window. Lives until the event loop ends.
class Startup {
public:
    explicit Startup(const QStringList&) {
        window_.resize(1280, 720);
        window_.show();
    }

private:
    QQuickWindow window_;
};
