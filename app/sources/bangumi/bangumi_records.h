#pragma once

#include "platform/text/json.h"

#include <QDateTime>
#include <QQmlEngine>

/// What airs in a season, as the service tells it. The readers take whatever comes: a value of another kind
/// gives the field's default.

struct BangumiImages {
    static BangumiImages fromJson(const Json& value);

    /// For cards.
    const QString& mediumUrl() const { return !common.isEmpty() ? common : !large.isEmpty() ? large : grid; }
    /// For the title's own page.
    const QString& largeUrl() const { return !large.isEmpty() ? large : !common.isEmpty() ? common : grid; }

    bool operator==(const BangumiImages&) const = default;

    QString large;
    QString common;
    QString grid;
};

struct BangumiRating {
    static BangumiRating fromJson(const Json& value);

    bool operator==(const BangumiRating&) const = default;

    double score = 0;
    /// How many people voted.
    qint64 count = 0;
    qint64 rank = 0;
};

/// One anime title.
struct BangumiSubject {
    Q_GADGET
    QML_ANONYMOUS

public:
    static BangumiSubject fromJson(const Json& record);
    Json toJson() const;

    /// The Chinese title where there is one.
    QString displayName() const;
    bool isUpcoming() const { return status == QLatin1String("upcoming"); }

    bool operator==(const BangumiSubject&) const = default;

    qint64 id = 0;
    QString name;
    QString nameCn;
    QString summary;
    BangumiImages images;
    BangumiRating rating;
    QString airDate;
    /// 1 is Monday, 7 Sunday.
    int airWeekday = 0;
    QString airTime;
    std::optional<qint64> eps;
    std::optional<qint64> totalEpisodes;
    QStringList tags;
    /// Episodes and broadcaster, with "/" between them.
    QString info;
    std::optional<qint64> watchers;
    QString status;
};

struct BangumiEpisode {
    static BangumiEpisode fromJson(const Json& record);
    Json toJson() const;

    bool operator==(const BangumiEpisode&) const = default;

    qint64 id = 0;
    double sort = 0;
    QString name;
    QString nameCn;
    QString airdate;
    QString duration;
    QString desc;
};

struct BangumiSubjectDetail {
    static BangumiSubjectDetail fromJson(const Json& record);
    Json toJson() const;

    bool operator==(const BangumiSubjectDetail&) const = default;

    BangumiSubject subject;
    std::vector<BangumiEpisode> episodes;
};

struct BangumiSeason {
    static BangumiSeason fromJson(const Json& record);
    Json toJson() const;

    bool isCurrent() const { return state == QLatin1String("current"); }
    bool isFuture() const { return state == QLatin1String("future"); }

    bool operator==(const BangumiSeason&) const = default;

    /// "2025Q2".
    QString key;
    int year = 0;
    int quarter = 0;
    QString label;
    QString start;
    QString end;
    /// "current", "future" or "past".
    QString state;
};

struct BangumiCalendarDay {
    static BangumiCalendarDay fromJson(const Json& record);
    Json toJson() const;

    bool operator==(const BangumiCalendarDay&) const = default;

    int weekday = 0;
    QString label;
    std::vector<BangumiSubject> items;
};

/// One season. Days may be missing and in any order.
struct BangumiCalendar {
    /// Fails when the season is no record.
    static BangumiCalendar fromJson(const Json& record);
    Json toJson() const;

    /// The same as a copy from before the service was out of reach.
    BangumiCalendar asStale() const;
    /// Empty for a day that is not there.
    const std::vector<BangumiSubject>& itemsOf(int weekday) const;

    bool operator==(const BangumiCalendar&) const = default;

    BangumiSeason season;
    std::vector<BangumiCalendarDay> days;
    std::optional<QDateTime> fetchedAt;
    bool isStale = false;
    QString source;
};
