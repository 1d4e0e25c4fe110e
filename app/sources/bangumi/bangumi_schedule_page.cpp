/*
 * Drives the weekly schedule: it picks a season, loads its calendar and shows one weekday's titles
 * as cards. Calendar, selected day and filters are the state, with the marks coming from the
 * follow store; whatever changes one of them ends in refresh(), which rebuilds the rows and tells
 * the view to read the other properties again. The picker methods are coroutines that wait for a
 * sheet's answer and go on from there.
 */
#include "app/sources/bangumi/bangumi_schedule_page.h"

#include "app/core/navigator.h"
#include "app/sources/bangumi/bangumi_texts.h"
#include "platform/text/enum_text.h"

namespace {

const QString filtersKey = QStringLiteral("bangumi_filters_v1");

} // namespace

void BangumiSchedulePage::opened() {
    // The key must be set before loadCalendar, which requests that season. The filters are loaded
    // before the first refresh so that it already reports them; the rows stay empty until a
    // calendar arrives.
    seasonKey_ = seasonKeyOf(app<Clock>().now().date());
    selectedDay_ = today();
    connect(&app<BangumiFollowStore>(), &BangumiFollowStore::changed, this, &BangumiSchedulePage::refresh);
    loadFilters();
    refresh();
    loadCalendar(false);
}

void BangumiSchedulePage::loadCalendar(bool force) {
    loading_.run(app<BangumiService>().fetchBangumiCalendar(seasonKey_, force),
                 [this](BangumiCalendar calendar) { showCalendar(std::move(calendar)); });
}

void BangumiSchedulePage::showCalendar(BangumiCalendar calendar) {
    calendar_ = std::move(calendar);
    // The current season jumps to today, even on a reload. Another season keeps the selected day
    // if it has titles.
    if (calendar_->season.isCurrent()) {
        selectedDay_ = today();
    } else if (calendar_->itemsOf(selectedDay_).empty()) {
        selectedDay_ = 1;
        // Runs backwards so that the earliest day with titles is set last: with titles on days 3
        // and 6 it picks 6, then 3. If no day has titles, Monday stays. The filters play no part
        // here.
        for (int weekday = 7; weekday >= 1; --weekday)
            if (!calendar_->itemsOf(weekday).empty())
                selectedDay_ = weekday;
    }
    refresh();
}

std::vector<BangumiSubject> BangumiSchedulePage::itemsOf(int weekday) const {
    // Titles after filtering and sorting, unlike the calendar's own itemsOf; empty until a
    // calendar is loaded.
    return calendar_ ? itemsForDay(*calendar_, weekday, filters_, app<BangumiFollowStore>())
                     : std::vector<BangumiSubject>();
}

void BangumiSchedulePage::refresh() {
    // A weekday matches today only within the current season; in another season the same weekday
    // says nothing about tonight.
    const bool isToday = calendar_ && calendar_->season.isCurrent() && selectedDay_ == today();
    std::vector<BangumiCard> cards;
    for (const BangumiSubject& subject : itemsOf(selectedDay_)) {
        BangumiCard card;
        card.id = subject.id;
        card.title = subject.displayName();
        card.cover = subject.images.mediumUrl();
        // Without a score the card's text stays empty, whereas the detail page shows a dash.
        if (subject.rating.score > 0)
            card.score = QString::number(subject.rating.score, 'f', 1);
        card.isUpcoming = subject.isUpcoming();
        card.isTonight = isToday && !card.isUpcoming;
        card.isWatching = app<BangumiFollowStore>().statusOf(subject.id) == BangumiFollowStatus::watching;
        card.statusLine = statusLine(subject, isToday);
        cards.push_back(std::move(card));
    }
    // The rows are updated before the signal, so a view that reacts to it finds both in step.
    rows_.show(std::move(cards));
    emit changed();
}

QString BangumiSchedulePage::seasonTitle() const {
    // Until a calendar with a label is there, the title is made from the season key.
    if (calendar_ && !calendar_->season.label.isEmpty())
        return calendar_->season.label;
    return titleOfSeasonKey(seasonKey_, app<Clock>().now().date().year());
}

