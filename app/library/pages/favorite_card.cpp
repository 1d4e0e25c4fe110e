/*
 * Makes the texts of a favourite's card from its record, and sorts and filters the records before
 * cards are made of them. Section and age are both counted from the time the card was built with,
 * so they agree however late they are read.
 */
#include "app/library/pages/favorite_card.h"

#include "app/library/video_sites.h"
#include "app/ui/text/time_labels.h"
#include "platform/text/date_text.h"

QString FavoriteCard::section() const { return dateSection(item_.text("addTime"), now_); }

QString FavoriteCard::label() const {
    return item_.sourceType() == QLatin1String("video") ? platformLabelForUrl(item_.videoUrl())
                                                        : sources_->sourceLabel(item_);
}

QString FavoriteCard::detail() const {
    const QString subtitle = item_.subtitle().trimmed();
    return subtitle.isEmpty() ? item_.description().trimmed().section('\n', 0, 0) : subtitle;
}

QString FavoriteCard::addedText() const {
    const QString ago = formatTimeAgo(item_.text("addTime"), now_);
    return ago.isEmpty() ? ago : QStringLiteral("收藏于 ") + ago;
}

std::vector<LibraryItem> sortedByAddTime(const std::vector<LibraryItem>& favorites) {
    std::vector<std::pair<QString, LibraryItem>> dated;
    dated.reserve(favorites.size());
    for (const LibraryItem& favorite : favorites)
        dated.emplace_back(sortableTime(favorite.text("addTime")), favorite);
    // The times were made sortable once for each record, not at each comparison. Greater text goes
    // first, which puts an empty one last, and the stable sort keeps records of the same time in
    // their given order.
    std::stable_sort(dated.begin(), dated.end(),
                     [](const auto& one, const auto& other) { return one.first > other.first; });
    std::vector<LibraryItem> sorted;
    sorted.reserve(dated.size());
    for (auto& [added, favorite] : dated)
        sorted.push_back(std::move(favorite));
    return sorted;
}

bool matchesQuery(const LibraryItem& favorite, const VideoSources& sources, const QString& query) {
    const QString texts[] = {favorite.title(), favorite.subtitle(), favorite.description(),
                             sources.sourceLabel(favorite)};
    // An empty query is contained in any text and would match every favourite.
    return std::any_of(std::begin(texts), std::end(texts),
                       [&query](const QString& text) { return text.contains(query, Qt::CaseInsensitive); });
}
