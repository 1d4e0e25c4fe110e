/*
 * Gathers all the player needs for one item, then keeps the server informed of the position.
 * startPlayback wraps prepare with the loading and error state, and retry runs it again. The view
 * passes in the player through follow and positions through remember; the timer and the destructor
 * report the last one remembered.
 */
#include "app/sources/media_server/pages/emby_player_page.h"

#include "platform/text/log.h"

EmbyPlayerPage::~EmbyPlayerPage() {
    // Who leaves before anything played changes nothing on the server.
    if (lastPosition_)
        report(EmbyPlayback::Event::stop, *lastPosition_);
}

void EmbyPlayerPage::report(EmbyPlayback::Event event, milliseconds position) {
    // Does nothing before startPlayback has set service_ or after the service is gone. With no
    // player attached the state counts as paused.
    if (service_)
        service_->report({.event = event,
                          .itemId = itemId_,
                          .mediaSourceId = mediaSourceId_,
                          .position = position,
                          .isPaused = !player_ || !player_->isPlaying()});
}

Task<> EmbyPlayerPage::startPlayback() {
    service_ = &app<EmbyService>();
    isLoading_ = true;
    errorText_.clear();
    emit changed();
    try {
        co_await prepare();
    } catch (const Failure& failure) {
        logLine(QStringLiteral("加载播放URL失败: ") + failure.message());
        errorText_ = failure.message();
    }
    isLoading_ = false;
    emit changed();
}

Task<> EmbyPlayerPage::prepare() {
    Json info = variantToJson(playbackInfo_);
    // The opener's record is used if it holds a media source; otherwise the server is asked.
    if (mediaSourceOf(info).is_null()) {
        const Task<Json> asking =
            provider().ask([id = itemId_](EmbyApi& api) { return api.getPlaybackInfo(id); });
        info = co_await asking;
    }
    const Json source = mediaSourceOf(info);
    if (source.is_null())
        throw Failure(QStringLiteral("无可用的媒体源"));
    // Must be set before the first report below, which sends it along.
    mediaSourceId_ = textAt(source, "Id");
    if (mediaSourceId_.isEmpty())
        throw Failure(QStringLiteral("无效的媒体源ID"));
    Json item = variantToJson(item_);
    if (item.empty()) {
        const Task<Json> asking = provider().ask([id = itemId_](EmbyApi& api) { return api.getItem(id); });
        item = co_await asking;
    }
    // A resume position is optional: if it cannot be loaded, the ticks stay 0 and preparation goes
    // on.
    qint64 resumeTicks = 0;
    try {
        const Task<Json> asking =
            provider().ask([id = itemId_](EmbyApi& api) { return api.getResumePosition(id); });
        const Json ticks = co_await asking;
        resumeTicks = ticks.get<qint64>();
    } catch (const Failure& failure) {
        logLine(QStringLiteral("Emby全屏播放器: 加载播放位置失败，从头开始播放: ") + failure.message());
    }
    const Json sounds = streamsOf(source, "Audio");
    // Turns the server's stream number into a position among the sound tracks. With streams
    // numbered 1 and 2, a wanted 2 gives track 1. If nothing matches, audioTrack_ keeps its value.
    const qint64 wanted = audioIndex_ < 0 ? defaultStream(source, "Audio") : audioIndex_;
    for (size_t track = 0; track < sounds.size(); ++track)
        if (intAt(sounds[track], "Index") == wanted)
            audioTrack_ = int(track);
    const Json address = co_await provider().getStreamUrl(itemId_, source);
    // Filled only after every step that can fail the preparation, so a first attempt that fails
    // leaves it empty.
    video_ = {{"videoUrl", address.get<QString>()},
              {"title", textAt(item, "Name")},
              {"startPosition", double(startPosition(resumeTicks, item).count())},
              {"subtitles", subtitles(source)}};
    report(EmbyPlayback::Event::start, milliseconds(resumeTicks / ticksPerMillisecond));
    // The page owns the timer, so the captured this stays valid. A retry replaces the old timer
    // instead of adding a second one. Ticks before the first remembered position send nothing.
    reports_ = std::make_unique<Timer>(app<Clock>(), [this] {
        if (lastPosition_)
            report(EmbyPlayback::Event::progress, *lastPosition_);
    });
    reports_->every(10s);
}

QVariantList EmbyPlayerPage::subtitles(const Json& source) const {
    QVariantList list;
    // Only the key changes here: "name" becomes "title".
    for (const Json& subtitle : subtitlesOf(provider().addresses(), itemId_, source, subtitleIndex_))
        list.append(QVariantMap{{"url", textAt(subtitle, "url")},
                                {"title", textAt(subtitle, "name")},
                                {"language", textAt(subtitle, "language")}});
    return list;
}
