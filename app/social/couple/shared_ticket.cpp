/*
 * Turns a favourite or a film room from the service into a ticket ready to be shown. Both readers
 * choose the tag by whose entry it is and have formatCoupleListDate() word the date against the
 * now of the caller. The key is the whole record as text, so records that differ in any field get
 * different keys.
 */
#include "app/social/couple/shared_ticket.h"

#include "platform/text/date_text.h"

namespace {

const QString unknownTitle = QStringLiteral("未知标题");

} // namespace

SharedTicket readSharedFavorite(const Json& record, const QDateTime& now) {
    const bool isOwn = flagAt(record, "added_by_current_user");
    return {.title = textAt(record, "title", unknownTitle),
            .coverUrl = textAt(record, "image_url"),
            .tag =
                isOwn ? QStringLiteral("我收藏") : textAt(record, "added_by_role", QStringLiteral("TA 收藏")),
            .isOwn = isOwn,
            .date = formatCoupleListDate(textAt(record, "created_at"), now),
            .detail = textAt(record, "description"),
            .key = jsonText(record)};
}

SharedTicket readSharedMovie(const Json& record, const QDateTime& now) {
    const bool isOwn = flagAt(record, "is_owner_current_user");
    const bool isPrivate = flagAt(record, "is_private");
    QString title = textAt(record, "name", unknownTitle);
    // Episodes count from 0: a value of 4 is shown as "第 5 集". At 0 nothing is added, so a first
    // episode goes by the plain name.
    if (const qint64 episode = intAt(record, "current_episode"); episode > 0)
        title += QStringLiteral(" · 第 %1 集").arg(episode + 1);
    return {.title = title,
            .coverUrl = textAt(record, "video_avatar"),
            .tag = isOwn ? QStringLiteral("我创建") : textAt(record, "owner_role", QStringLiteral("TA创建")),
            .isOwn = isOwn,
            .date = formatCoupleListDate(textAt(record, "last_watched_together"), now),
            .detail = QStringLiteral("%1  房间号 %2")
                          .arg(isPrivate ? QStringLiteral("私密房间") : QStringLiteral("公开房间"),
                               textAt(record, "room_code")),
            .detailIcon = isPrivate ? QStringLiteral("lock") : QStringLiteral("public"),
            .key = jsonText(record)};
}

QString formatCoupleListDate(const QString& time, const QDateTime& now) {
    const std::optional<QDateTime> then = tryParseDateTime(time);
    if (!then)
        return QStringLiteral("未知");
    // Whole days of 24 hours, not calendar days: 23 hours give 0, "今天", even across midnight, and
    // 47 hours give 1, "昨天". A future time counts as today.
    const qint64 days = then->msecsTo(now) / (24 * 3600 * 1000);
    if (days <= 0)
        return QStringLiteral("今天");
    if (days == 1)
        return QStringLiteral("昨天");
    if (days < 7)
        return QStringLiteral("%1天前").arg(days);
    // Weeks are cut off as well: 13 days are "1周前", 29 are "4周前", and 30 show the date.
    if (days < 30)
        return QStringLiteral("%1周前").arg(days / 7);
    return then->date().toString(Qt::ISODate);
}
