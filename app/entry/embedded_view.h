#pragma once

#include <QPointer>
#include <QWindow>

#include <functional>

class QQuickWindow;

/// The native window that a host embeds into its own. The first window that the application shows moves
/// into it and fills it. Owned by the engine; UI thread.
class EmbeddedView : public QObject {
    Q_OBJECT

public:
    /// Takes the size in pixels.
    EmbeddedView(int width, int height);
    ~EmbeddedView() override;

    void* nativeHandle() const;
    void onNextFrame(std::function<void()> callback) { frameCallback_ = std::move(callback); }
    void redraw();

protected:
    bool eventFilter(QObject* object, QEvent* event) override;

private:
    void adopt(QQuickWindow* window);
    void fill();
    void frameDrawn();

    QWindow container_;
    QPointer<QQuickWindow> content_;
    std::function<void()> frameCallback_;
    bool redrawWanted_ = false;
};