QString BangumiSchedulePage::countText() const {
    size_t total = 0;
    // Counts filtered titles, so hiding dropped ones lowers the total as well as the count of each
    // day.
    for (int weekday = 1; weekday <= 7; ++weekday)
        total += itemsOf(weekday).size();
    return (isFuture() ? QStringLiteral("已公开 %1 部") : QStringLiteral("本周 %1 部更新")).arg(total);
}

QVariantList BangumiSchedulePage::days() const {
    const bool isCurrent = calendar_ && calendar_->season.isCurrent();
    QVariantList days;
    for (int weekday = 1; weekday <= 7; ++weekday) {
        const bool isToday = isCurrent && weekday == today();
        days.append(QVariantMap{{"label", isToday ? QStringLiteral("今天") : weekdayName(weekday)},
                                {"count", int(itemsOf(weekday).size())}});
    }
    return days;
}

void BangumiSchedulePage::selectDay(int weekday) {
    selectedDay_ = weekday;
    refresh();
}

QString BangumiSchedulePage::staleText() const {
    // A calendar that is not stale shows no age, even though its fetch time is known.
    if (!calendar_ || !calendar_->isStale)
        return {};
    return QStringLiteral("数据更新于 ") + formatUpdatedAgo(calendar_->fetchedAt, app<Clock>().now());
}

const BangumiSubject& BangumiSchedulePage::subject(qint64 id) const {
    // Searches the selected day before filtering. The calendar must be loaded and the id must
    // belong to that day. The reference points into calendar_ and ends when that is replaced.
    const auto& items = calendar_->itemsOf(selectedDay_);
    return *std::ranges::find(items, id, &BangumiSubject::id);
}

void BangumiSchedulePage::openDetail(int row) {
    // Goes by id because the rows are filtered and sorted: row 0 need not be the calendar's first
    // title.
    app<Navigator>().open("BangumiDetailPage", {{"subject", QVariant::fromValue(subject(rows_.at(row).id))}});
}

Task<> BangumiSchedulePage::pickWatchStatus(qint64 subjectId) {
    auto& follows = app<BangumiFollowStore>();
    const auto status = follows.statusOf(subjectId);
    // The title is read before the wait, as the calendar may be replaced while the picker is open;
    // afterwards only the id is used.
    const QVariantMap arguments{{"title", subject(subjectId).displayName()},
                                {"status", status ? memberText(*status) : QString()}};
    const QVariant choice = co_await app<Navigator>().open("BangumiWatchStatusPicker", arguments);
    // An invalid choice leaves the mark alone. A valid one that names no status removes it. The
    // rows then follow through the store's signal.
    if (choice.isValid())
        follows.setStatus(subjectId, BangumiFollowStatus::named(choice.toString()));
}

Task<> BangumiSchedulePage::openSeasonPicker() {
    const QVariantMap arguments{{"seasonKey", seasonKey_},
                                {"thisYear", app<Clock>().now().date().year()},
                                {"quarters", seasonNames()}};
    const QVariant choice = co_await app<Navigator>().open("BangumiSeasonPicker", arguments);
    // Without a choice, or with the same season chosen again, the loaded calendar stays.
    if (!choice.isValid() || choice.toString() == seasonKey_)
        co_return;
    seasonKey_ = choice.toString();
    // The old calendar goes before the refresh, so its titles don't stand under the new season's
    // name while loading. Monday is only a starting point; showCalendar settles the day.
    calendar_.reset();
    loading_.reset();
    selectedDay_ = 1;
    refresh();
    loadCalendar(false);
}

Task<> BangumiSchedulePage::openFilterSheet() {
    // The filters travel to the sheet and back in the same form as the stored record, so fromJson
    // replaces unusable values with defaults in both cases.
    const QVariantMap arguments{{"filters", jsonToVariant(filters_.toJson())}};
    const QVariant choice = co_await app<Navigator>().open("BangumiFilterSheet", arguments);
    if (!choice.isValid())
        co_return;
    filters_ = BangumiScheduleFilters::fromJson(variantToJson(choice));
    app<Preferences>().setRecord(filtersKey, filters_.toJson());
    refresh();
}

void BangumiSchedulePage::loadFilters() {
    filters_ = BangumiScheduleFilters::fromJson(app<Preferences>().record(filtersKey, Json::object()));
}
