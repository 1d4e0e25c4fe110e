/*
 * Loads the viewing records and their totals in one request, words them for display, and deletes
 * single records after a confirmation. load() fills totals_ and hands the records to records_. A
 * deletion does not load again: applyRecordDeleted takes the record's share off the totals and
 * removes its row, so its arithmetic has to agree with how the service counts.
 */
#include "app/library/pages/viewing_archive_page.h"

#include "app/core/api_client.h"
#include "app/core/notices.h"
#include "platform/text/date_text.h"
#include "platform/text/log.h"

QString WatchRecord::id() const {
    const Json& id = valueAt(record, "id");
    // Only a numeric id counts; one of another type gives an empty string.
    return id.is_number() ? QString::number(intAt(record, "id")) : QString();
}

QString WatchRecord::title() const {
    const QString name = textAt(record, "video_name", QStringLiteral("未知影片"));
    // The stored number counts from 0, so 1 reads 第 2 集. A 0 gets no number, as isEpisode() asks
    // for more than 0.
    return isEpisode() ? name + QStringLiteral(" · 第 %1 集").arg(intAt(record, "episode") + 1) : name;
}

QString WatchRecord::detail() const {
    const QString date = ViewingArchivePage::dateLabel(textAt(record, "watch_date"), now);
    // Rounded to the nearest minute: 90 seconds give 2, and 20 seconds give 0.
    const qint64 minutes = std::llround(numberAt(record, "watch_seconds") / 60);
    const QString watched =
        isFinished() ? QStringLiteral("%1 分钟") : QStringLiteral("看了 %1 分钟 · 未看完");
    return (date.isEmpty() ? date : date + QStringLiteral(" · ")) + watched.arg(minutes);
}

bool WatchRecord::isOfThisMonth() const {
    const auto date = tryParseDateTime(textAt(record, "watch_date"));
    // The year is compared too, so the same month of last year does not count. A date that cannot
    // be parsed is not of this month.
    return date && date->date().year() == now.date().year() && date->date().month() == now.date().month();
}

ViewingArchivePage::ViewingArchivePage()
    : records_([this](int) { return load(); },
               [](const WatchRecord& one) {
                   // One that the service gave no id is told apart by what it says.
                   return one.id().isEmpty() ? jsonText(one.record) : one.id();
               }) {}

Task<PagedList<WatchRecord>::Page> ViewingArchivePage::load() {
    Json stats;
    // The exact cause goes to the log, while the list receives one general message for every
    // Failure.
    try {
        const HttpReply reply = co_await app<ApiClient>().get("/api/watch/stats");
        if (reply.status != 200)
            throw Failure(QString::number(reply.status));
        stats = reply.json().value_or(Json());
        if (!stats.is_object())
            throw Failure(QStringLiteral("不是 JSON"));
    } catch (const Failure& failure) {
        logLine(QStringLiteral("加载观影档案失败: ") + failure.message());
        throw Failure(QStringLiteral("暂时拿不到观影档案，稍后再试"));
    }
    // Set only after the reply has passed its checks, so a failed load keeps the former totals.
    totals_ = {.seconds = intAt(stats, "total_seconds"),
               .finished = intAt(stats, "total_count"),
               .together = intAt(stats, "together_count"),
               .month = intAt(stats, "month_count")};
    emit totalsChanged();
    // The one reply holds all records, so there is no further page to ask for.
    PagedList<WatchRecord>::Page page{.isLast = true};
    for (const Json& record : listAt(stats, "records"))
        page.items.push_back({record, app<Clock>().now()});
    co_return page;
}

// id is taken by value because the coroutine goes on after remove() has returned, when a reference
// could be dangling.
Task<> ViewingArchivePage::confirmDeleteRecord(QString id) {
    auto& notices = app<Notices>();
    const bool isConfirmed = co_await notices.confirmDeleting(
        QStringLiteral("删除记录"), QStringLiteral("确定要删除这条观影记录吗？此操作无法撤销。"));
    if (!isConfirmed)
        co_return;
    try {
        const HttpReply reply = co_await app<ApiClient>().remove("/api/watch/records/" + id);
        if (reply.status == 200)
            applyRecordDeleted(id);
        else
            notices.showErrorToast(QStringLiteral("删除失败（%1）").arg(reply.status));
    } catch (const Failure& failure) {
        notices.showErrorToast(QStringLiteral("删除失败: ") + failure.message());
    }
}

void ViewingArchivePage::applyRecordDeleted(const QString& id) {
    for (int row = 0; row < records_.count(); ++row) {
        const WatchRecord deleted = records_.at(row);
        if (deleted.id() != id)
            continue;
        // An unfinished record takes off only its seconds, since the other three terms are 0 for
        // it. The booleans subtract as 1 or 0.
        totals_.seconds -= intAt(deleted.record, "watch_seconds");
        totals_.finished -= deleted.isFinished();
        totals_.together -= deleted.wasTogether();
        totals_.month -= deleted.isFinished() && deleted.isOfThisMonth();
        emit totalsChanged();
        records_.remove(id);
        return;
    }
}

std::pair<QString, QString> ViewingArchivePage::durationParts(qint64 seconds) {
    // 3569 seconds stay 59 minutes, 5400 give 1.5 hours and 7200 give 2. From ten hours on the
    // decimal is dropped, so 37800 seconds, or 10.5 hours, read 11.
    const qint64 minutes = std::llround(double(seconds) / 60);
    if (minutes < 60)
        return {QString::number(minutes), QStringLiteral("分钟")};
    const double hours = double(seconds) / 3600;
    const bool isWhole = hours >= 10 || hours == std::floor(hours);
    return {isWhole ? QString::number(std::llround(hours)) : QString::number(hours, 'f', 1),
            QStringLiteral("小时")};
}

QString ViewingArchivePage::dateLabel(const QString& date, const QDateTime& now) {
    const auto parsed = tryParseDateTime(date);
    if (!parsed)
        return date;
    const QDate day = parsed->date();
    // Counts calendar days, not spans of 24 hours: ten minutes before midnight is 昨天 soon after
    // it. A future date gives a negative number and is written out.
    const qint64 daysBack = day.daysTo(now.date());
    if (daysBack == 0)
        return QStringLiteral("今天");
    if (daysBack == 1)
        return QStringLiteral("昨天");
    return day.toString(day.year() == now.date().year() ? QStringLiteral("M月d日")
                                                        : QStringLiteral("yyyy.M.d"));
}
