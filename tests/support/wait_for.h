#pragma once

#include "platform/async/task.h"

#include <QEventLoop>
#include <QTimer>

/// Runs the event loop until the task is done and gives its result or throws its error. A test that
/// hangs fails after a while instead.
template <class T> T waitFor(Task<T> task, int mostMilliseconds = 20000) {
    struct Watch {
        static Task<> quitWhenDone(Task<T> task, QEventLoop* loop) {
            try {
                co_await task;
            } catch (...) {
                // waitFor itself hands the error on.
            }
            loop->quit();
        }
    };
    if (!task.isDone()) {
        QEventLoop loop;
        QTimer::singleShot(mostMilliseconds, &loop, &QEventLoop::quit);
        Watch::quitWhenDone(task, &loop);
        if (!task.isDone())
            loop.exec();
        if (!task.isDone())
            throw Failure(QStringLiteral("the task did not end in time"));
    }
    return task.takeResult();
}

/// Runs the event loop until the condition holds; false when it never does.
template <class Condition> bool waitUntil(Condition condition, int mostMilliseconds = 20000) {
    QEventLoop loop;
    QTimer poll;
    QTimer limit;
    QObject::connect(&poll, &QTimer::timeout, &loop, [&] {
        if (condition())
            loop.quit();
    });
    limit.setSingleShot(true);
    QObject::connect(&limit, &QTimer::timeout, &loop, &QEventLoop::quit);
    poll.start(2);
    limit.start(mostMilliseconds);
    if (!condition())
        loop.exec();
    return condition();
}

/// Runs the event loop for a while: to see that something does not happen, or to measure what does.
inline void runFor(int milliseconds) {
    QEventLoop loop;
    QTimer::singleShot(milliseconds, Qt::PreciseTimer, &loop, &QEventLoop::quit);
    loop.exec();
}
