/*
 * Reads the drive's JSON objects for files and folders and turns them into names, flags, watch
 * progress and display texts. The free functions take raw JSON; `QuarkEntry` wraps one shared,
 * constant record and builds its texts from them on each call, caching nothing. Watch state rests
 * on `quarkWatchProgress`, which the watched and in-progress checks share. Names go through the
 * release-name parsers, for titles and labels as well as for the episode order that
 * `sortQuarkEpisodes` gives a list.
 */
#include "app/sources/quark/drive_entries.h"

#include "app/sources/quark/drive_texts.h"
#include "app/sources/quark/release_names.h"
#include "platform/text/text_form.h"

#include <QRegularExpression>

#include <algorithm>

namespace {

// The extensions go into the pattern as they are, so alternatives such as `jpe?g` work. The dot is
// required, and `\z` ties the match to the very end.
QRegularExpression ending(const char* extensions) {
    return QRegularExpression(QStringLiteral("\\.(%1)\\z").arg(QLatin1String(extensions)),
                              QRegularExpression::CaseInsensitiveOption);
}

} // namespace

QString quarkFileId(const Json& entry) { return textForm(valueAt(entry, "fid")); }

QString quarkFileName(const Json& entry) { return textForm(valueAt(entry, "file_name")); }

bool isQuarkFolder(const Json& entry) { return flagAt(entry, "dir"); }

bool isQuarkVideoEntry(const Json& entry) {
    static const QRegularExpression video =
        ending("mp4|mkv|avi|mov|wmv|flv|webm|m4v|mpg|mpeg|3gp|ts|m3u8|rmvb");
    // One sign is enough for a file: the category, the drive's own type or the name. Folders are
    // ruled out first, so one called "Film.mp4" is no video.
    return !isQuarkFolder(entry) &&
           (intAt(entry, "category") == 1 || textAt(entry, "obj_category") == QLatin1String("video") ||
            video.match(quarkFileName(entry)).hasMatch());
}

qint64 quarkFileDuration(const Json& entry) { return intAt(entry, "duration"); }

qint64 quarkLastPlayTime(const Json& entry) { return intAt(valueAt(entry, "last_play_info"), "time"); }

std::optional<QDateTime> quarkLastPlayedAt(const Json& entry) {
    const qint64 time = intAt(valueAt(entry, "last_play_info"), "record_timestamp");
    if (time <= 0)
        return std::nullopt;
    // The drive sends both seconds and milliseconds; as milliseconds the former would lie in 1970.
    constexpr qint64 firstMilliseconds = 100'000'000'000;
    // 1'700'000'000 lies below the bound and becomes 1'700'000'000'000; a value of that size
    // passes unchanged.
    return QDateTime::fromMSecsSinceEpoch(time < firstMilliseconds ? time * 1000 : time);
}

double quarkWatchProgress(const Json& entry) {
    const qint64 duration = quarkFileDuration(entry);
    // An unknown duration gives 0 rather than a division by zero, and a position past the end is
    // held at 1.
    return duration <= 0 ? 0 : std::clamp(double(quarkLastPlayTime(entry)) / double(duration), 0.0, 1.0);
}

bool isQuarkEntryWatched(const Json& entry) { return quarkWatchProgress(entry) >= 0.9; }

bool isQuarkEntryInProgress(const Json& entry) {
    // Excluding watched files keeps the two states apart; a file without a duration has progress 0
    // and so stays in progress once played.
    return quarkLastPlayTime(entry) >= 1 && !isQuarkEntryWatched(entry);
}

bool isPlayableName(const QString& fileName) {
    // Some files have lost their dot.
    static const QRegularExpression video(
        QStringLiteral("(mp4|mkv|avi|mov|wmv|flv|webm|m4v|mpe?g|3gp|ts|m3u8)\\z"),
        QRegularExpression::CaseInsensitiveOption);
    // `rmvb` is not among these endings, so such a file is a video to `isQuarkVideoEntry` yet not
    // playable from its folder.
    return video.match(fileName).hasMatch();
}

QString quarkResolutionLabel(const Json& entry) {
    const QString best = textAt(entry, "video_max_resolution");
    const qint64 width = intAt(entry, "video_width");
    if (best == QLatin1String("4k"))
        return QStringLiteral("4K");
    if (best == QLatin1String("super"))
        return QStringLiteral("1080P");
    if (best == QLatin1String("high"))
        return QStringLiteral("720P");
    // The width decides when the drive's own word is none of the three. The bounds lie a little
    // below 3840, 1920 and 1280, so a slightly narrower picture keeps its label.
    return width >= 3800 ? "4K" : width >= 1900 ? "1080P" : width >= 1200 ? "720P" : QString();
}

bool isDolbyVision(const Json& entry) { return flagAt(entry, "dolby_vision"); }

