#include "app/player/video_page/watched_video.h"

#include "app/core/notices.h"
#include "app/library/favorites_store.h"
#include "app/library/playback_progress_store.h"
#include "app/library/watch_history_store.h"
#include "platform/text/log.h"

namespace {
constexpr milliseconds betweenSaves = 10s;
}

WatchedVideo::~WatchedVideo() { savePlace(); }

void WatchedVideo::open(Json record, const QString& placeKey) {
    if (placeKey.isEmpty() && textAt(record, "videoUrl").trimmed().isEmpty()) {
        logLine(QStringLiteral("视频没有地址，不保留记录: ") + textAt(record, "title"));
        start_ = 0ms;
    } else {
        record_ = std::move(record);
        follow(textAt(record_, "title"), placeKey.isEmpty() ? textAt(record_, "videoUrl") : placeKey);
        page_.context().get<WatchHistoryStore>().addEntry(record_);
    }
    emit changed();
}

void WatchedVideo::openUnlisted(const QString& title, const QString& placeKey) {
    follow(title, placeKey);
    emit changed();
}

void WatchedVideo::follow(const QString& title, const QString& placeKey) {
    title_ = title;
    placeKey_ = placeKey;
    if (places_)
        return;
    const AppContext& context = page_.context();
    places_ = &context.get<PlaybackProgressStore>();
    nextSave_ = std::make_unique<Timer>(context.get<Clock>(), [this] { savePlace(); });
    connect(&context.get<FavoritesStore>(), &FavoritesStore::changed, this, &WatchedVideo::changed);
    start_ = savedPosition();
}

Json WatchedVideo::savedPlace(const QStringList& addresses) const {
    return places_ ? places_->loadSavedPlaybackProgress(placeKey_, addresses) : Json();
}

milliseconds WatchedVideo::savedPosition(const QStringList& addresses) const {
    return std::chrono::seconds(std::max<qint64>(0, intAt(savedPlace(addresses), "position")));
}

bool WatchedVideo::isFavorite() const {
    return !record_.is_null() &&
           page_.context().get<FavoritesStore>().isFavorite(textAt(record_, "videoUrl"));
}

Task<bool> WatchedVideo::toggleFavorite() {
    if (record_.is_null())
        co_return false;
    const AppContext& context = page_.context();
    const bool isFavorite = context.get<FavoritesStore>().toggleFavorite(record_);
    co_await context.get<Preferences>().saved();
    co_return isFavorite;
}

Task<> WatchedVideo::toggleWithToast() {
    if (record_.is_null())
        co_return;
    const AppContext& context = page_.context();
    auto& notices = context.get<Notices>();
    const auto say = [&context](const TextPair& text) { return context.get<LocaleNotifier>().text(text); };
    try {
        const bool isFavorite = co_await toggleFavorite();
        notices.showSuccessToast(say(isFavorite ? TextPair{"已添加到收藏", "Added to favorites"}
                                                : TextPair{"已取消收藏", "Removed from favorites"}));
    } catch (const Failure& failure) {
        notices.showErrorToast(say({"操作失败: ", "Operation failed: "}) + failure.message());
    }
}

void WatchedVideo::notePosition(double position, double duration) {
    const milliseconds now{qint64(position)};
    const bool isOver = duration > 0 && position > duration - 1000;
    // A player stands at 0 before it goes to where it is to begin.
    if (!place_ && now < 1s)
        return;
    place_ = isOver ? 0ms : now;
    if (nextSave_ && !nextSave_->isActive())
        nextSave_->once(betweenSaves);
}

void WatchedVideo::noteEpisode(const QString& name, const QString& address, milliseconds start) {
    episode_ = name;
    address_ = address;
    if (!place_)
        return;
    // The position that was reported last belongs to the episode before.
    place_ = start;
    savePlace();
}

void WatchedVideo::savePlace() {
    if (!place_ || !places_)
        return;
    const auto episode = episode_.isEmpty() ? std::nullopt : std::optional(episode_);
    places_->saveProgress(placeKey_, *place_, title_, episode, address_);
}
