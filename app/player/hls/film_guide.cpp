/*
 * Reads an HLS list ahead of the player and decides what the player should open instead.
 * readGuide() picks one quality from a master list and reads the parts of the picture and of the
 * sounds beside it. If the film can be led through part by part, GuideWriter writes a new
 * description; otherwise a list that asks for too much is cut down by shortMaster(). In the
 * remaining cases, and after a Failure, the guide is empty and the film's own address stays in
 * use.
 */
#include "app/player/hls/film_guide.h"

#include "app/player/hls/guide_writer.h"
#include "platform/async/in_parallel.h"
#include "platform/text/log.h"

#include <algorithm>

namespace {

/// More than any film has. The player asks for each before it begins.
constexpr size_t mostQualities = 20;

using Reader = std::shared_ptr<const HlsReader>;
/// None where the host does not give it.
using SoundAnswer = Task<std::optional<FilmSound>>;

// A sound that fails or has no parts becomes none, so one bad sound does not cost the film its
// guide.
SoundAnswer readSound(Reader reader, HlsRendition about) {
    try {
        const auto list = co_await reader->list(about.uri);
        std::vector<FilmPart> parts = co_await readParts(reader, list.first, list.second);
        if (!parts.empty())
            co_return FilmSound{about, std::move(parts)};
    } catch (const Failure& error) {
        logLine(QStringLiteral("无法预读声音: ") + error.message());
    }
    co_return std::nullopt;
}

// Takes the tasks by value, so they stay in its own frame even if the caller stops waiting at its
// time limit.
Task<> allOf(std::vector<SoundAnswer> answers) {
    for (const SoundAnswer& answer : answers)
        co_await answer;
}

/// Those that are to be had.
Task<std::vector<FilmSound>> readSounds(Reader reader, Clock* clock, std::vector<HlsRendition> wanted) {
    std::vector<FilmSound> sounds;
    if (wanted.empty())
        co_return sounds;
    std::vector<SoundAnswer> answers;
    for (const HlsRendition& about : wanted)
        answers.push_back(readSound(reader, about));
    // The film begins with this one, and hardly waits for the others.
    const std::optional<FilmSound> first = co_await answers.front();
    // Once the first sound is there, the others get 500 ms more. If it failed, one of them has to
    // replace it, so they get up to 10 s.
    co_await doneWithin(*clock, allOf(answers), first ? 500ms : 10s);
    // Keeps the order of the request and drops what is unfinished or failed: if the second of
    // three is late, the first and third remain.
    for (const SoundAnswer& answer : answers)
        if (answer.isDone())
            if (const std::optional<FilmSound> sound = co_await answer)
                sounds.push_back(*sound);
    co_return sounds;
}

Task<FilmPart> withStart(Reader reader, FilmPart part) {
    part.start = co_await startOf(reader, part);
    co_return part;
}

/// Whether the player can be led through it part by part.
bool isForParts(const Film& film, bool hasSoundsBeside) {
    // areInMp4() is false for an empty list, so front() is reached only with a part present. Parts
    // that are not MP4, or several that lie in byte ranges, need a guide only for their borders,
    // and get one only without sounds beside them.
    if (!areInMp4(film.parts) || (film.parts.front().isOneFile() && film.parts.size() > 1))
        // It does the rest better by itself.
        return film.parts.size() > 1 && !hasSoundsBeside;
    // Sounds are matched to the film part by part: three film parts with a sound of two are
    // refused. Without sounds beside the film this is true.
    return std::ranges::all_of(film.sounds, [&film](const FilmSound& sound) {
        return sound.parts.size() == film.parts.size() && areInMp4(sound.parts);
    });
}

Task<FilmGuide> readGuide(Reader reader, Clock* clock, QString address, QString folder) {
    std::pair<QString, QString> list = co_await reader->list(address);
    std::vector<HlsVariant> qualities;
    HlsVariant variant;
    // If the address is already a media list, the variant stays empty and the list read above is
    // used directly further down.
    if (isHlsMaster(list.first)) {
        qualities = parseHlsMasterPlaylist(list.first, list.second);
        variant = pickHlsVariant(qualities);
    }
    // The player takes the first.
    std::ranges::stable_partition(variant.sounds, &HlsRendition::isDefault);
    Film film;
    if (variant.sounds.empty())
        film.ownSound.emplace();
    std::vector<HlsRendition> beside;
    // A sound without an address, or with the variant's own, is inside the picture's stream; the
    // others have to be read separately.
    for (const HlsRendition& sound : variant.sounds)
        if (sound.uri.isEmpty() || sound.uri == variant.uri)
            film.ownSound = sound;
        else
            beside.push_back(sound);
    // Called before the film's list is read and awaited after it, so the two can overlap.
    const Task<std::vector<FilmSound>> sounds = readSounds(reader, clock, beside);
    if (!variant.uri.isEmpty())
        list = co_await reader->list(variant.uri);
    film.parts = co_await readParts(reader, list.first, list.second);
    // A live stream.
    if (film.parts.empty())
        co_return {};
    film.sounds = co_await sounds;
    // Sounds were named but none could be had. A guide would make the film silent, so the player
    // gets the original address.
    if (film.sounds.empty() && !beside.empty())
        co_return {};

    FilmGuide guide;
    GuideWriter writer(folder);
    if (isForParts(film, !beside.empty())) {
        const auto explored = [reader](FilmPart part) { return withStart(reader, part); };
        film.parts = co_await inParallel(8, film.parts, explored);
        // A single part is written only if its start is known, and a start of 0 counts as known.
        // Several parts are written in any case.
        if (film.parts.size() > 1 || film.parts.front().start)
            guide.address = writer.write(film);
    }
    // Sounds or subtitles beside the film are enough, or more than 20 qualities: 20 still pass, 21
    // do not.
    const bool asksForTooMuch =
        !beside.empty() || !variant.subtitles.empty() || qualities.size() > mostQualities;
    if (guide.address.isEmpty() && asksForTooMuch)
        guide.address = shortMaster(variant, film);
    if (guide.address.isEmpty())
        co_return {};
    // Moves the parts out of the film, so this must come after write() and shortMaster(). They are
    // shared because the subtitles need them later, when they are fetched.
    const auto parts = std::make_shared<const std::vector<FilmPart>>(std::move(film.parts));
    for (const HlsRendition& about : variant.subtitles)
        if (!about.uri.isEmpty())
            guide.subtitles.push_back(subtitlesOf(reader, about, parts, writer.newFile(".vtt")));
    co_return guide;
}

} // namespace

// Looks anywhere in the address and ignores case, so "film.M3U8?x=1" counts as well.
bool mayNeedGuide(const QString& address) { return address.contains(".m3u8", Qt::CaseInsensitive); }

Task<FilmGuide> filmGuide(HttpClient* http, Clock* clock, QString address, HttpHeaders headers,
                          QString folder) {
    if (!mayNeedGuide(address))
        co_return {};
    try {
        // Awaited inside the try, since a failure of the task comes out at co_await.
        co_return co_await readGuide(std::make_shared<const HlsReader>(http, address, headers), clock,
                                     address, folder);
    } catch (const Failure& error) {
        // The player says it better.
        logLine(QStringLiteral("无法预读播放列表: ") + error.message());
    }
    co_return {};
}
