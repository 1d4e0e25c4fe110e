#pragma once

#include "app/library/video_sources.h"

#include <QObject>

/// Entries of the history that one card stands for, newest first: the episodes of a show, a film watched from
/// two sources. The texts are made when the card comes into view.
class WatchHistoryGroup {
    Q_GADGET
    Q_PROPERTY(QString key READ key)
    Q_PROPERTY(QString section READ section)
    Q_PROPERTY(QString title READ title)
    Q_PROPERTY(QString imageUrl READ imageUrl)
    Q_PROPERTY(QString sourceType READ sourceType)
    Q_PROPERTY(QString label READ label)
    /// Of its source.
    Q_PROPERTY(QString icon READ icon)
    Q_PROPERTY(QString tone READ tone)
    Q_PROPERTY(QString progressText READ progressText)
    Q_PROPERTY(QString metaText READ metaText)
    Q_PROPERTY(bool hasExpiringLink READ hasExpiringLink)
    Q_PROPERTY(bool isFavorite MEMBER isFavorite)

public:
    std::vector<LibraryItem> entries;
    /// What was saved for the newest of them that was played; null when none was.
    Json progress;
    QDateTime now;
    const VideoSources* sources = nullptr;
    bool isFavorite = false;

    const LibraryItem& newest() const { return entries.front(); }

    QString key() const { return newest().groupKey(); }
    QString section() const;
    QString title() const { return newest().title(); }
    QString imageUrl() const { return newest().imageUrl(); }
    QString sourceType() const { return newest().sourceType(); }
    QString label() const { return sources->sourceLabel(newest()); }
    QString icon() const { return source().icon; }
    QString tone() const { return source().tone; }
    /// How far one has come, or else what there is to say: "第2集 · 5:07", "共 3 条记录", "点击继续观看".
    QString progressText() const;
    QString metaText() const;
    bool hasExpiringLink() const { return newest().hasExpiringLink(); }

private:
    VideoSource source() const;
    QString detailText() const;
};

/// Newest group first, newest entry first in each.
std::vector<WatchHistoryGroup> groupEntries(const std::vector<LibraryItem>& entries);
