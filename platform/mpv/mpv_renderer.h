#pragma once

#include "platform/mpv/drawn_picture.h"
#include "platform/mpv/mpv_handle.h"

#include <QMatrix4x4>
#include <QObject>
#include <QPointer>
#include <QQuickWindow>
#include <QSGRenderNode>

#include <atomic>
#include <chrono>
#include <memory>

struct mpv_render_context;
class MpvRenderer;

/// Tells a video item what its renderer hears. It lives on the UI thread; the renderer may outlive
/// the item.
class MpvFrameNews : public QObject {
    Q_OBJECT

public:
    /// The player has another picture, or wants the same one drawn otherwise.
    std::atomic_bool isPictureNew = true;
    /// Nothing but the film moves in the window, which can be painted in parts.
    std::atomic_bool isAlone = false;
    /// Belongs to the thread that draws.
    MpvRenderer* renderer = nullptr;

    /// New pictures come often, in a window that can be painted in parts.
    bool isCarrying() const;
    void notePicture();

signals:
    void frameWanted();
    /// This player can be drawn from now on, or no longer.
    void drawable(const void* player, bool drawable);
    void coveringChanged(bool isCovering);

private:
    /// The time of the last picture; 0 before the first.
    std::atomic<std::chrono::steady_clock::duration> pictureAt_{};
};

/// Draws one player's picture with OpenGL, straight into what the window is drawn into: a texture in between
/// costs a film half as much processor time again. Lives on the thread that renders the window.
class MpvRenderer : public QSGRenderNode {
public:
    MpvRenderer(std::shared_ptr<MpvFrameNews> news, QQuickWindow* window);
    ~MpvRenderer() override;

    /// While the UI thread waits.
    void synchronize(std::shared_ptr<mpv_handle> player, bool isKnownDrawable, QSizeF size,
                     const PicturePlace& picture, const QRectF& passengers);
    /// Paints a new picture without the rest of the window.
    void showAlone();

private:
    StateFlags changedStates() const override;
    RenderingFlags flags() const override { return BoundedRectRendering; }
    QRectF rect() const override { return {{0, 0}, size_}; }
    void prepare() override;
    void render(const RenderState* state) override;
    void releaseResources() override { release(); }

    void show(std::shared_ptr<mpv_handle> mpv);
    void draw(const RenderState& state);
    void release();
    void tell(bool drawable);
    void setCovering(bool isCovering);
    void swapped();
    bool paintAlone();
    /// The player is asked for it elsewhere, and may not have answered yet.
    bool isPicturePlaceKnown() const { return picture_.whole == std::get<QRect>(lastTarget_).size(); }

    std::shared_ptr<MpvFrameNews> news_;
    QPointer<QQuickWindow> window_;
    std::shared_ptr<mpv_handle> wanted_;
    // The player ends after its last drawer, so it is held for as long as the context exists.
    std::shared_ptr<mpv_handle> mpv_;
    mpv_render_context* context_ = nullptr;
    QMetaObject::Connection swap_;
    QSizeF size_;
    PicturePlace picture_;
    QRectF passengers_;
    QMatrix4x4 place_;
    /// The part of the window where the picture can be seen.
    QRectF visible_;
    bool drawn_ = false;
    /// While something moves over the film, the window is drawn more often than the film has pictures.
    DrawnPicture lastPicture_;
    /// The framebuffer, the part of it, and whether that stands on its head.
    std::tuple<int, QRect, int> lastTarget_;
    bool isDrawnAgain_ = false;
    bool hasPartialFrames_ = false;
    bool isPaintingAlone_ = false;
    /// The picture covers all that is painted.
    bool isGroundHidden_ = false;
    /// Something else was painted since the last picture, and between that and the one before.
    bool isMoving_ = false;
    bool wasMovingBefore_ = false;
    bool isCovering_ = false;
};
