/*
 * Fetches the shared favourites or films page by page; the paged list calls fetchPage() through
 * the function it was given. Each answer also renews partner, total and statistics, which
 * changed() announces together. A failed read() throws before any of them is touched.
 */
#include "app/social/couple/shared_tickets_page.h"

namespace {

constexpr int ticketsOnPage = 20;

QVariantList readStatistics(const Json& counts) {
    const struct {
        const char* key;
        const char* label;
    } tiles[] = {{"current_user_favorites", "我的收藏"},
                 {"partner_favorites", "TA 的收藏"},
                 {"total_combined", "合计"}};
    QVariantList statistics;
    if (counts.is_object())
        for (const auto& tile : tiles)
            statistics.append(
                QVariantMap{{"label", QString::fromUtf8(tile.label)}, {"count", intAt(counts, tile.key)}});
    return statistics;
}

} // namespace

Task<SharedTicketsPage::Tickets::Page> SharedTicketsPage::fetchPage(int page) {
    const QString list = listsMovies_ ? QStringLiteral("movies") : QStringLiteral("favorites");
    const Json answer = co_await read(QStringLiteral("/api/social/couple/shared-%1?page=%2&page_size=%3")
                                          .arg(list)
                                          .arg(page)
                                          .arg(ticketsOnPage));
    const Json& records = listAt(answer, listsMovies_ ? "shared_movies" : "shared_favorites");
    // Taken once, so the tickets of one page are dated against the same moment.
    const QDateTime now = app<Clock>().now();
    Tickets::Page result;
    for (const Json& record : records)
        result.items.push_back(listsMovies_ ? readSharedMovie(record, now) : readSharedFavorite(record, now));
    partner_ = readCouplePerson(objectAt(answer, "partner"));
    statistics_ = readStatistics(valueAt(answer, "statistics"));
    total_ = intAt(answer, "total");
    // Pages count from 1. With a total of 45, page 2 reaches 20 + 20 = 40 and more follows; page 3
    // reaches 40 + 5 = 45 and is the last.
    result.isLast = qint64(page - 1) * ticketsOnPage + qint64(records.size()) >= total_;
    emit changed();
    co_return result;
}
