#include "app/room/session/player_description.h"

#include "app/core/outside_addresses.h"
#include "app/player/page/source_decisions.h"
#include "app/room/record/room_playlist.h"
#include "app/room/record/room_sources.h"
#include "platform/text/local_path.h"

#include <QCryptographicHash>
#include <QHash>

namespace {

QString hashText(const QString& text) { return QString::number(qHash(text, 0)); }

QString textOf(const QMap<QString, QString>& headers) {
    Json json = Json::object();
    for (auto header = headers.begin(); header != headers.end(); ++header)
        json[header.key().toStdString()] = header.value();
    return jsonText(json);
}

/// What follows a "?" runs out and is renewed. Who reads the hash learns nothing of the address.
QString filmOf(const QString& source, const QString& url) {
    const QByteArray address = (source.isEmpty() ? url.section('?', 0, 0) : source).toUtf8();
    return QString::fromLatin1(QCryptographicHash::hash(address, QCryptographicHash::Sha1).toHex().left(16));
}

/// Whoever owns the room chose it, so it must not lead to the files and networks of the others.
QString webAddress(const QString& text) {
    return isWebAddress(text) && !isPlayListLocal(text) ? text : QString();
}

QString audioOf(const Json& episode) {
    return webAddress(textAt(episode, "audio_url", textAt(episode, "audioUrl")));
}

/// As a player takes them.
Json subtitlesFor(const RoomState& state) {
    const QMap<QString, QString> sent = headersOfEpisode(state.room, state.episodeIndex());
    const Json headers{{"Cookie", sent.value(QStringLiteral("Cookie"))},
                       {"Referer", QString(OutsideAddresses::quarkWebOrigin) + '/'}};
    Json subtitles = Json::array();
    for (const Json& subtitle : subtitlesOfFilm(valueAt(state.room, "subtitles"), state.film()))
        subtitles.push_back({{"url", textAt(subtitle, "url")},
                             {"title", textAt(subtitle, "name", QStringLiteral("字幕"))},
                             {"language", "zh"},
                             {"headers", jsonText(headers)}});
    return subtitles;
}

} // namespace

PlayerDescription describePlayer(const RoomState& state, const std::optional<OwnQualitySource>& ownQuality) {
    PlayerDescription player{.episode = state.episodeIndex(), .title = state.view().roomName};
    const Json entry = state.episode();
    player.url = webAddress(ownQuality ? ownQuality->url : textAt(entry, "url", state.view().videoUrl));
    player.headers = ownQuality ? ownQuality->headers : headersOfEpisode(state.room, player.episode);
    player.film = filmOf(baseUrlForEpisode(valueAt(state.room, "base_url"), player.episode),
                         textAt(entry, "url", state.view().videoUrl));
    player.filmId = state.filmId();
    player.audioUrl = audioOf(entry);
    player.canPickDriveSubtitle =
        !quarkBaseUrlForEpisode(valueAt(state.room, "base_url"), player.episode).isEmpty();
    player.subtitles = subtitlesFor(state);
    const Json& episodes = state.view().episodes;
    for (size_t index = 0; index < episodes.size(); ++index) {
        const Json& episode = episodes[index];
        QVariantMap item{{"name", textAt(episode, "name")}, {"url", webAddress(textAt(episode, "url"))}};
        if (const int number = state.episodeNumbers()[index]; number != int(index) + 1)
            item["number"] = number;
        if (int(index) == player.episode)
            item["url"] = player.url;
        if (const QString audio = audioOf(episode); !audio.isEmpty())
            item["audioUrl"] = audio;
        player.playlist.append(item);
    }
    return player;
}

bool PlayerDescription::hasSubtitlesOf(const PlayerDescription& other) const {
    const auto title = [](const Json& subtitle) { return textAt(subtitle, "title"); };
    return std::ranges::equal(subtitles, other.subtitles, {}, title, title);
}

void PlayerDescription::keepAddressOf(const PlayerDescription& playing) {
    url = playing.url;
    headers = playing.headers;
    audioUrl = playing.audioUrl;
    subtitles = playing.subtitles;
    QVariantMap item = playlist.value(episode).toMap();
    item["url"] = url;
    if (episode < playlist.size())
        playlist[episode] = item;
}

void PlayerDescription::takeAddressAway() {
    PlayerDescription nothing = *this;
    nothing.url.clear();
    keepAddressOf(nothing);
}

QString PlayerDescription::key(int rebuilds) const {
    const QString address = url + addressProblem + (isAddressPending ? "pending" : "");
    return QStringLiteral("video_player_%1_%2_%3_%4_%5")
        .arg(episode)
        .arg(hashText(address), hashText(textOf(headers)), hashText(jsonText(subtitles)))
        .arg(rebuilds);
}

QString PlayerDescription::signature(int rebuilds) const {
    return key(rebuilds) + '|' + audioUrl + '|' + hashText(jsonText(variantToJson(playlist)));
}

QVariantMap PlayerDescription::parameters() const {
    QVariantMap requestHeaders;
    for (auto header = headers.begin(); header != headers.end(); ++header)
        requestHeaders[header.key()] = header.value();
    return {{"videoUrl", url},
            {"isAddressPending", isAddressPending},
            {"addressProblem", addressProblem},
            {"requestHeaders", requestHeaders},
            {"audioUrl", audioUrl},
            {"playlist", playlist},
            {"initialEpisodeIndex", episode},
            {"filmId", filmId},
            {"subtitles", jsonToVariant(subtitles)},
            {"canPickDriveSubtitle", canPickDriveSubtitle},
            {"startPosition", double(start.value_or(0ms).count())},
            {"startPositionEpisodeIndex", start ? episode : -1}};
}

std::optional<milliseconds> startOfEpisode(bool isOwner, int episode, SavedPlace saved) {
    if (episode != saved.episode || saved.position <= 0ms)
        return {};
    return isOwner ? saved.position : saved.position + 2s;
}
