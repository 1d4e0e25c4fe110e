/*
 * Turns the server's JSON items into cards, labels and facts for the screens. mediaCard() puts one
 * card together from the smaller functions, and mediaCards() does so for a whole list in the order
 * given. A year, rating or running time that is not known becomes an empty text. The yes-or-no
 * functions and itemTypesOf() decide which libraries and items belong here and which types to ask
 * for.
 */
#include "app/sources/media_server/media_items.h"

#include "app/sources/media_server/playback_request.h"

namespace {

QString iconFor(const QString& type) {
    if (type == QLatin1String("Series") || type == QLatin1String("Season") ||
        type == QLatin1String("Episode"))
        return QStringLiteral("tv");
    if (type == QLatin1String("BoxSet") || type == QLatin1String("CollectionFolder"))
        return QStringLiteral("video_library");
    // Any other type, an empty one included, gets the film icon.
    return type == QLatin1String("Person") ? QStringLiteral("person") : QStringLiteral("movie");
}

bool hasBackdrop(const Json& item) { return !listAt(item, "BackdropImageTags").empty(); }

QString yearOf(const Json& item) {
    const qint64 year = intAt(item, "ProductionYear");
    return year > 0 ? QString::number(year) : QString();
}

QString seriesLine(const Json& episode) {
    const QString label = seasonAndEpisode(episode);
    const QString name = textAt(episode, "Name");
    // A name that merely repeats the number is left out. Episode 5 of season 2 gives "第2季 第5集"
    // when it is named "第5集", and "第2季 第5集 Pilot" when it is named "Pilot".
    return name.isEmpty() || name == episodeLabel(episode, 0) ? label : label + ' ' + name;
}

} // namespace

MediaCard mediaCard(const Json& item, const EmbyAddresses& addresses, CoverShape shape) {
    MediaCard card;
    const QString type = textAt(item, "Type");
    const bool isEpisode = type == QLatin1String("Episode");
    card.id = textAt(item, "Id");
    card.title = textAt(item, "Name");
    card.subtitle = yearOf(item);
    // An episode goes under the title of its series, and its own name moves to the subtitle.
    // Without a series name it keeps its own name and year.
    if (const QString series = textAt(item, "SeriesName"); isEpisode && !series.isEmpty()) {
        card.subtitle = seriesLine(item);
        card.title = series;
    }
    // The picture of an episode is wide already.
    card.cover = shape == CoverShape::wide && !isEpisode && hasBackdrop(item)
                     ? addresses.itemImage(card.id, "Backdrop", 360, 640)
                     : addresses.poster(card.id);
    card.badge = ratingOf(item);
    card.iconName = iconFor(type);
    // The server counts in percent: 45 becomes 0.45.
    card.progress = numberAt(objectAt(item, "UserData"), "PlayedPercentage") / 100;
    // A copy of the record, so that the card can outlive the answer it came from. Copies of the
    // card share it.
    card.item = std::make_shared<const Json>(item);
    return card;
}

QVariantList mediaCards(const Json& items, const EmbyAddresses& addresses, CoverShape shape) {
    QVariantList cards;
    for (const Json& item : items)
        cards.append(QVariant::fromValue(mediaCard(item, addresses, shape)));
    return cards;
}

bool isVideoLibraryView(const Json& view) {
    // A stated collection type decides alone, whatever the library holds. The item types count
    // only without one, and then a single video type among them is enough.
    if (const Json& type = valueAt(view, "CollectionType"); !type.is_null())
        return type == "movies" || type == "tvshows";
    const QStringList held = textsAt(view, "ItemTypes");
    return std::ranges::any_of(held, [](const QString& type) {
        return QStringList{"Movie", "Episode", "Video", "Series"}.contains(type);
    });
}

bool isPlayableItem(const Json& item) {
    const QString type = textAt(item, "Type");
    const bool isFilm = type == QLatin1String("Movie") || type == QLatin1String("Video");
    // The folder flag is asked of films only; a series passes whatever its flag says.
    return type == QLatin1String("Series") || (isFilm && !flagAt(item, "IsFolder"));
}

bool hasMediaPage(const Json& item) {
    return QStringList{"Movie", "Video", "Series", "Episode"}.contains(textAt(item, "Type"));
}

QString itemTypesOf(const QString& collectionType) {
    // A library of another type, or of none, asks for all four kinds.
    return collectionType == QLatin1String("movies")    ? QStringLiteral("Movie")
           : collectionType == QLatin1String("tvshows") ? QStringLiteral("Series")
                                                        : QStringLiteral("Movie,Series,Episode,Video");
}

QString ratingOf(const Json& item) {
    const double rating = numberAt(item, "CommunityRating");
    return rating > 0 ? QString::number(rating, 'f', 1) : QString();
}

QString runTimeOf(const Json& item) {
    // Caught here, because the sum below gives a text for any number: zero ticks would read "0h
    // 0m".
    if (valueAt(item, "RunTimeTicks").is_null())
        return {};
    // Rounded to whole minutes before it is split, so the minutes cannot come out as 60. 7,530,000
    // milliseconds are 125.5 minutes, which round to 126 and read "2h 6m".
    const qint64 minutes =
        std::llround(double(intAt(item, "RunTimeTicks")) / (60'000.0 * ticksPerMillisecond));
    return QStringLiteral("%1h %2m").arg(minutes / 60).arg(minutes % 60);
}

QVariantMap mediaFacts(const Json& item) {
    return {{"rating", ratingOf(item)},
            {"age", textAt(item, "OfficialRating")},
            {"year", yearOf(item)},
            {"runTime", runTimeOf(item)},
            {"genres", textsAt(item, "Genres").mid(0, 5)}};
}

QString kindAndYear(const Json& item) {
    const QString type = textAt(item, "Type");
    const QString year = yearOf(item);
    // Without a type the year is dropped as well, so the text does not begin with the dot.
    return type.isEmpty() || year.isEmpty() ? type : type + QStringLiteral(" · ") + year;
}

bool isFavoriteItem(const Json& item) { return flagAt(objectAt(item, "UserData"), "IsFavorite"); }

QString episodeLabel(const Json& episode, int position) {
    // Without an "IndexNumber", position 2 gives "第3集".
    return QStringLiteral("第%1集").arg(intAt(episode, "IndexNumber", position + 1));
}

QString seasonAndEpisode(const Json& episode) {
    const qint64 season = intAt(episode, "ParentIndexNumber");
    const QString label = episodeLabel(episode, 0);
    // Season 0 goes without its number too, just as season 1 does.
    return season > 1 ? QStringLiteral("第%1季 ").arg(season) + label : label;
}

QString seasonLabel(const Json& season, int position) {
    const QString name = textAt(season, "Name");
    return name.isEmpty() ? QStringLiteral("第%1季").arg(position + 1) : name;
}

QVariantList castOf(const Json& item, const EmbyAddresses& addresses, int limit) {
    QVariantList cast;
    // The limit counts the actors taken, so directors and writers in the list use up none of it.
    for (const Json& person : listAt(item, "People"))
        if (textAt(person, "Type") == QLatin1String("Actor") && cast.size() < limit)
            cast.append(QVariantMap{{"name", textAt(person, "Name")},
                                    {"role", textAt(person, "Role")},
                                    {"picture", addresses.portrait(textAt(person, "Id"))}});
    return cast;
}
