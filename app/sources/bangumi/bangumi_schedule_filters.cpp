/*
 * Reads and writes a person's filter choice and applies it to one day of a calendar. itemsForDay
 * takes the day's titles, drops those hidden by their mark in the follow store, and sorts what is
 * left; the calendar itself stays untouched.
 */
#include "app/sources/bangumi/bangumi_schedule_filters.h"

#include "platform/text/enum_text.h"

BangumiScheduleFilters BangumiScheduleFilters::fromJson(const Json& record) {
    bool isKnown = false;
    const int sort =
        QMetaEnum::fromType<Sort>().keyToValue(textAt(record, "sort").toUtf8().constData(), &isKnown);
    // Anything but the boolean true is off. With an unknown sort falling back to popularity, an
    // empty record equals the default filters and isActive() is false.
    const auto isOn = [&record](const char* key) { return valueAt(record, key) == Json(true); };
    return {isKnown ? Sort(sort) : popularity, isOn("onlyWatching"), isOn("hideWatched"),
            isOn("hideDropped")};
}

Json BangumiScheduleFilters::toJson() const {
    return {{"sort", memberText(sort)},
            {"onlyWatching", onlyWatching},
            {"hideWatched", hideWatched},
            {"hideDropped", hideDropped}};
}

std::vector<BangumiSubject> itemsForDay(const BangumiCalendar& calendar, int weekday,
                                        const BangumiScheduleFilters& filters,
                                        const BangumiFollowStore& follows) {
    std::vector<BangumiSubject> items;
    for (const BangumiSubject& subject : calendar.itemsOf(weekday)) {
        const auto status = follows.statusOf(subject.id);
        // An unmarked title has no status, which differs from watching: onlyWatching hides it, the
        // other two let it pass. The conditions add up, so one match is enough to hide a title.
        const bool isHidden = (filters.onlyWatching && status != BangumiFollowStatus::watching) ||
                              (filters.hideWatched && status == BangumiFollowStatus::watched) ||
                              (filters.hideDropped && status == BangumiFollowStatus::dropped);
        if (!isHidden)
            items.push_back(subject);
    }
    const auto sortBy = [&items](auto valueOf) {
        // Sorts upwards by the negated value, which puts the largest first: counts 120 and 300
        // become -120 and -300, so 300 leads. Equal values are ordered by id, which keeps their
        // order the same from one refresh to the next.
        std::ranges::sort(items, {}, [&](const BangumiSubject& subject) {
            return std::pair(-valueOf(subject), subject.id);
        });
    };
    // defaultOrder matches neither branch and keeps the calendar's order.
    if (filters.sort == BangumiScheduleFilters::popularity)
        sortBy([](const BangumiSubject& subject) { return subject.rating.count; });
    else if (filters.sort == BangumiScheduleFilters::rating)
        sortBy([](const BangumiSubject& subject) { return subject.rating.score; });
    return items;
}
