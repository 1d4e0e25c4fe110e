#include "tests/shots/shots.h"

#include "app/sources/bangumi/bangumi_follow_store.h"
#include "app/sources/bangumi/bangumi_service.h"
#include "app/sources/bangumi/bangumi_texts.h"
#include "tests/support/wait_for.h"

namespace {

/// A title of today, as the schedule hands it to its page.
QVariantMap title() {
    BangumiSubject subject;
    const QDate today = QDate::currentDate();
    const int season = today.year() * 4 + (today.month() - 1) / 3;
    subject.id = season * 100 + today.dayOfWeek() - 1;
    subject.nameCn = QStringLiteral("湖边四季");
    return {{"subject", QVariant::fromValue(subject)}};
}

/// Two of today's are marked.
void withMarks(AppContext& context) {
    const QDate today = QDate::currentDate();
    const auto fetching = context.get<BangumiService>().fetchBangumiCalendar(seasonKeyOf(today));
    const BangumiCalendar calendar = waitFor(fetching);
    for (size_t place : {0, 3})
        context.get<BangumiFollowStore>().setStatus(calendar.itemsOf(today.dayOfWeek()).at(place).id,
                                                    BangumiFollowStatus::watching);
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