QString quarkThumbnailUrl(const Json& entry) {
    const QString big = textAt(entry, "big_thumbnail");
    const QString url = big.isEmpty() ? textAt(entry, "thumbnail") : big;
    return url.startsWith(QStringLiteral("http")) ? url : QString();
}

QuarkFileKind quarkFileKind(const QString& fileName) {
    static const std::pair<QRegularExpression, QuarkFileKind> kinds[] = {
        {ending("srt|ass|ssa|vtt|sub"), QuarkFileKind::subtitle},
        {ending("jpe?g|png|gif|webp|bmp|hei[cf]|tiff?"), QuarkFileKind::image},
        {ending("torrent"), QuarkFileKind::torrent},
        {ending("zip|rar|7z|tar|gz"), QuarkFileKind::archive}};
    for (const auto& [pattern, kind] : kinds)
        if (pattern.match(fileName).hasMatch())
            return kind;
    return QuarkFileKind::other;
}

QString quarkFileKindIcon(const QString& fileName) {
    switch (quarkFileKind(fileName)) {
    case QuarkFileKind::subtitle:
        return QStringLiteral("subtitles");
    case QuarkFileKind::image:
        return QStringLiteral("image");
    case QuarkFileKind::torrent:
        return QStringLiteral("link");
    case QuarkFileKind::archive:
        return QStringLiteral("folder_zip");
    case QuarkFileKind::other:
        break;
    }
    return QStringLiteral("insert_drive_file");
}

int compareQuarkEpisodes(const Json& one, const Json& other) {
    return compareEpisodes(numberedName(quarkFileName(one)), numberedName(quarkFileName(other)));
}

void sortQuarkEpisodes(std::vector<Json>& entries) {
    std::vector<std::pair<NumberedName, Json>> numbered;
    numbered.reserve(entries.size());
    for (Json& entry : entries) {
        // The name must be read before the entry is moved from on the next line.
        NumberedName name = numberedName(quarkFileName(entry));
        numbered.emplace_back(std::move(name), std::move(entry));
    }
    // Sorting parsed names beside their entries saves parsing at each comparison, as
    // `compareQuarkEpisodes` would; entries that compare equal keep their order.
    std::stable_sort(numbered.begin(), numbered.end(), [](const auto& one, const auto& other) {
        return compareEpisodes(one.first, other.first) < 0;
    });
    for (size_t place = 0; place < numbered.size(); ++place)
        entries[place] = std::move(numbered[place].second);
}

QString QuarkEntry::title() const {
    if (isFolder())
        return parseMediaTitle(name()).title;
    const EpisodeLabel label = isVideo() ? formatEpisodeLabel(name()) : EpisodeLabel();
    return label.hasTitle ? label.label : name();
}

QString QuarkEntry::countLabel() const {
    return isFolder() ? parseMediaTitle(name()).countLabel() : QString();
}

QStringList QuarkEntry::labels() const {
    const ParsedMediaTitle parsed = parseMediaTitle(name());
    QStringList labels{parsed.countLabel()};
    labels += parsed.tags;
    // A name without a count leaves an empty first label, which must not show.
    labels.removeAll(QString());
    labels.removeDuplicates();
    return labels;
}

QString QuarkEntry::versionLabel() const { return describeVersionTags(name()).label; }

QString QuarkEntry::versionMeta() const {
    return joinFacts(describeVersionTags(name()).tags + QStringList{clock()});
}

QString QuarkEntry::size() const { return formatByteSize(numberAt(record(), "size")); }

QString QuarkEntry::meta() const {
    const Json& updated = valueAt(record(), "updated_at");
    const QString date = formatDriveDate(updated.is_null() ? valueAt(record(), "l_updated_at") : updated);
    if (isVideo())
        return joinFacts({describeWatchProgress(record()), quarkResolutionLabel(record()), size()});
    if (!isFolder())
        return joinFacts({size(), date});
    const QString items = itemCount();
    return joinFacts({items.isEmpty() ? QString() : items + QStringLiteral(" 项"), date});
}

QString QuarkEntry::itemCount() const {
    const Json& items = valueAt(record(), "include_items");
    // A count of 0 is a number and gives "0"; a missing one gives an empty text, which `meta`
    // leaves out.
    return items.is_number() ? QString::number(items.get<qint64>()) : QString();
}

QString QuarkEntry::clock() const { return formatDurationClock(quarkFileDuration(record())); }

QString QuarkEntry::iconName() const {
    return isFolder()  ? QStringLiteral("folder")
           : isVideo() ? QStringLiteral("movie")
                       : quarkFileKindIcon(name());
}

// `place` counts from 0: without an episode in the name, place 6 gives "07". Two is the least
// width, so episode 123 stays "123".
QString QuarkEntry::labelAt(int place) const {
    return QStringLiteral("%1").arg(parseSeasonEpisode(name()).episode.value_or(place + 1), 2, 10,
                                    QChar('0'));
}
