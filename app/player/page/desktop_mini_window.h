#pragma once

#include "app/ui/window/desktop_window.h"

/// The shape of a small window for a video: its own, or 16 : 9 when it is unknown or out of the ordinary.
QSize miniWindowAspect(QSize video);

/// The one window of the client as a small picture that stays above all others, and its way back. App-wide.
class DesktopMiniWindow : public QObject {
    Q_OBJECT

public:
    static DesktopMiniWindow& of(AppContext& context) {
        auto* existing = context.find<DesktopMiniWindow>();
        return existing ? *existing : context.add<DesktopMiniWindow>(context.get<DesktopWindow>());
    }

    explicit DesktopMiniWindow(DesktopWindow& desktop);

    bool isActive() const { return isActive_; }
    /// That of its video, as small numbers.
    QSize shape() const { return shape_; }
    /// The video's size in pixels; none while it is unknown. When the system refuses, the window stays what
    /// it was.
    Task<> enter(QSize video);
    /// The next video may have another shape.
    void follow(QSize video);
    void exit();

signals:
    void changed();

private:
    Task<> leaveMaximized();
    Task<> restore();

    DesktopWindow& desktop_;
    QSize shape_;
    QRect before_;
    bool wasMaximized_ = false;
    /// Back to its size, but not maximised yet.
    bool isRestoring_ = false;
    bool isEntering_ = false;
    bool isActive_ = false;
};
