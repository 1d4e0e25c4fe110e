#include "app/sources/bangumi/bangumi_texts.h"

#include "platform/text/date_text.h"

QString seasonKeyOf(const QDate& day) {
    return QStringLiteral("%1Q%2").arg(day.year()).arg((day.month() - 1) / 3 + 1);
}

const QStringList& seasonNames() {
    static const QStringList names{QStringLiteral("冬季"), QStringLiteral("春季"), QStringLiteral("夏季"),
                                   QStringLiteral("秋季")};
    return names;
}

QString formatSeasonLabel(int year, int quarter) {
    return QStringLiteral("%1 %2").arg(year).arg(seasonNames().value(quarter - 1));
}

QString titleOfSeasonKey(const QString& key, int thisYear) {
    const QStringList parts = key.split('Q');
    if (parts.size() != 2)
        return QStringLiteral("番剧排期");
    const auto numberOr = [](const QString& text, int fallback) {
        bool isNumber = false;
        const int number = text.toInt(&isNumber);
        return isNumber ? number : fallback;
    };
    return formatSeasonLabel(numberOr(parts[0], thisYear), numberOr(parts[1], 1));
}

QString weekdayName(int weekday) {
    static const QStringList names{QStringLiteral("周一"), QStringLiteral("周二"), QStringLiteral("周三"),
                                   QStringLiteral("周四"), QStringLiteral("周五"), QStringLiteral("周六"),
                                   QStringLiteral("周日")};
    return names.value(weekday - 1);
}

QString formatUpdatedAgo(const std::optional<QDateTime>& time, const QDateTime& now) {
    if (!time)
        return QStringLiteral("未知");
    const qint64 minutes = time->secsTo(now) / 60;
    if (minutes < 1)
        return QStringLiteral("刚刚");
    if (minutes < 60)
        return QStringLiteral("%1 分钟前").arg(minutes);
    return minutes < 24 * 60 ? QStringLiteral("%1 小时前").arg(minutes / 60)
                             : QStringLiteral("%1 天前").arg(minutes / (24 * 60));
}

QString formatAirDate(const QString& text) {
    const std::optional<QDateTime> date = tryParseDateTime(text);
    return date ? QStringLiteral("%1 月 %2 日").arg(date->date().month()).arg(date->date().day()) : text;
}

QString statusLine(const BangumiSubject& subject, bool isToday) {
    if (subject.isUpcoming())
        return formatAirDate(subject.airDate) + QStringLiteral(" 首播");
    if (isToday)
        return QStringLiteral("今日更新");
    if (subject.totalEpisodes.value_or(0) > 0)
        return QStringLiteral("全 %1 话").arg(*subject.totalEpisodes);
    const QString episodes = subject.info.section('/', 0, 0).trimmed();
    return episodes.isEmpty() ? QStringLiteral("已完结") : episodes;
}

QString metaLine(const BangumiSubject& subject) {
    QStringList parts{"TV"};
    if (subject.totalEpisodes.value_or(0) > 0)
        parts.append(QStringLiteral("全 %1 话").arg(*subject.totalEpisodes));
    parts.append(weekdayName(subject.airWeekday));
    parts.append(subject.airTime);
    if (!subject.airDate.isEmpty())
        parts.append(subject.airDate + QStringLiteral(" 首播"));
    parts.removeAll({});
    return parts.join(QStringLiteral(" · "));
}

QString episodeLabel(const BangumiEpisode& episode) {
    const qint64 number = episode.sort > 0 && episode.sort < 1e9 ? qint64(episode.sort) : episode.id;
    return QStringLiteral("EP %1").arg(number, 2, 10, QChar('0'));
}
