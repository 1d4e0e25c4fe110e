#pragma once

#include "tests/support/room_viewer.h"

#include <cstdio>
#include <ctime>

/// How long the UI thread works, which is alike on a busy machine and an idle one.

inline double worked() {
    timespec time{};
    clock_gettime(CLOCK_THREAD_CPUTIME_ID, &time);
    return double(time.tv_sec) * 1e3 + double(time.tv_nsec) / 1e6;
}

inline void print(const char* what, double milliseconds) {
    std::printf("%-44s %7.1f ms\n", what, milliseconds);
    std::fflush(stdout);
}

inline void nextFrame(const Viewer& viewer) {
    bool isShown = false;
    // The picture is drawn on another thread: with the listener goes what is still on its way from there.
    const QObject listener;
    QObject::connect(viewer.window(), &QQuickWindow::frameSwapped, &listener, [&isShown] { isShown = true; });
    viewer.window()->update();
    waitUntil([&isShown] { return isShown; });
}
