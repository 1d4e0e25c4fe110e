/*
 * Merges the player's own subtitle tracks with files that lie beside the film, and switches
 * between them. Files beside the film get ids of their own, and are fetched and handed to the
 * player only when chosen. follow() starts each media afresh, and mediaIsOpen() lets waiting files
 * through. Each choice carries a token of `wish_`, which is checked before the track is switched.
 */
#include "app/player/core/subtitle_tracks.h"

#include "platform/clock/retries.h"
#include "platform/text/log.h"

#include <algorithm>

namespace {

const QString besideId = QStringLiteral("beside-");

QString fileOf(const QVariant& track) { return track.toMap().value("external-filename").toString(); }

} // namespace

void SubtitleTracks::follow(const std::vector<SubtitlesBeside>& beside) {
    wish_ = {};
    opened_ = {};
    beside_ = beside;
}

// Files the player has already loaded are left out of its tracks, as they are listed below under
// their own ids and would appear twice.
QVariantList SubtitleTracks::withThoseBeside(const QVariantList& tracks) {
    tracks_ = tracks;
    QVariantList all;
    for (const QVariant& track : tracks)
        if (std::ranges::find(beside_, fileOf(track), &SubtitlesBeside::file) == beside_.end())
            all << track;
    for (size_t index = 0; index < beside_.size(); ++index)
        all << QVariantMap{{"type", "sub"},
                           {"id", besideId + QString::number(index + 1)},
                           {"title", beside_[index].name},
                           {"lang", beside_[index].language},
                           {"default", beside_[index].isDefault},
                           {"forced", beside_[index].isForced}};
    return all;
}

// If the player loaded the second file beside the film as track 5, "5" becomes "beside-2". Other
// ids come back unchanged.
QString SubtitleTracks::idOf(const QString& track) const {
    for (const QVariant& known : tracks_) {
        const auto beside = std::ranges::find(beside_, fileOf(known), &SubtitlesBeside::file);
        if (beside != beside_.end() && known.toMap()["id"].toString() == track)
            return besideId + QString::number(beside - beside_.begin() + 1);
    }
    return track;
}

const SubtitlesBeside* SubtitleTracks::findBeside(const QString& id) const {
    // Ids count from 1, so 0 stands for none, also when the rest is no number. With two files
    // "beside-3" gives null.
    const int number = id.startsWith(besideId) ? id.mid(besideId.size()).toInt() : 0;
    return number > 0 && number <= int(beside_.size()) ? &beside_[size_t(number - 1)] : nullptr;
}

Task<> SubtitleTracks::begin(QString id) {
    const SubtitlesBeside* beside = findBeside(id);
    mpv_.setProperty("sid", beside ? QStringLiteral("no") : id);
    if (!beside)
        co_return;
    // A copy, because follow() may replace the list during the waits.
    const SubtitlesBeside wanted = *beside;
    const CancelToken wish = wish_.token();
    for (Retries retries(1min);; co_await retries.pause(clock_, wish))
        try {
            co_await showBeside(wanted, wish);
            co_return;
        } catch (const Failure& error) {
            logLine(QStringLiteral("无法读取影片的字幕: ") + error.message());
            if (retries.areOver())
                co_return;
        }
}

Task<> SubtitleTracks::show(QString id) {
    // A new source calls off the earlier choice, including one that begin() is still retrying.
    wish_ = {};
    const SubtitlesBeside* beside = findBeside(id);
    return beside ? showBeside(*beside, wish_.token()) : mpv_.setProperty("sid", id);
}

Task<> SubtitleTracks::showBeside(SubtitlesBeside subtitles, CancelToken wish) {
    co_await subtitles.fetch(wish);
    // Fetching may run while the media opens, but the file goes to the player only afterwards.
    co_await opened_.task();
    co_await load(subtitles.file, subtitles.name, subtitles.language, wish);
}

Task<> SubtitleTracks::showFile(QString file, QString title, QString language) {
    wish_ = {};
    return load(file, title, language, wish_.token());
}

Task<> SubtitleTracks::load(QString file, QString title, QString language, CancelToken wish) {
    if (!wish.isCancelled() && std::ranges::find(tracks_, file, fileOf) == tracks_.end()) {
        // By itself the player would show it once it is read, whatever the person wants by then.
        const QVariantList arguments{"sub-add", file, "auto", title, language};
        co_await mpv_.command(arguments);
    }
    // Read anew, since the added track's id is needed and `tracks_` may not have it yet.
    const QVariantList tracks = (co_await mpv_.property("track-list")).toList();
    // Checked after the last wait before switching, so that an old choice cannot replace a newer
    // one.
    if (wish.isCancelled())
        throw Cancelled();
    const auto track = std::ranges::find(tracks, file, fileOf);
    if (track != tracks.end())
        co_await mpv_.setProperty("sid", track->toMap()["id"]);
}
