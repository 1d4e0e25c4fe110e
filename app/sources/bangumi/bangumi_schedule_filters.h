#pragma once

#include "app/sources/bangumi/bangumi_follow_store.h"
#include "app/sources/bangumi/bangumi_records.h"

/// Which titles of a day a person wants to see, and in which order.
struct BangumiScheduleFilters {
    Q_GADGET

public:
    /// The most votes first, the best score first, or as the service lists them. The names are those of the
    /// stored record.
    enum Sort { popularity, rating, defaultOrder };
    Q_ENUM(Sort)

    static BangumiScheduleFilters fromJson(const Json& record);
    Json toJson() const;

    bool isActive() const { return *this != BangumiScheduleFilters(); }
    bool operator==(const BangumiScheduleFilters&) const = default;

    Sort sort = popularity;
    bool onlyWatching = false;
    bool hideWatched = false;
    bool hideDropped = false;
};

std::vector<BangumiSubject> itemsForDay(const BangumiCalendar& calendar, int weekday,
                                        const BangumiScheduleFilters& filters,
                                        const BangumiFollowStore& follows);
