/*
 * Turns screening records into what the page shows, judged against a given moment. load() keeps
 * the raw records, so openDoors() can read them again as time passes without asking the service.
 * It reloads only when a due screening still has no room code.
 */
#include "app/room/lobby/screenings_page.h"

#include "app/room/record/room_api.h"
#include "app/room/record/room_readers.h"
#include "platform/text/date_text.h"

namespace {

std::optional<QDateTime> localTime(const Json& record, const char* key) {
    const auto time = tryParseDateTime(textAt(record, key));
    return time ? std::optional(time->toLocalTime()) : std::nullopt;
}

QString dayText(const QDate& day, const QDate& today) {
    // With today at 6 March, the 7th gives 1 and reads "明天"; the 8th gives 2 and the 5th gives -1,
    // and both are written as dates.
    const qint64 days = today.daysTo(day);
    return days == 0 ? QStringLiteral("今天") : days == 1 ? QStringLiteral("明天") : day.toString("M月d日");
}

} // namespace

Screening readScreening(const Json& record, const QDateTime& now) {
    Screening screening;
    screening.title = roomText(record, "title");
    screening.description = roomText(record, "description");
    screening.cover = roomText(record, "cover_url");
    screening.roomCode = roomText(record, "room_code");
    screening.id = roomText(record, "id");
    const auto opens = localTime(record, "open_at");
    const auto starts = localTime(record, "start_at");
    const auto ends = localTime(record, "end_at");
    if (starts)
        screening.time = dayText(starts->date(), now.date()) + starts->toString(" HH:mm");
    if (starts && ends)
        screening.time += ends->toString(" – HH:mm");
    // Without an end it is never over; at the very minute of the end, 21:35 for 21:35, it still
    // runs.
    const bool isOver = ends && *ends < now;
    screening.isRunning = starts && *starts <= now && !isOver;
    // A record without an opening time counts as due at once, until it is over.
    const bool isDue = !isOver && (!opens || *opens <= now);
    screening.isOpen = isDue && !screening.roomCode.isEmpty();
    screening.lacksRoom = isDue && screening.roomCode.isEmpty();
    // The order decides: a running film is usually open as well, and "放映中" wins. Past the opening
    // time but without a room, the line still names that time.
    screening.state = isOver                ? QStringLiteral("已结束")
                      : screening.isRunning ? QStringLiteral("放映中")
                      : screening.isOpen    ? QStringLiteral("可以入场了")
                      : opens               ? opens->toString("HH:mm 开始入场")
                                            : QString();
    return screening;
}

Task<PagedList<Screening>::Page> ScreeningsPage::load() {
    records_ = co_await app<RoomApi>().listScreenings();
    co_return PagedList<Screening>::Page{read(), true};
}

std::vector<Screening> ScreeningsPage::read() const {
    std::vector<Screening> screenings;
    for (const Json& record : records_)
        screenings.push_back(readScreening(record, app<Clock>().now()));
    return screenings;
}

void ScreeningsPage::openDoors() {
    const std::vector<Screening> screenings = read();
    // Put one by one under their ids, so rows change in place.
    for (const Screening& screening : screenings)
        screenings_.put(screening);
    if (std::ranges::any_of(screenings, &Screening::lacksRoom))
        screenings_.refresh();
}
