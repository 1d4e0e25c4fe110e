#include "platform/mpv/mpv_video_item.h"

#include "platform/mpv/mpv_handle.h"
#include "platform/mpv/mpv_renderer.h"

MpvVideoItem::MpvVideoItem(QQuickItem* parent)
    : QQuickFramebufferObject(parent)
    , news_(new MpvRendererNews, [](MpvRendererNews* news) { news->deleteLater(); }) {
    connect(news_.get(), &MpvRendererNews::frameWanted, this, &QQuickItem::update);
    connect(news_.get(), &MpvRendererNews::drawable, this, [this](const void* player, bool drawable) {
        if (player == sharedPlayer().get())
            setDrawn(drawable);
    });
}

MpvVideoItem::~MpvVideoItem() { setDrawn(false); }

MpvHandle* MpvVideoItem::player() const { return player_; }

std::shared_ptr<mpv_handle> MpvVideoItem::sharedPlayer() const {
    return player_ ? player_->shared() : nullptr;
}

void MpvVideoItem::setPlayer(MpvHandle* player) {
    if (player == player_)
        return;
    setDrawn(false);
    disconnect(playerGone_);
    player_ = player;
    if (player)
        playerGone_ = connect(player, &QObject::destroyed, this, [this] {
            update();
            emit playerChanged();
        });
    applyFit();
    update();
    emit playerChanged();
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
    player_->setProperty("keepaspect", fit_ != Stretch);
    player_->setProperty("panscan", fit_ == Cover ? 1.0 : 0.0);
}

void MpvVideoItem::setDrawn(bool drawn) {
    if (!player_)
        return;
    // Without a surface the picture would end the whole video track; so it goes nowhere until there is one.
    player_->setProperty("vo", drawn ? "libmpv" : "null");
    if (drawn)
        player_->setProperty("vid", "auto");
}

QQuickFramebufferObject::Renderer* MpvVideoItem::createRenderer() const { return new MpvRenderer(news_); }
