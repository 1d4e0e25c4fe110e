#pragma once

#include <cstdint>
#include <memory>

/// The native window that a host has put around the client's view, driven from within: the client draws the
/// title bar and the edges itself. On the thread of that window, which outlives this.
class HostWindow {
public:
    virtual ~HostWindow() = default;
    HostWindow(const HostWindow&) = delete;
    HostWindow& operator=(const HostWindow&) = delete;

    /// Takes the view's native id and hides the window's own title bar. Null while no host has taken the view
    /// into a window, and on systems whose hosts have none.
    static std::unique_ptr<HostWindow> around(uintptr_t view);

    /// Both go on until the pointer is released. The edges are those of Qt::Edge: top 1, left 2, right 4,
    /// bottom 8.
    virtual void startMove() = 0;
    virtual void startResize(int edges) = 0;
    virtual void minimize() = 0;
    virtual void setMaximized(bool isMaximized) = 0;
    /// Leaving brings the window back to what it was before.
    virtual void setFullScreen(bool isFullScreen) = 0;
    virtual bool isMaximized() const = 0;
    virtual bool isFullScreen() const = 0;

    /// In pixels of the screen.
    struct Place {
        int x = 0;
        int y = 0;
        int width = 0;
        int height = 0;
    };
    virtual Place place() const = 0;
    /// Both give false when the system refuses.
    virtual bool setPlace(const Place& place) = 0;
    virtual bool setOnTop(bool isOnTop) = 0;

protected:
    HostWindow() = default;
};

/// Makes a view that was created as a window of its own one that a host can take into its window. Without it
/// no key reaches the view.
void becomeChildWindow(uintptr_t view);
