#pragma once

#include "platform/async/task.h"

#include <QEvent>
#include <QGuiApplication>

/// The application object. An error that leaves an event handler is recorded and does not end the program.
/// Where a host runs the event loop, it is the host that is asked to end it.
class Application : public QGuiApplication {
public:
    using QGuiApplication::QGuiApplication;

    bool notify(QObject* receiver, QEvent* event) override {
        bool isHandled = false;
        guardCallback([&] { isHandled = QGuiApplication::notify(receiver, event); });
        return isHandled;
    }
    void setQuitHandler(std::function<void()> quit) { quit_ = std::move(quit); }

protected:
    bool event(QEvent* event) override {
        if (event->type() != QEvent::Quit || !quit_)
            return QGuiApplication::event(event);
        quit_();
        return true;
    }

private:
    std::function<void()> quit_;
};
