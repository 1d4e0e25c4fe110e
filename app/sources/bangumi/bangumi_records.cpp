/*
 * Turns the service's JSON into typed records and back. Reading is lenient: the helpers at the top
 * supply defaults for values of the wrong kind, and list elements that are not objects are
 * dropped. The calendar's season is the exception and can make reading throw. The toJson methods
 * write the same keys that fromJson reads, so a record can be stored and read again; a key changed
 * on one side must be changed on the other.
 */
#include "app/sources/bangumi/bangumi_records.h"

#include "app/library/library_item.h"
#include "platform/async/failure.h"
#include "platform/text/date_text.h"

#include <cmath>

namespace {

// The text comes back trimmed; the fallback is used only where no text can be had.
QString formAt(const Json& record, const char* key, const QString& fallback = {}) {
    return trimmedTextOrNull(valueAt(record, key)).value_or(fallback);
}

/// Stricter than intAt: the text "12.9" is no whole number.
std::optional<qint64> toIntOrNull(const Json& value) {
    // Integers are taken before the double branch, since a double can't hold every whole number
    // above 2^53 and a large id could change.
    if (value.is_number_integer())
        return value.get<qint64>();
    // The limit lies just under the largest qint64, about 9.22e18, because casting a double beyond
    // the range is undefined. The cast cuts the fraction off: the number 12.9 gives 12.
    if (value.is_number() && std::abs(value.get<double>()) < 9.2e18)
        return qint64(value.get<double>());
    // Text must be a whole number in full: "24" gives 24, while "12.9" gives none.
    bool isNumber = false;
    const qint64 number = trimmedTextOrNull(value).value_or(QString()).toLongLong(&isNumber);
    return isNumber ? std::optional(number) : std::nullopt;
}

// For fields where 0 can stand for "not given"; eps, total_episodes and watchers use toIntOrNull
// to keep the two apart.
qint64 toIntOrZero(const Json& value) { return toIntOrNull(value).value_or(0); }

// Writes null for a missing number, so that it is read back as missing and not as 0.
Json orNull(const std::optional<qint64>& number) { return number ? Json(*number) : Json(); }

// Skips elements that are not objects, so the result may be shorter than the list; the order
// stays.
template <class Record> std::vector<Record> recordsAt(const Json& record, const char* key) {
    std::vector<Record> records;
    for (const Json& element : listAt(record, key))
        if (element.is_object())
            records.push_back(Record::fromJson(element));
    return records;
}

template <class Record> Json listOf(const std::vector<Record>& records) {
    // Begins as an array so that no records give an empty list, not null.
    Json list = Json::array();
    for (const Record& record : records)
        list.push_back(record.toJson());
    return list;
}

QStringList tagsOf(const Json& record) {
    QStringList tags;
    // A tag may be an object with a name or plain text: {"name": "SF"} and "SF" both give "SF".
    // The second form is also what toJson writes.
    for (const Json& tag : listAt(record, "tags"))
        tags.append(trimmedTextOrNull(tag.is_object() ? valueAt(tag, "name") : tag).value_or(QString()));
    // Unreadable tags were added as empty texts above; this takes them out together with blank
    // ones.
    tags.removeAll({});
    return tags;
}

} // namespace

BangumiImages BangumiImages::fromJson(const Json& value) {
    // The values fill the members by position. All three are texts, so a swapped pair would
    // compile and show the wrong size.
    return {formAt(value, "large"), formAt(value, "common"), formAt(value, "grid")};
}

BangumiRating BangumiRating::fromJson(const Json& value) {
    return {numberAt(value, "score"), toIntOrZero(valueAt(value, "count")),
            toIntOrZero(valueAt(value, "rank"))};
}

BangumiSubject BangumiSubject::fromJson(const Json& record) {
    BangumiSubject subject;
    subject.id = toIntOrZero(valueAt(record, "id"));
    subject.name = formAt(record, "name");
    subject.nameCn = formAt(record, "name_cn");
    subject.summary = formAt(record, "summary");
    subject.images = BangumiImages::fromJson(valueAt(record, "images"));
    subject.rating = BangumiRating::fromJson(valueAt(record, "rating"));
    subject.airDate = formAt(record, "air_date");
    subject.airWeekday = int(toIntOrZero(valueAt(record, "air_weekday")));
    subject.airTime = formAt(record, "air_time");
    subject.eps = toIntOrNull(valueAt(record, "eps"));
    subject.totalEpisodes = toIntOrNull(valueAt(record, "total_episodes"));
    subject.tags = tagsOf(record);
    subject.info = formAt(record, "info");
    subject.watchers = toIntOrNull(valueAt(record, "watchers"));
    // A title without a status counts as finished, so isUpcoming() is false for it.
    subject.status = formAt(record, "status", QStringLiteral("finished"));
    return subject;
}

