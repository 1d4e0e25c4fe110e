#pragma once

#include <QQuickFramebufferObject>

#include <memory>

struct mpv_handle;
struct mpv_render_context;

/// Tells a video item what its renderer hears. It lives on the UI thread; the renderer may outlive
/// the item.
class MpvFrameNews : public QObject {
    Q_OBJECT

signals:
    void frameWanted();
    /// This player can be drawn from now on, or no longer.
    void drawable(const void* player, bool drawable);
};

/// Draws one player's picture with OpenGL. Lives on the thread that renders the window.
class MpvRenderer : public QQuickFramebufferObject::Renderer {
public:
    explicit MpvRenderer(std::shared_ptr<MpvFrameNews> news)
        : news_(std::move(news)) {}
    ~MpvRenderer() override;

private:
    void synchronize(QQuickFramebufferObject* item) override;
    void render() override;

    void show(std::shared_ptr<mpv_handle> mpv);
    void release();
    void tell(bool drawable);
    void swapped();

    std::shared_ptr<MpvFrameNews> news_;
    std::shared_ptr<mpv_handle> wanted_;
    // The player ends after its last drawer, so it is held for as long as the context exists.
    std::shared_ptr<mpv_handle> mpv_;
    mpv_render_context* context_ = nullptr;
    QMetaObject::Connection swap_;
    QQuickWindow* window_ = nullptr;
    bool drawn_ = false;
};
