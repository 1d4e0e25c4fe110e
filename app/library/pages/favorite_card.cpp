#include "app/library/pages/favorite_card.h"

#include "app/ui/text/time_labels.h"
#include "platform/text/date_text.h"

QString FavoriteCard::section() const { return dateSection(item_.text("addTime"), now_); }

QString FavoriteCard::label() const {
    return item_.sourceType() == QLatin1String("video") ? platformLabelForUrl(item_.videoUrl())
                                                        : item_.sourceLabel();
}

QString FavoriteCard::detail() const {
    const QString subtitle = item_.subtitle().trimmed();
    return subtitle.isEmpty() ? item_.description().trimmed().section('\n', 0, 0) : subtitle;
}

QString FavoriteCard::addedText() const {
    const QString ago = formatTimeAgo(item_.text("addTime"), now_);
    return ago.isEmpty() ? ago : QStringLiteral("收藏于 ") + ago;
}

std::vector<LibraryItem> sortedByAddTime(std::vector<LibraryItem> favorites) {
    std::vector<std::pair<qint64, LibraryItem>> dated;
    dated.reserve(favorites.size());
    for (LibraryItem& favorite : favorites) {
        const auto added = tryParseDateTime(favorite.text("addTime"));
        dated.emplace_back(added ? added->toMSecsSinceEpoch() : std::numeric_limits<qint64>::min(),
                           std::move(favorite));
    }
    std::stable_sort(dated.begin(), dated.end(),
                     [](const auto& one, const auto& other) { return one.first > other.first; });
    favorites.clear();
    for (auto& [added, favorite] : dated)
        favorites.push_back(std::move(favorite));
    return favorites;
}

bool matchesQuery(const LibraryItem& favorite, const QString& query) {
    const QString texts[] = {favorite.title(), favorite.subtitle(), favorite.description(),
                             favorite.sourceLabel()};
    return std::any_of(std::begin(texts), std::end(texts),
                       [&query](const QString& text) { return text.contains(query, Qt::CaseInsensitive); });
}
