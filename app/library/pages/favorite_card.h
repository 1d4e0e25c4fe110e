#pragma once

#include "app/library/video_sources.h"

#include <QObject>

/// A favourite as its card shows it. The texts are made when the card comes into view.
class FavoriteCard {
    Q_GADGET
    Q_PROPERTY(QString key READ key)
    Q_PROPERTY(QString section READ section)
    Q_PROPERTY(QString title READ title)
    Q_PROPERTY(QString imageUrl READ imageUrl)
    Q_PROPERTY(QString label READ label)
    Q_PROPERTY(QString detail READ detail)
    Q_PROPERTY(QString addedText READ addedText)
    Q_PROPERTY(bool isRoom READ isRoom)

public:
    FavoriteCard() = default;
    FavoriteCard(LibraryItem item, QDateTime now, const VideoSources& sources)
        : item_(std::move(item))
        , now_(std::move(now))
        , sources_(&sources) {}

    const LibraryItem& item() const { return item_; }

    QString key() const { return item_.contentKey(); }
    QString section() const;
    QString title() const { return item_.title().trimmed(); }
    QString imageUrl() const { return item_.imageUrl().trimmed(); }
    /// The source, or the platform of a plain video; empty when that is unknown.
    QString label() const;
    /// The subtitle, or the first line of the description.
    QString detail() const;
    QString addedText() const;
    bool isRoom() const { return item_.sourceType() == QLatin1String("room"); }

private:
    LibraryItem item_;
    QDateTime now_;
    const VideoSources* sources_ = nullptr;
};

/// Newest first; what has no date stands last.
std::vector<LibraryItem> sortedByAddTime(const std::vector<LibraryItem>& favorites);
/// Whether its texts or its source contain the query, whatever the case.
bool matchesQuery(const LibraryItem& favorite, const VideoSources& sources, const QString& query);
