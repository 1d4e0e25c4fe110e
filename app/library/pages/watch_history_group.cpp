/*
 * Gathers history entries into groups by key and words the card of each group, mostly from its
 * newest entry. groupEntries fills only entries; progress, now, sources and isFavorite have to be
 * set before the texts are asked for.
 */
#include "app/library/pages/watch_history_group.h"

#include "app/ui/text/time_labels.h"
#include "platform/text/amount_text.h"

QString WatchHistoryGroup::section() const { return dateSection(newest().text("updatedAt"), now); }

VideoSource WatchHistoryGroup::source() const {
    // sources must not be null here. A source that is not known gives an empty VideoSource.
    const VideoSource* known = sources->ofRecord(newest());
    return known ? *known : VideoSource();
}

QString WatchHistoryGroup::progressText() const {
    // The first that applies wins: the position in a room entry itself, the saved progress, the
    // number of entries, then the detail.
    if (sourceType() == QLatin1String("room") && newest().position() > 0)
        return QStringLiteral("看到 ") + clockText(newest().position());
    if (const qint64 position = intAt(progress, "position"); position > 0) {
        const QString episode = textAt(progress, "currentEpisode");
        // An episode named like the title would only repeat it, so the position stands alone.
        return episode.isEmpty() || episode == title()
                   ? QStringLiteral("已看 ") + clockText(position)
                   : episode + QStringLiteral(" · ") + clockText(position);
    }
    if (entries.size() > 1)
        return QStringLiteral("共 %1 条记录").arg(entries.size());
    const QString detail = detailText();
    return detail.isEmpty() ? QStringLiteral("点击继续观看") : detail;
}

QString WatchHistoryGroup::detailText() const {
    if (sourceType() == QLatin1String("netdisk")) {
        const double size = numberAt(newest().record(), "size");
        return size > 0 ? sizeText(size, {.mostDigits = 2, .hasBlank = false}) : QString();
    }
    const QString subtitle = newest().subtitle();
    // A subtitle that merely repeats the source label is left out.
    return subtitle == label() ? QString() : subtitle;
}

QString WatchHistoryGroup::metaText() const {
    QStringList parts{formatTimeAgo(newest().text("updatedAt"), now)};
    if (entries.size() > 1)
        parts.append(QStringLiteral("%1 条").arg(entries.size()));
    if (hasExpiringLink())
        parts.append(QStringLiteral("链接可能已失效"));
    parts.removeAll({});
    return parts.join(QStringLiteral(" · "));
}

std::vector<WatchHistoryGroup> groupEntries(const std::vector<LibraryItem>& entries) {
    std::vector<WatchHistoryGroup> groups;
    // Holds indexes and not pointers, since groups may move its elements as it grows. The order of
    // the input is kept, so it must come newest first.
    QHash<QString, size_t> places;
    for (const LibraryItem& entry : entries) {
        const auto known = places.constFind(entry.groupKey());
        if (known == places.cend()) {
            places.insert(entry.groupKey(), groups.size());
            groups.emplace_back().entries.push_back(entry);
        } else {
            groups[*known].entries.push_back(entry);
        }
    }
    return groups;
}
