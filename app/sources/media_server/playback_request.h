#pragma once

#include "platform/clock/clock.h"
#include "platform/text/json.h"

struct EmbyAddresses;

/// What a media server is told about playing, and what its answers mean for the player. A tick is 100 ns.

inline constexpr qint64 ticksPerMillisecond = 10'000;

/// One report about something that is being played.
struct EmbyPlayback {
    enum class Event { start, progress, stop };

    Event event = Event::start;
    QString itemId;
    QString mediaSourceId;
    milliseconds position{};
    bool isPaused = false;
};
Json playbackReport(const EmbyPlayback& playback);

/// What this client plays by itself; the server never has to convert anything.
Json embyDeviceProfile();

/// The first source of an item's playback information; null when there is none.
const Json& mediaSourceOf(const Json& playbackInfo);
/// The number of the stream that the server would choose ("Audio" or "Subtitle"); -1 when there is none.
qint64 defaultStream(const Json& mediaSource, const char* type);
/// The streams of one kind, as the server has them.
Json streamsOf(const Json& mediaSource, const char* type);
/// What a person calls a stream.
QString streamName(const Json& stream);

/// The subtitles of a source: each with "url", "name", "type" ("ass", "vtt" or "srt") and "language". Players
/// show the last one: that is the stream of the number `chosen`, or the one that the server would choose.
Json subtitlesOf(const EmbyAddresses& addresses, const QString& itemId, const Json& mediaSource,
                 qint64 chosen = -1);

/// Where to go on: at the server's position, else at the part that it counts as played.
milliseconds startPosition(qint64 resumeTicks, const Json& item);