Json BangumiSubject::toJson() const {
    const Json covers{{"large", images.large}, {"common", images.common}, {"grid", images.grid}};
    const Json votes{{"score", rating.score}, {"count", rating.count}, {"rank", rating.rank}};
    // A list of pairs that each begin with a text becomes a JSON object. An empty air time is
    // written as null, which reads back as empty.
    return {{"id", id},
            {"name", name},
            {"name_cn", nameCn},
            {"summary", summary},
            {"images", covers},
            {"rating", votes},
            {"air_date", airDate},
            {"air_weekday", airWeekday},
            {"air_time", airTime.isEmpty() ? Json() : Json(airTime)},
            {"eps", orNull(eps)},
            {"total_episodes", orNull(totalEpisodes)},
            {"tags", Json(tags)},
            {"info", info},
            {"watchers", orNull(watchers)},
            {"status", status}};
}

QString BangumiSubject::displayName() const {
    // Trimmed before the test, so a Chinese name of only spaces still falls back to the original
    // name.
    const QString chinese = nameCn.trimmed();
    return chinese.isEmpty() ? name.trimmed() : chinese;
}

BangumiEpisode BangumiEpisode::fromJson(const Json& record) {
    // Filled by position, so the order here must follow the member declarations.
    return {toIntOrZero(valueAt(record, "id")),
            numberAt(record, "sort"),
            formAt(record, "name"),
            formAt(record, "name_cn"),
            formAt(record, "airdate"),
            formAt(record, "duration"),
            formAt(record, "desc")};
}

Json BangumiEpisode::toJson() const {
    return {{"id", id},           {"sort", sort},         {"name", name}, {"name_cn", nameCn},
            {"airdate", airdate}, {"duration", duration}, {"desc", desc}};
}

BangumiSubjectDetail BangumiSubjectDetail::fromJson(const Json& record) {
    // Subject and episodes are read from the same object: the episodes sit beside the subject's
    // own fields, not around a nested subject. toJson builds the same flat form.
    return {BangumiSubject::fromJson(record), recordsAt<BangumiEpisode>(record, "episodes")};
}

Json BangumiSubjectDetail::toJson() const {
    Json record = subject.toJson();
    record["episodes"] = listOf(episodes);
    return record;
}

BangumiSeason BangumiSeason::fromJson(const Json& record) {
    // A missing state becomes "past", so such a season is neither current nor future.
    return {formAt(record, "key"),
            int(toIntOrZero(valueAt(record, "year"))),
            int(toIntOrZero(valueAt(record, "quarter"))),
            formAt(record, "label"),
            formAt(record, "start"),
            formAt(record, "end"),
            formAt(record, "state", QStringLiteral("past"))};
}

Json BangumiSeason::toJson() const {
    return {{"key", key},     {"year", year}, {"quarter", quarter}, {"label", label},
            {"start", start}, {"end", end},   {"state", state}};
}

BangumiCalendarDay BangumiCalendarDay::fromJson(const Json& record) {
    // A missing weekday becomes 0, which the schedule never asks for since it counts from 1 to 7;
    // the titles of such a day stay out of sight.
    return {int(toIntOrZero(valueAt(record, "weekday"))), formAt(record, "label"),
            recordsAt<BangumiSubject>(record, "items")};
}

Json BangumiCalendarDay::toJson() const {
    return {{"weekday", weekday}, {"label", label}, {"items", listOf(items)}};
}

BangumiCalendar BangumiCalendar::fromJson(const Json& record) {
    const Json& season = valueAt(record, "season");
    // Null is let through and gives a season of defaults. Any other value that is not an object,
    // such as a list or a text, is refused, as the calendar can't be trusted to be one.
    if (!season.is_null() && !season.is_object())
        throw Failure(QStringLiteral("排期数据格式不正确"));
    // Only the boolean true marks a calendar as stale; the number 1 or the text "true" does not.
    // An unreadable time leaves fetchedAt empty.
    return {BangumiSeason::fromJson(season), recordsAt<BangumiCalendarDay>(record, "days"),
            tryParseDateTime(formAt(record, "fetched_at")), valueAt(record, "stale") == Json(true),
            formAt(record, "source")};
}

Json BangumiCalendar::toJson() const {
    return {{"season", season.toJson()},
            {"days", listOf(days)},
            {"fetched_at", fetchedAt ? Json(fetchedAt->toString(Qt::ISODateWithMs)) : Json()},
            {"stale", isStale},
            {"source", source}};
}

BangumiCalendar BangumiCalendar::asStale() const {
    // Works on a copy; the calendar it is called on keeps its own flag.
    BangumiCalendar stale = *this;
    stale.isStale = true;
    return stale;
}

const std::vector<BangumiSubject>& BangumiCalendar::itemsOf(int weekday) const {
    // Static because a reference is returned, which must outlive the call. Otherwise the reference
    // points into this calendar and lasts only as long as its days do.
    static const std::vector<BangumiSubject> none;
    // Should a weekday occur twice, the first entry is used.
    const auto day = std::ranges::find(days, weekday, &BangumiCalendarDay::weekday);
    return day == days.end() ? none : day->items;
}
