/*
 * Turns the map of one video into what the page shows and offers. setVideo stores the map, carries
 * over what was saved under an earlier play text, reads the episodes and the saved place, and then
 * announces the result. Later reads go back to video_ through text(), so nothing useful can be
 * asked before the map is set. startIndex_ and startPosition_ are settled during opening, while
 * currentIndex_ moves on with noteEpisode. The actions build their requests from these same fields
 * and pass them to the stores, dialogs and controllers.
 */
#include "app/library/pages/video_detail_page.h"

#include "app/core/notices.h"
#include "app/library/downloads/downloads_controller.h"
#include "app/library/favorites_store.h"
#include "app/library/playback_progress_store.h"
#include "app/library/watch_history_store.h"
#include "app/player/page/source_decisions.h"
#include "app/room/making/room_import.h"
#include "app/room/making/source_rooms.h"
#include "app/ui/overlays/operation_dialog.h"
#include "platform/text/amount_text.h"
#include "platform/text/log.h"
#include "platform/text/url_text.h"

void VideoDetailPage::setVideo(const QVariantMap& video) {
    video_ = video;
    logLine(QStringLiteral("========== 视频信息 ==========\n标题: %1\n封面: %2")
                .arg(title(), redactAddress(imageUrl())));
    // Comes before the saved place is read below, so that a place kept under an older play text
    // has already been moved.
    takeOverFromShorterList();
    watched_.open(record(), playText().trimmed().isEmpty() ? QString() : playText());
    app<PlaybackProgressStore>().purgeExpired();
    app<PlaybackProgressStore>().capEntries();
    facts_ = parseDescriptionFacts(text("description"));
    loadEpisodesAndProgress();
    // Emitted only once the facts, episodes and start values are filled, because views read those
    // properties again on this signal. changed follows for the properties that depend on
    // currentIndex_.
    emit opening();
    emit changed();
}

Json VideoDetailPage::record() const {
    if (const Json whole = variantToJson(video_.value("libraryRecord")); whole.is_object())
        return recordOfDownload(whole);
    // Without an object under libraryRecord the record is put together from plain fields. A field
    // missing from the map is stored as an empty string, whereas pageUrl is left out altogether
    // when empty.
    Json record = Json::object();
    for (const char* key : {"title", "videoUrl", "imageUrl", "description", "subtitle"})
        record[key] = text(key);
    if (const QString page = text("pageUrl"); !page.isEmpty())
        record["pageUrl"] = page;
    return record;
}

/// An episode that was downloaded stands for its whole series, which may have grown since.
Json VideoDetailPage::recordOfDownload(Json whole) const {
    QString address = textAt(whole, "videoUrl");
    // address is replaced as the loops run, so each candidate has to continue the one taken last
    // and not just the original. History is gone through before favourites. The history list is
    // held in a local because a pointer to it is used; the favourites are pointed to directly,
    // which works only while their load() returns a reference.
    const std::vector<LibraryItem> history = app<WatchHistoryStore>().load();
    for (const std::vector<LibraryItem>* known : {&history, &app<FavoritesStore>().load()})
        for (const LibraryItem& item : *known)
            if (item.title() == title() && continuesSeries(item.videoUrl(), address))
                address = item.videoUrl();
    whole["videoUrl"] = address;
    // Its place is that of the episode.
    whole["progressKey"] = playText();
    return whole;
}

/// What was saved for a series lies under its play text, which changes with each new episode.
void VideoDetailPage::takeOverFromShorterList() {
    app<FavoritesStore>().joinSeries(title(), playText());
    auto& places = app<PlaybackProgressStore>();
    // A place already kept under the present play text wins, and older ones are then left where
    // they are.
    if (!places.loadSavedPlaybackProgress(playText()).is_null())
        return;
    // Returns right after the first move, so one place is taken over and the loop does not go on
    // over entries after the store has changed.
    for (const Json& entry : places.loadAll()) {
        const QString older = textAt(entry, "url");
        if (textAt(entry, "title") == title() && older != playText() && continuesSeries(playText(), older))
            return places.move(older, playText());
    }
}

