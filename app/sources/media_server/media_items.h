#pragma once

#include "app/sources/media_server/emby_addresses.h"
#include "platform/text/json.h"

#include <QQmlEngine>

/// A film, series, season or episode as lists show it.
struct MediaCard {
    Q_GADGET
    QML_VALUE_TYPE(mediaCard)
    Q_PROPERTY(QString id MEMBER id CONSTANT)
    Q_PROPERTY(QString title MEMBER title CONSTANT)
    Q_PROPERTY(QString subtitle MEMBER subtitle CONSTANT)
    Q_PROPERTY(QString cover MEMBER cover CONSTANT)
    Q_PROPERTY(QString badge MEMBER badge CONSTANT)
    Q_PROPERTY(QString iconName MEMBER iconName CONSTANT)
    Q_PROPERTY(double progress MEMBER progress CONSTANT)

public:
    QString id;
    QString title;
    QString subtitle;
    QString cover;
    /// The rating.
    QString badge;
    QString iconName;
    /// From 0 to 1.
    double progress = 0;
    /// The server's own record.
    std::shared_ptr<const Json> item;
};

enum class CoverShape { poster, wide };
MediaCard mediaCard(const Json& item, const EmbyAddresses& addresses, CoverShape shape = CoverShape::poster);
QVariantList mediaCards(const Json& items, const EmbyAddresses& addresses,
                        CoverShape shape = CoverShape::poster);

/// Libraries of films and series, not of music.
bool isVideoLibraryView(const Json& view);
/// What a library shows: films and series, no episodes and folders.
bool isPlayableItem(const Json& item);
/// The client has a page for it, or for the series that it belongs to.
bool hasMediaPage(const Json& item);
/// The "IncludeItemTypes" of a library.
QString itemTypesOf(const QString& collectionType);

/// "8.7"; empty without a rating.
QString ratingOf(const Json& item);
/// "2h 5m"; empty when the server does not know it.
QString runTimeOf(const Json& item);
/// Rating, age, year, running time and up to five genres, for MediaFacts.
QVariantMap mediaFacts(const Json& item);
/// "Movie · 2023", for the history.
QString kindAndYear(const Json& item);
bool isFavoriteItem(const Json& item);

/// `position` counts from 0 and stands in for a number that the server does not know.
QString episodeLabel(const Json& episode, int position);
/// "第2季 第5集"; the first season needs no word.
QString seasonAndEpisode(const Json& episode);
QString seasonLabel(const Json& season, int position);
/// At most `limit` people who act in it, for CastRow.
QVariantList castOf(const Json& item, const EmbyAddresses& addresses, int limit = 10);
