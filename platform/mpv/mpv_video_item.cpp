/*
 * Puts a player's picture into a Qt Quick scene and decides how a new one gets painted. The UI
 * thread keeps player, fit and passengers; updatePaintNode() hands what the renderer needs to it
 * while the UI thread waits. The renderer answers through queued signals of the shared news_: a
 * wanted frame leads either to an ordinary update or to a render job for the film alone, and word
 * of a drawable player sets its surface state.
 */
#include "platform/mpv/mpv_video_item.h"

#include "platform/mpv/mpv_handle.h"
#include "platform/mpv/mpv_renderer.h"

#include <QQuickWindow>
#include <QRunnable>

// The renderer may drop the last reference on its own thread, so news_ is left to the event loop
// of the thread it belongs to.
MpvVideoItem::MpvVideoItem(QQuickItem* parent)
    : QQuickItem(parent)
    , news_(new MpvFrameNews, [](MpvFrameNews* news) { news->deleteLater(); }) {
    setFlag(ItemHasContents);
    connect(this, &QQuickItem::windowChanged, this, [this](QQuickWindow* window) {
        if (!window)
            return;
        // What paintPartialFrame() needs.
        window->contentItem()->setClip(true);
        expectSurface();
    });
    connect(news_.get(), &MpvFrameNews::frameWanted, this, &MpvVideoItem::showPicture);
    connect(news_.get(), &MpvFrameNews::coveringChanged, this, [this](bool isCovering) {
        isCovering_ = isCovering;
        emit isCoveringChanged();
    });
    // The message was queued and may speak of a player that has been replaced since; that one is
    // passed over.
    connect(news_.get(), &MpvFrameNews::drawable, this, [this](const void* player, bool drawable) {
        if (player == sharedPlayer().get())
            player_->setSurface(drawable ? MpvHandle::Surface::ready : MpvHandle::Surface::none);
    });
}

MpvVideoItem::~MpvVideoItem() {
    if (player_)
        player_->setSurface(MpvHandle::Surface::none);
}

MpvHandle* MpvVideoItem::player() const { return player_; }

std::shared_ptr<mpv_handle> MpvVideoItem::sharedPlayer() const {
    return player_ ? player_->shared() : nullptr;
}

void MpvVideoItem::setPlayer(MpvHandle* player) {
    if (player == player_)
        return;
    if (player_)
        player_->setSurface(MpvHandle::Surface::none);
    disconnect(playerGone_);
    disconnect(pictureMoved_);
    player_ = player;
    if (window())
        expectSurface();
    if (player) {
        pictureMoved_ = connect(player, &MpvHandle::picturePlaceChanged, this, &QQuickItem::update);
        // The QPointer is already null when destroyed arrives, so this update makes the renderer
        // let go of the old handle.
        playerGone_ = connect(player, &QObject::destroyed, this, [this] {
            update();
            emit playerChanged();
        });
    }
    applyFit();
    update();
    emit playerChanged();
}

void MpvVideoItem::expectSurface() {
    // A film that starts without one has to start again for it. A window that comes late is soon there.
    if (player_ && player_->surface() == MpvHandle::Surface::none)
        player_->setSurface(MpvHandle::Surface::expected);
}

void MpvVideoItem::setFit(Fit fit) {
    if (fit == fit_)
        return;
    fit_ = fit;
    applyFit();
    emit fitChanged();
}

void MpvVideoItem::applyFit() {
    if (!player_)
        return;
    // Contain gives true and 0, Cover true and 1, Stretch false and 0.
    player_->setProperty("keepaspect", fit_ != Stretch);
    player_->setProperty("panscan", fit_ == Cover ? 1.0 : 0.0);
}

void MpvVideoItem::takeAlong(const QQuickItem* item, const QRectF& area) {
    // An unknown item starts with an empty rectangle, so QRectF() for it repaints nothing, and its
    // entry is erased again below.
    QRectF& known = passengers_[item];
    if (std::exchange(known, area) != area)
        update();
    if (area.isEmpty())
        passengers_.erase(item);
}

bool MpvVideoItem::isCarrying() const { return isVisible() && news_->isCarrying(); }

void MpvVideoItem::showPicture() {
    if (!isVisible() || !window())
        return;
    if (!news_->isAlone)
        return update();
    // Where drawing takes longer than a picture lasts, they would pile up and the window would wait for all.
    if (!waitingPicture_.expired())
        return;
    // Once built, the job holds the only strong reference, so waitingPicture_ expires when the job
    // starts or is deleted without running.
    auto waiting = std::make_shared<char>();
    waitingPicture_ = waiting;
    auto* const showing = QRunnable::create([news = news_, waiting = std::move(waiting)]() mutable {
        // The next one may come while this one is drawn.
        waiting.reset();
        // Read on the drawing thread, where the renderer sets and clears it; null once the node is
        // gone.
        if (news->renderer)
            news->renderer->showAlone();
    });
    window()->scheduleRenderJob(showing, QQuickWindow::NoStage);
}

void MpvVideoItem::geometryChange(const QRectF& now, const QRectF& before) {
    QQuickItem::geometryChange(now, before);
    update();
}

QSGNode* MpvVideoItem::updatePaintNode(QSGNode* node, UpdatePaintNodeData*) {
    if (window()->rendererInterface()->graphicsApi() != QSGRendererInterface::OpenGL) {
        delete node;
        return nullptr;
    }
    auto* renderer = static_cast<MpvRenderer*>(node);
    if (!renderer)
        renderer = new MpvRenderer(news_, window());
    QRectF passengers;
    for (const auto& [item, area] : passengers_)
        passengers |= area;
    renderer->synchronize(sharedPlayer(), player_ && player_->surface() == MpvHandle::Surface::ready, size(),
                          player_ ? player_->picturePlace() : PicturePlace(), passengers);
    // The node is mostly the same object as before, so the scene graph must be told that its
    // content changed.
    renderer->markDirty(QSGNode::DirtyMaterial);
    return renderer;
}
