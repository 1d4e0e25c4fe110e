#pragma once

#include "app/sources/bangumi/bangumi_records.h"

/// What the schedule's pages say about seasons, days and titles.

/// "2025Q2" for a day in May.
QString seasonKeyOf(const QDate& day);
/// What the four quarters are called.
const QStringList& seasonNames();
/// "2025 春季".
QString formatSeasonLabel(int year, int quarter);
/// For a season that has not loaded yet.
QString titleOfSeasonKey(const QString& key, int thisYear);
/// "周一" for 1; empty for what is no weekday.
QString weekdayName(int weekday);
/// "刚刚", "5 分钟前", "2 小时前", "1 天前".
QString formatUpdatedAgo(const std::optional<QDateTime>& time, const QDateTime& now);
/// "4 月 6 日"; a text that is no date as it is.
QString formatAirDate(const QString& text);
/// The line below a title's name. `isToday` says that it airs today.
QString statusLine(const BangumiSubject& subject, bool isToday);
/// "TV · 全 12 话 · 周五 · 23:30 · 2025-04-06 首播".
QString metaLine(const BangumiSubject& subject);
/// "EP 03".
QString episodeLabel(const BangumiEpisode& episode);