void VideoDetailPage::loadEpisodesAndProgress() {
    episodes_ = parsePlayList(playText());
    // The episodes must be parsed first: without a pageUrl, placeAddress() takes the address of
    // the current episode, at this point the first one.
    QStringList addresses{placeAddress()};
    for (const Episode& episode : episodes_)
        addresses.append(episode.url);
    const Json saved = watched_.savedPlace(addresses);
    const qint64 seconds = intAt(saved, "position");
    if (seconds > 0) {
        QStringList line{QStringLiteral("上次观看到 ") + minutesText(seconds),
                         textAt(saved, "currentEpisode"), textAt(saved, "lastViewedTime")};
        // Drops empty parts, so that a missing episode name or time leaves no stray dot in the
        // joined line.
        line.removeAll({});
        lastWatchedLine_ = line.join(QStringLiteral(" · "));
    }
    startAt(saved);
}

// Looks for the saved episode by address and then by name, which still finds one whose address has
// changed. The saved position is used if the episode was found or if there is no list at all,
// since the play text is then the one video; a negative position becomes 0. With episodes but no
// match, playback starts at the first one from 0.
void VideoDetailPage::startAt(const Json& saved) {
    const QString name = textAt(saved, "currentEpisode");
    auto found = std::ranges::find(episodes_, textAt(saved, "address"), &Episode::url);
    if (found == episodes_.end())
        found = std::ranges::find(episodes_, name, &Episode::name);
    if (found != episodes_.end()) {
        startIndex_ = int(found - episodes_.begin());
        logLine(QStringLiteral("恢复到上次观看的集数: ") + found->name);
    }
    // A position belongs to its episode: one that is gone leaves none.
    if (episodes_.empty() || found != episodes_.end())
        startPosition_ = std::chrono::seconds(std::max<qint64>(0, intAt(saved, "position")));
    // Must precede the call below, because both of its arguments are worked out from
    // currentIndex_.
    currentIndex_ = startIndex_;
    watched_.noteEpisode(currentEpisodeName(), placeAddress());
}

QString VideoDetailPage::placeAddress() const {
    // With a pageUrl all episodes share that one address; without it the address changes with
    // currentIndex_.
    const QString page = text("pageUrl");
    return page.isEmpty() ? currentUrl() : page;
}

void VideoDetailPage::setPlayer(RoomPlayerHandle* player) {
    player_ = player;
    emit changed();
}

QVariantList VideoDetailPage::episodes() const {
    QVariantList list;
    for (const Episode& episode : episodes_)
        list.append(QVariantMap{{"name", episode.name}, {"url", episode.url}});
    return list;
}

bool VideoDetailPage::isLocal() const { return isPlayListLocal(playText()); }

QString VideoDetailPage::currentEpisodeName() const {
    // Relies on currentIndex_ being in range: noteEpisode turns down any other index, and startAt
    // takes it from a match or keeps the initial 0.
    return episodes_.empty() ? QString() : episodes_[size_t(currentIndex_)].name;
}

void VideoDetailPage::startPlayback() {
    isCoverShown_ = false;
    emit changed();
}

void VideoDetailPage::noteEpisode(int index) {
    if (index < 0 || index >= int(episodes_.size()))
        return;
    currentIndex_ = index;
    watched_.noteEpisode(currentEpisodeName(), placeAddress());
    emit changed();
    emit episodeChanged();
}

Task<> VideoDetailPage::switchToEpisode(int index) {
    if (!player_ || index < 0 || index >= int(episodes_.size()))
        co_return;
    // Copied before the wait, as the message for a failure needs it afterwards.
    const QString name = episodes_[size_t(index)].name;
    // Optional so that close can refer to the dialog before it is constructed; the dialog takes
    // close as an argument.
    std::optional<OperationDialog> dialog;
    const auto close = [&dialog] { dialog->close(); };
    dialog.emplace(app<Navigator>(), QStringLiteral("正在切换到 ") + name, close);
    startPlayback();
    co_await player_->jumpToEpisode(index);
    // The player can be destroyed during the wait, which the QPointer shows as null, so it is
    // checked again. That and a different index both count as failure. After a success the dialog
    // stays for another 500 ms, since it lives until the coroutine ends.
    if (!player_ || player_->currentEpisodeIndex() != index)
        app<Notices>().showSnackBar(QStringLiteral("切换失败: ") + name);
    else
        co_await app<Clock>().wait(500ms);
}

