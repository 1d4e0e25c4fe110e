/*
 * Turns the service's record of a room into the texts and flags that a card draws. roomCards()
 * supplies the user, the time and the sources, and roomCard() does the work from its arguments
 * alone. Small helpers each give one piece of text, empty when there is nothing to say, and
 * joined() leaves the empty ones out.
 */
#include "app/room/lobby/room_card.h"

#include "app/core/auth_session.h"
#include "platform/clock/clock.h"
#include "platform/text/date_text.h"

namespace {

const QString separator = QStringLiteral(" · ");

// Empty parts go first, so that no separator stands at an end or twice in a row.
QString joined(QStringList parts) {
    parts.removeAll(QString());
    return parts.join(separator);
}

// Entries that are not objects are skipped without using up one of the three places.
QVariantList firstMembers(const Json& room) {
    QVariantList members;
    for (const Json& member : listAt(room, "online_users"))
        if (member.is_object() && members.size() < 3)
            members.append(QVariantMap{{"name", roomText(member, "username")},
                                       {"picture", roomText(member, "avatar_url")}});
    return members;
}

// A room with one episode or none gets no text. Otherwise a known episode number wins over the
// position in the list: number 7 gives "第 7 集", while the third of 12 without a number gives "第 3
// / 12 集".
QString episodeText(const RoomEpisodeInfo& episodes) {
    if (episodes.count <= 1)
        return {};
    return episodes.number ? QStringLiteral("第 %1 集").arg(*episodes.number)
                           : QStringLiteral("第 %1 / %2 集").arg(episodes.current).arg(episodes.count);
}

QString watchedText(const Json& room) {
    // The type is checked before the value is read as a number, and a position of one second or
    // less counts as not started.
    const Json& position = valueAt(room, "current_time");
    return position.is_number() && position > 1
               ? QStringLiteral("看到 ") + formatPlaybackPosition(position.get<double>())
               : QString();
}

QString onlineText(qint64 count) {
    return count > 1 ? QStringLiteral("%1 人在房间里").arg(count) : QStringLiteral("TA 在房间里");
}

} // namespace

RoomCard roomCard(const Json& room, bool isOwn, const QDateTime& now, const VideoSources& sources) {
    RoomCard card;
    card.room = jsonToVariant(room).toMap();
    card.code = roomCodeOf(room);
    card.name = roomText(room, "name");
    card.cover = roomText(room, "video_avatar");
    card.tag = roomText(room, "tag");
    card.hasTag = !valueAt(room, "tag").is_null();
    card.sourceLabel = sources.roomSourceLabel(card.tag);
    // The tag may belong to no known source. The card then takes the tone of a default
    // VideoSource.
    const VideoSource* source = sources.find(card.tag);
    card.tone = source ? source->tone : VideoSource().tone;
    card.isOnline = valueAt(room, "is_online") == true;
    card.isPublic = !isMarkedPrivate(room);
    card.isOwn = isOwn;
    card.onlineCount = readLooseInt(valueAt(room, "online_users_count"));
    card.members = firstMembers(room);
    card.ownerName = roomText(room, "owner_username");
    card.ownerPicture = roomText(room, "owner_avatar_url");
    // An online room shows how many are in it now, any other how many belong to it, both against
    // the same limit.
    const char* count = card.isOnline ? "online_users_count" : "current_members";
    card.memberCount = QStringLiteral("%1/%2")
                           .arg(readLooseInt(valueAt(room, count)))
                           .arg(readLooseInt(valueAt(room, "max_members")));

    const RoomDisplayTitle display = cleanRoomDisplayTitle(card.name, card.sourceLabel);
    // A title that merely repeats the source label tells nothing, so the subtitle takes its place.
    // With the label "B站", a title "B站" and a subtitle "周五" give the title "周五".
    const bool isReplaced = display.title == card.sourceLabel && !display.subtitle.isEmpty();
    card.title = isReplaced ? display.subtitle : display.title;
    if (card.title.isEmpty())
        card.title = QStringLiteral("未命名房间");
    card.subtitle = display.subtitle;

    const RoomEpisodeInfo episodes = roomEpisodeInfo(room);
    // The subtitle is left out of the detail when it already serves as the title, or when the
    // episode text is there instead.
    const bool showsSubtitle = !isReplaced && episodes.count <= 1;
    card.detail =
        joined({episodeText(episodes), watchedText(room), showsSubtitle ? display.subtitle : QString()});
    const QString owner =
        isOwn || card.ownerName.isEmpty() ? QString() : QStringLiteral("来自 ") + card.ownerName;
    card.status = card.isOnline ? onlineText(card.onlineCount)
                                : joined({owner, formatRoomUpdatedAt(roomText(room, "updated_at"), now)});
    return card;
}

std::vector<RoomCard> roomCards(const AppContext& context, const Json& rooms) {
    const auto& session = context.get<AuthSession>();
    // Read once, so that all cards measure their age from the same moment.
    const QDateTime now = context.get<Clock>().now();
    const auto& sources = context.get<VideoSources>();
    std::vector<RoomCard> cards;
    for (const Json& room : rooms)
        cards.push_back(roomCard(room, isRoomOwnedByCurrentUser(session, room), now, sources));
    return cards;
}

// The steps go from the narrowest to the widest, and each relies on the ones before. Age in
// seconds comes before the calendar: 23:40 seen at 00:10 is "30 分钟前", not yesterday. A time ahead
// of now gives a negative age and reads "刚刚".
QString formatRoomUpdatedAt(const QString& date, const QDateTime& now) {
    const auto parsed = tryParseDateTime(date);
    if (!parsed)
        return {};
    const QDateTime time = parsed->toLocalTime();
    const qint64 seconds = time.secsTo(now);
    if (seconds < 60)
        return QStringLiteral("刚刚");
    if (seconds < 3600)
        return QStringLiteral("%1 分钟前").arg(seconds / 60);
    // Counts calendar days, not spans of 24 hours: 20:00 seen at 09:00 the next morning is "昨天
    // 20:00".
    const qint64 days = time.date().daysTo(now.date());
    if (days <= 1)
        return (days == 0 ? QStringLiteral("今天 ") : QStringLiteral("昨天 ")) + time.toString("HH:mm");
    return time.toString(time.date().year() == now.date().year() ? "M月d日" : "yyyy/M/d");
}
