#pragma once

#include "app/core/app_context.h"
#include "platform/async/task.h"
#include "platform/clock/clock.h"
#include "platform/preferences/preferences.h"
#include "platform/window/host_window.h"

#include <QPointer>
#include <QQuickWindow>

/// The program's window: its state, and what its own title bar and the player do with it. AppWindow hands
/// its window over with manage().
class DesktopWindow : public QObject {
    Q_OBJECT
    QML_ELEMENT
    QML_SINGLETON
    APP_WIDE(DesktopWindow)
    Q_PROPERTY(bool isMaximized READ isMaximized NOTIFY stateChanged)
    /// The window covers the screen.
    Q_PROPERTY(bool isFullScreen READ isFullScreen NOTIFY stateChanged)
    /// A video fills the window, in whatever state the window is.
    Q_PROPERTY(bool isVideoFullScreen READ isVideoFullScreen NOTIFY stateChanged)
    /// The window is a small one above all others: pages show nothing but their video.
    Q_PROPERTY(bool isMini READ isMini NOTIFY stateChanged)
    /// The height at the upper edge that the title bar covers; pages keep what can be clicked out of it.
    Q_PROPERTY(int topInset READ topInset NOTIFY stateChanged)

public:
    static constexpr QSizeF minimumSize{400, 300};

    DesktopWindow(Clock& clock, Preferences& preferences)
        : clock_(clock)
        , preferences_(preferences)
        , sizeTimer_(clock,
                     [this] {
                         if (window_)
                             saveSize(*window_);
                     })
        , shapeTimer_(clock, [this] { keepMiniShape(); }) {}

    /// Gives the window its first size and place and follows it from then on.
    Q_INVOKABLE void manage(QQuickWindow* window);

    bool isMaximized() const { return isMaximized_; }
    bool isFullScreen() const { return isFullScreen_; }
    bool isVideoFullScreen() const { return isVideoFullScreen_; }
    bool isMini() const { return !miniShape_.isEmpty(); }
    int topInset() const { return window_ && !isFullScreen_ && !isVideoFullScreen_ ? 32 : 0; }

    void setWindowMaximized(bool isMaximized);
    Q_INVOKABLE void setFullscreenFlag(bool isVideoFullScreen);
    /// Leaving brings the window back to what it was before, maximised or not.
    Q_INVOKABLE void setFullScreen(bool isFullScreen);

    Q_INVOKABLE void close();
    Q_INVOKABLE void minimize();
    Q_INVOKABLE void toggleMaximized();
    /// Both go on until the pointer is released.
    Q_INVOKABLE void startMove();
    Q_INVOKABLE void startResize(int edges);
    /// The system's own menu for this window, at a place in the window.
    Q_INVOKABLE void showSystemMenu(QPointF place);

    /// Out of full screen, and no longer maximised. Done when the system has followed.
    Task<> becomeFree();
    /// Where the free window is. Only setPlace() understands it.
    QRect place();
    /// These give false when the system refuses.
    bool setPlace(const QRect& place);
    bool setOnTop(bool isOnTop);
    /// Sees to it that the system keeps the size that the window has got, also as the one to come back to
    /// from maximised. Done when it does.
    Task<> keepSize();
    /// A mini window keeps its shape, may be smaller than others, and the next start knows nothing of its
    /// size.
    bool becomeMini(QSize shape, int width);
    /// An ordinary window again, of whatever size.
    void endMini();

signals:
    void stateChanged();

private:
    /// The native window around this one, where a host has taken it in; else null.
    HostWindow* host();
    void readState();
    void keepMiniShape();
    QSize miniSize(int width) const;
    bool setInnerSize(QSize size);
    void saveSizeSoon();
    /// For the next start, unless the window is maximised, mini or in full screen.
    void saveSize(const QWindow& window);

    Clock& clock_;
    Preferences& preferences_;
    QPointer<QQuickWindow> window_;
    std::unique_ptr<HostWindow> host_;
    Timer sizeTimer_;
    Timer shapeTimer_;
    bool isMaximized_ = false;
    bool isFullScreen_ = false;
    bool isVideoFullScreen_ = false;
    QSize miniShape_;
};
