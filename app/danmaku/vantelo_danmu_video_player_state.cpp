#include "app/danmaku/vantelo_danmu_video_player_state.h"

#include "app/core/navigator.h"
#include "app/settings/player_settings_provider.h"
#include "platform/text/log.h"

namespace {
const QString failed = QStringLiteral("弹幕加载失败");
}

VanteloDanmuVideoPlayerState::~VanteloDanmuVideoPlayerState() = default;

void VanteloDanmuVideoPlayerState::opened() {
    loader_ = std::make_unique<DanmakuLoader>(context());
    server_ = app<PlayerSettingsProvider>().danmakuServer();
    connect(&app<PlayerSettingsProvider>(), &PlayerSettingsProvider::changed, this,
            &VanteloDanmuVideoPlayerState::onSettingsChanged);
}

void VanteloDanmuVideoPlayerState::onSettingsChanged() {
    const DanmakuServerConfig& server = app<PlayerSettingsProvider>().danmakuServer();
    if (server != server_) {
        server_ = server;
        forget();
    }
    emit changed();
    load();
}

void VanteloDanmuVideoPlayerState::forget() {
    loader_->dispose();
    newest_.cancel();
    if (layer_)
        layer_->setComments({});
    setStatus(false, {});
}

bool VanteloDanmuVideoPlayerState::isEnabled() const { return app<PlayerSettingsProvider>().danmuEnabled(); }

void VanteloDanmuVideoPlayerState::setNames(const QStringList& names) {
    names_ = names;
    const QString name = danmakuName(names.value(0), names.value(1));
    if (name == videoName_)
        return;
    videoName_ = name;
    emit namesChanged();
    if (!loader_)
        return;
    forget();
    load();
}

void VanteloDanmuVideoPlayerState::start() {
    isStarted_ = true;
    load();
}

void VanteloDanmuVideoPlayerState::toggle() {
    // Whoever turns them on again after a failure wants another try.
    if (!isEnabled() && statusText_ == failed)
        setStatus(false, {});
    app<PlayerSettingsProvider>().setDanmuEnabled(!isEnabled());
}

void VanteloDanmuVideoPlayerState::openSettings() {
    app<Navigator>().show("DanmakuSettingsSheet", {{"video", QVariant::fromValue(this)}});
}

Task<> VanteloDanmuVideoPlayerState::load() {
    // Once for each video: what is there, or under way, is not asked for again.
    if (!isStarted_ || !isEnabled() || videoName_.isEmpty() || isLoading_ || !statusText_.isEmpty())
        co_return;
    setStatus(true, {});
    const Task<std::vector<DanmakuComment>> loading = newest_(loader_->load(videoName_));
    try {
        show(co_await loading);
    } catch (const NoDanmakuMatch& failure) {
        setStatus(false, failure.message());
    } catch (const Failure& failure) {
        logLine(QStringLiteral("弹幕加载失败: ") + failure.message());
        setStatus(false, failed);
    }
}

Task<> VanteloDanmuVideoPlayerState::choose(DanmakuEpisode episode) {
    const Task<std::vector<DanmakuComment>> loading = newest_(loader_->loadEpisode(videoName_, episode));
    setStatus(true, {});
    try {
        show(co_await loading);
    } catch (const Failure&) {
        setStatus(false, failed);
        throw;
    }
}

void VanteloDanmuVideoPlayerState::show(std::vector<DanmakuComment> comments) {
    setStatus(false, comments.empty() ? QStringLiteral("暂无弹幕")
                                      : QStringLiteral("%1 条弹幕已加载").arg(comments.size()));
    if (layer_)
        layer_->setComments(std::move(comments));
}

void VanteloDanmuVideoPlayerState::setStatus(bool isLoading, const QString& text) {
    isLoading_ = isLoading;
    statusText_ = text;
    emit changed();
}