Task<> VideoDetailPage::toggleFavorite() {
    auto& notices = app<Notices>();
    const TextPair added{"已添加到收藏", "Added to favorites"};
    const TextPair removed{"已取消收藏", "Removed from favorites"};
    const TextPair failed{"操作失败: ", "Operation failed: "};
    try {
        const bool isFavorite = co_await watched_.toggleFavorite();
        notices.showSnackBar(inLanguage(isFavorite ? added : removed), 2000);
    } catch (const Failure& failure) {
        notices.showSnackBar(inLanguage(failed) + failure.message(), 3000);
    }
}

Task<> VideoDetailPage::openCreateRoom() {
    VideoOfPage video{.title = title(),
                      .coverUrl = imageUrl(),
                      .playingUrl = currentUrl(),
                      .episodes = variantToJson(episodes())};
    co_await createRoomFromVideo(context(), std::move(video));
}

Task<> VideoDetailPage::openImportRoom() {
    // Only editorEntries falls back to this single entry when no episodes were parsed; the
    // episodes field stays empty then.
    const Json single = Json::array({{{"name", title()}, {"url", currentUrl()}}});
    const Json all = variantToJson(episodes());
    ImportToRoomRequest request{.videoUrl = currentUrl(),
                                .title = title(),
                                .coverUrl = imageUrl(),
                                .episodes = all,
                                .editorEntries = all.empty() ? single : all};
    co_await importToRoom(context(), std::move(request));
}

void VideoDetailPage::openCastPicker() {
    app<Navigator>().show(QStringLiteral("CastDeviceDialog"), {{"url", currentUrl()}, {"title", title()}});
}

void VideoDetailPage::openReviewComposer() {
    app<Navigator>().show(QStringLiteral("ReviewComposerPage"),
                          {{"initialTitle", QStringLiteral("影评：《%1》").arg(title())}});
}

Task<> VideoDetailPage::download() {
    QVariantList offered = episodes();
    // A play text that gave no episodes but starts with http is offered as one download, cut at
    // its first '#'.
    if (offered.isEmpty() && playText().trimmed().startsWith(QLatin1String("http"), Qt::CaseInsensitive))
        offered.append(QVariantMap{{"name", title()}, {"url", playText().section('#', 0, 0).trimmed()}});
    if (offered.isEmpty()) {
        app<Notices>().showSnackBar(QStringLiteral("未找到有效的下载链接"));
        co_return;
    }
    const QVariantMap first = offered.first().toMap();
    // Not the whole play text: it changes with each new episode, and the others would no longer be known.
    const QString source = first.value("url").toString();
    // Several episodes are left to the picker and nothing is queued here. A single one goes
    // straight on, with source serving both as its address and as the key for finding a finished
    // copy.
    if (offered.size() > 1) {
        app<Navigator>().show(QStringLiteral("DownloadEpisodePicker"),
                              {{"title", title()},
                               {"coverUrl", imageUrl()},
                               {"sourceVideoUrl", source},
                               {"libraryRecord", jsonToVariant(record())},
                               {"episodes", offered}});
        co_return;
    }
    auto& downloads = app<DownloadsController>();
    const QString copy = co_await downloads.findCompletedFile(source);
    if (!copy.isEmpty())
        co_return app<Notices>().showSnackBar(QStringLiteral("已经下载过了"));
    DownloadWish wish{.title = title(),
                      .sourceVideoUrl = source,
                      .coverUrl = imageUrl(),
                      .libraryRecord = record(),
                      .episodeName = first.value("name").toString(),
                      .url = source};
    co_await downloads.downloadEpisode(std::move(wish));
    app<Notices>().showSnackBar(QStringLiteral("已添加到下载队列"));
}
