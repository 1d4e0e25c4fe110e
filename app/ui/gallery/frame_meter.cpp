/*
 * Collects the times between swapped frames of its window while it runs, and sums them up as text.
 * Stopping keeps them for report(); the next start clears them.
 */
#include "app/ui/gallery/frame_meter.h"

#include <QQuickWindow>

#include <algorithm>

void FrameMeter::setRunning(bool running) {
    if (running == isRunning_)
        return;
    isRunning_ = running;
    if (running) {
        milliseconds_.clear();
        sinceLast_.invalidate();
        // The signal can come from the render thread; with `this` as context the lambda runs in
        // this object's thread, so the list needs no lock.
        connect(window(), &QQuickWindow::frameSwapped, this, [this] {
            // The first one only starts the clock: it would count the opening of the window.
            if (sinceLast_.isValid())
                milliseconds_.push_back(double(sinceLast_.nsecsElapsed()) / 1e6);
            sinceLast_.start();
        });
    } else {
        disconnect(window(), &QQuickWindow::frameSwapped, this, nullptr);
    }
    emit isRunningChanged();
}

QString FrameMeter::report() const {
    if (milliseconds_.empty())
        return QStringLiteral("no frames");
    auto sorted = milliseconds_;
    std::sort(sorted.begin(), sorted.end());
    // The place is rounded down: of 10 frames the 95th percentile is sorted[8], as 9 * 0.95 is
    // 8.55.
    const auto at = [&](double part) { return sorted[size_t(double(sorted.size() - 1) * part)]; };
    return QStringLiteral("%1 frames: median %2 ms, 95th percentile %3 ms, worst %4 ms")
        .arg(sorted.size())
        .arg(at(0.5), 0, 'f', 1)
        .arg(at(0.95), 0, 'f', 1)
        .arg(at(1), 0, 'f', 1);
}
