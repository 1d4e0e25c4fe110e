/*
 * Words sizes, dates, durations, watch progress and storage use for the screens. Apart from
 * `formatWatchTimeLong`, the formatters return an empty text when there is nothing to say, and
 * `joinFacts` drops such parts, so callers can pass them on unchecked. `QuarkCapacity` reads its
 * numbers once from the member JSON and derives ratio and texts from them.
 */
#include "app/sources/quark/drive_texts.h"

#include "app/sources/quark/drive_entries.h"
#include "platform/text/amount_text.h"

#include <cmath>

namespace {

QString monthAndDay(const QDate& date) {
    return QStringLiteral("%1月%2日").arg(date.month()).arg(date.day());
}

QString hoursAndMinutes(qint64 seconds) {
    const qint64 hours = seconds / 3600;
    const qint64 minutes = seconds % 3600 / 60;
    if (hours == 0)
        return QStringLiteral("%1 分钟").arg(minutes);
    // Leftover seconds are dropped: 3900 gives "1 小时 5 分", while 3659 gives "1 小时".
    return minutes == 0 ? QStringLiteral("%1 小时").arg(hours)
                        : QStringLiteral("%1 小时 %2 分").arg(hours).arg(minutes);
}

} // namespace

QString formatByteSize(double bytes) { return bytes > 0 ? sizeText(bytes, {2, 3}) : QString(); }

QString formatDriveDate(const Json& time) {
    // `intAt` reads a field by its key, so the lone value is wrapped in an object for it.
    const qint64 milliseconds = intAt(Json{{"time", time}}, "time");
    if (milliseconds <= 0)
        return {};
    const QDate date = QDateTime::fromMSecsSinceEpoch(milliseconds).date();
    // Both dates are in local time, so the year changes at local midnight.
    return date.year() == QDate::currentDate().year()
               ? monthAndDay(date)
               : QStringLiteral("%1年").arg(date.year()) + monthAndDay(date);
}

QString formatDurationClock(qint64 seconds) { return seconds < 1 ? QString() : clockText(seconds); }

QString formatWatchTimeShort(qint64 seconds) { return seconds < 1 ? QString() : hoursAndMinutes(seconds); }

QString formatWatchTimeLong(qint64 seconds) {
    return seconds < 60 ? QStringLiteral("不到 1 分钟") : hoursAndMinutes(seconds);
}

QString formatPlayedAgo(const std::optional<QDateTime>& time, const QDateTime& now) {
    if (!time)
        return {};
    const qint64 minutes = time->secsTo(now) / 60;
    // A time later than `now`, as from a device whose clock runs ahead, gives negative minutes and
    // also ends here.
    if (minutes < 60)
        return QStringLiteral("刚刚");
    if (minutes < 24 * 60)
        return QStringLiteral("%1 小时前").arg(minutes / 60);
    if (minutes < 30 * 24 * 60)
        return QStringLiteral("%1 天前").arg(minutes / (24 * 60));
    return monthAndDay(time->date());
}

QString describePlayDevice(const QString& device) {
    if (device.contains(QStringLiteral("PC")) || device.contains(QStringLiteral("电脑")))
        return QStringLiteral("在电脑上");
    if (device.contains(QStringLiteral("手机")))
        return QStringLiteral("在手机上");
    return device.contains(QStringLiteral("TV")) || device.contains(QStringLiteral("电视"))
               ? QStringLiteral("在电视上")
               : QString();
}

QString describeWatchProgress(const Json& entry) {
    // Watched comes first, so the percentage is shown for progress below 0.9; 0.456 reads "看到
    // 46%".
    if (isQuarkEntryWatched(entry))
        return QStringLiteral("已看完");
    return isQuarkEntryInProgress(entry)
               ? QStringLiteral("看到 %1%").arg(std::lround(quarkWatchProgress(entry) * 100))
               : QString();
}

QString joinFacts(QStringList facts) {
    // An empty part would otherwise leave a dot with nothing beside it.
    facts.removeAll(QString());
    return facts.join(QStringLiteral(" · "));
}

QuarkCapacity::QuarkCapacity(const Json& member)
    : used_(numberAt(member, "use_capacity"))
    , total_(numberAt(member, "total_capacity")) {
    static const QHash<QString, QString> labels{{"SUPER_VIP", QStringLiteral("超级会员")},
                                                {"EXP_SVIP", QStringLiteral("超级会员 · 体验")},
                                                {"VIP", QStringLiteral("会员")},
                                                {"Z_VIP", QStringLiteral("Z 会员")}};
    // A kind that is not in the table gives an empty label.
    memberLabel_ = labels.value(textAt(member, "member_type"));
}

QString QuarkCapacity::usage() const {
    return QStringLiteral("已用 %1%，还剩 %2")
        .arg(QString::number(std::lround(ratio() * 100)), formatByteSize(total_ - used_));
}
