#include "tests/shots/shots.h"

#include "app/sources/bangumi/bangumi_follow_store.h"
#include "app/sources/bangumi/bangumi_records.h"
#include "app/sources/bangumi/bangumi_texts.h"

namespace {

/// Of the first title that the demo's service has for today; each seventh after it airs on the same day.
qint64 idOfToday() {
    const QDate today = QDate::currentDate();
    return (today.year() * 4 + (today.month() - 1) / 3) * 100 + today.dayOfWeek() - 1;
}

/// As the schedule hands it to its page.
QVariantMap title() {
    BangumiSubject subject;
    subject.id = idOfToday();
    subject.nameCn = QStringLiteral("湖边四季");
    return {{"subject", QVariant::fromValue(subject)}};
}

/// Two of today's are marked.
void withMarks(AppContext& context) {
    for (int place : {0, 21})
        context.get<BangumiFollowStore>().setStatus(idOfToday() + place, BangumiFollowStatus::watching);
}

const ScreensOfFeature screens([]() -> std::vector<Shot> {
    const QVariantMap filters{
        {"sort", "rating"}, {"onlyWatching", false}, {"hideWatched", true}, {"hideDropped", false}};
    return {
        {.name = "bangumi-schedule", .page = "BangumiSchedulePage", .prepare = withMarks},
        {.name = "bangumi-title", .page = "BangumiDetailPage", .arguments = title()},
        {.name = "bangumi-seasons",
         .page = "BangumiSeasonPicker",
         .arguments = {{"seasonKey", seasonKeyOf(QDate::currentDate())},
                       {"thisYear", QDate::currentDate().year()},
                       {"quarters", seasonNames()}}},
        {.name = "bangumi-filters", .page = "BangumiFilterSheet", .arguments = {{"filters", filters}}},
        {.name = "bangumi-mark",
         .page = "BangumiWatchStatusPicker",
         .arguments = {{"title", QStringLiteral("湖边四季")}, {"status", "watching"}}},
    };
});

} // namespace
