/*
 * Turns the loosely typed fields of a room's record, and free text that holds a room code, into
 * values to show or compare. cleanRoomDisplayTitle() has cleanTitle() strip a name step by step
 * and then decides whether enough is left to be a title. roomEpisodeInfo() relies on
 * episodeNumbers() for what the current episode is called. Nothing is kept between calls except
 * the compiled patterns.
 */
#include "app/room/record/room_readers.h"

#include "app/core/auth_session.h"
#include "app/room/record/room_playlist.h"
#include "platform/text/amount_text.h"
#include "platform/text/regex_text.h"
#include "platform/text/text_form.h"

namespace {

/// Replaces the first match and gives its text.
QString take(QString& text, const QRegularExpression& pattern, const QString& replacement) {
    // The match keeps its own copy of the text, so captured() is still right after the
    // replacement; without a match it is empty.
    const auto match = pattern.match(text);
    if (match.hasMatch())
        text.replace(match.capturedStart(), match.capturedLength(), replacement);
    return match.captured();
}

/// What remains of the name of a file or release, with year and season in `tags`.
QString cleanTitle(QString text, QStringList& tags) {
    static const auto hashtags = browserRegex("\\s*#[^\\s#]+");
    static const auto leadingBrackets = browserRegex("^\\s*(\\[[^\\]]*\\]|【[^】]*】)\\s*");
    static const auto extension = browserRegex("\\.(mp4|mkv|avi|flv|mov|ts|m3u8|webm|rmvb|wmv)$", "i");
    static const auto quality =
        browserRegex("(2160p|1080p|720p|480p|4k|hdr|web-?dl|bluray|x26[45]|h\\.?26[45]|"
                     "蓝光|中英双字|中英字幕|中字|双语|国语|粤语|高清|超清)",
                     "i");
    static const auto separators = browserRegex("[._]+");
    static const auto season =
        browserRegex("(第[一二三四五六七八九十百\\d]+季|\\bS\\d{1,2}(E\\d{1,3})?\\b)", "i");
    static const auto year = browserRegex("(?<!\\d)(19|20)\\d{2}(?!\\d)");
    static const auto spaces = browserRegex("\\s+");
    static const auto ends = browserRegex("^[\\s\\-–—·]+|[\\s\\-–—·]+$");

    // The order matters. Hashtags go first so that the extension stands at the end, and the
    // extension and quality go while their dots are still there. Only then do dots and underscores
    // become spaces, which gives the season its word boundary. "[x]Show.2021.S02E03.1080p.mkv"
    // leaves "Show" with the tags "2021" and "S02E03".
    text.remove(hashtags);
    // Several groups may stand in a row. The pattern cannot match empty text, so each round
    // shortens the name and the loop ends.
    while (!take(text, leadingBrackets, {}).isEmpty()) {
    }
    take(text, extension, {});
    text.replace(quality, " ").replace(separators, " ");
    if (const QString found = take(text, season, " "); !found.isEmpty())
        tags.append(found.toUpper().startsWith('S') ? found.toUpper() : found);
    // A year that is all that remains is the title itself, as in "1917". Otherwise it goes before
    // the season in the tags.
    if (const auto match = year.match(text); match.hasMatch() && text.trimmed() != match.captured())
        tags.prepend(take(text, year, " "));
    return text.replace(spaces, " ").remove(ends).trimmed();
}

} // namespace

// Either the name or the id is enough; an id that is no integer is not compared.
bool isRoomOwnedByCurrentUser(const AuthSession& session, const Json& room) {
    const Json& id = valueAt(room, "owner_id");
    return valueAt(room, "owner_username") == Json(session.username()) ||
           (id.is_number_integer() && id == session.userId());
}

bool isMarkedPrivate(const Json& room) { return flagAt(room, "is_private"); }

QString roomText(const Json& room, const char* key) { return textForm(valueAt(room, key)); }

QString roomCodeIn(const QString& text) {
    static const auto invitation = browserRegex("房间码：\\s*([A-Za-z0-9]+)");
    static const auto link = browserRegex("(?:/r/|room/)([A-Za-z0-9]+)");
    static const auto others = browserRegex("[^A-Za-z0-9]");
    QString code = text;
    // The invitation wins over a link. With neither, the whole text is taken as the code: "ab-12
    // cd" gives "ab12cd".
    for (const QRegularExpression* pattern : {&invitation, &link})
        if (const auto match = pattern->match(text); match.hasMatch()) {
            code = match.captured(1);
            break;
        }
    return code.remove(others).left(8);
}

RoomDisplayTitle cleanRoomDisplayTitle(const QString& name, const QString& fallback) {
    static const auto episodeOnly =
        browserRegex("^(第?\\s*[\\d一二三四五六七八九十]{1,3}\\s*[集话期]|\\d{1,3})$");
    QStringList tags;
    const QString title = cleanTitle(name.trimmed(), tags);
    // A bare episode such as "第3集" or "12" does not name a film, so the fallback becomes the title
    // and the name as given moves to the second text.
    if (title.isEmpty() || episodeOnly.match(title).hasMatch())
        return {fallback, name.trimmed()};
    return {title, tags.join(" · ")};
}

// Clamped first, because converting a double outside the range of qint64 is undefined.
QString formatPlaybackPosition(double position) { return clockText(qint64(std::clamp(position, 0.0, 1e9))); }

// Gives 0 for whatever is no whole number: " 12 " is 12, but the text "1.5" and the number 1.5 are
// 0.
qint64 readLooseInt(const Json& value) {
    if (value.is_number_integer())
        return value.get<qint64>();
    return value.is_string() ? value.get<QString>().trimmed().toLongLong() : 0;
}

RoomEpisodeInfo roomEpisodeInfo(const Json& room) {
    Json episodes = valueAt(room, "video_urls");
    if (episodes.is_string())
        episodes = parseJson(episodes.get<QString>()).value_or(Json());
    // "current_episode" counts from 0, `current` from 1; a missing value means the first.
    RoomEpisodeInfo info{.current = readLooseInt(valueAt(room, "current_episode")) + 1,
                         .count = episodes.is_array() ? qint64(episodes.size()) : 0};
    const std::vector<int> numbers = episodeNumbers(episodes);
    // The number is set only where it differs from the place. With "第5集" and "第6集" and a
    // "current_episode" of 1, `current` is 2 and `number` 6.
    if (info.current >= 1 && info.current <= qint64(numbers.size()))
        if (const int number = numbers[size_t(info.current - 1)]; number != info.current)
            info.number = number;
    // A count in the record wins over the length of the list, as a record may come without its
    // playlist.
    if (room.is_object() && room.contains("episode_count"))
        info.count = readLooseInt(valueAt(room, "episode_count"));
    return info;
}
