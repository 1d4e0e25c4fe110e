#pragma once

#include "app/core/app_context.h"
#include "platform/async/task.h"

#include <QElapsedTimer>
#include <QQmlApplicationEngine>

#include <future>
#include <thread>

class QQuickWindow;
class SingleInstance;

/// Puts the client together, in a fixed order, and shows its window. Lives until the event loop ends; what
/// it owns goes in the reverse order, after work that must still finish.
class Startup : public QObject {
    Q_OBJECT

public:
    explicit Startup(const QStringList& arguments);
    ~Startup() override;

    /// For who drives a whole client: its app-wide objects and its window. None when another program of the
    /// same profile has taken over.
    AppContext& context() { return context_; }
    QQuickWindow* window() const;

private:
    void createEngine();
    void addErrorHooks();
    void showWindow();
    void followArguments(const QStringList& arguments);
    void restart();

    QElapsedTimer sinceStart_;
    std::unique_ptr<SingleInstance> instance_;
    AppContext context_;
    std::unique_ptr<QQmlApplicationEngine> engine_;
    std::jthread graphicsDriver_;
    Completer<> firstPicture_;
    std::promise<void> windowIsOpen_;
    bool restartWanted_ = false;
};
