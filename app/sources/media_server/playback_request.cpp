#include "app/sources/media_server/playback_request.h"

#include "app/sources/media_server/emby_addresses.h"

namespace {

Json subtitleProfiles() {
    Json profiles = Json::array();
    for (const char* format : {"ass", "ssa", "subrip", "sub", "pgssub", "DVDSUB", "VOBSUB"})
        profiles.push_back({{"Format", format}, {"Method", "Embed"}});
    for (const char* format : {"subrip", "sub", "ass", "ssa", "vtt", "ass", "ssa"})
        profiles.push_back({{"Format", format}, {"Method", "External"}});
    return profiles;
}

Json codecProfile(const char* codec, const char* profiles, const char* level) {
    const auto condition = [](const char* property, const char* value, const char* test) {
        return Json{{"Property", property}, {"Value", value}, {"Condition", test}, {"IsRequired", false}};
    };
    return {{"Codec", codec},
            {"Type", "Video"},
            {"ApplyConditions", Json::array({condition("IsAnamorphic", "true", "NotEquals"),
                                             condition("VideoProfile", profiles, "EqualsAny"),
                                             condition("VideoLevel", level, "LessThanEqual"),
                                             condition("IsInterlaced", "true", "NotEquals")})}};
}

} // namespace

Json embyDeviceProfile() {
    const Json transcoding{{"Container", "ts"},
                           {"AudioCodec", "aac,mp3,wav,ac3,eac3,flac,opus"},
                           {"VideoCodec", "hevc,h264,mpeg4"},
                           {"BreakOnNonKeyFrames", true},
                           {"Type", "Video"},
                           {"MaxAudioChannels", "6"},
                           {"Protocol", "hls"},
                           {"Context", "Streaming"},
                           {"MinSegments", 2}};
    const Json direct{{"Container", "mov,fmp4,mp3,mpegts,flac,3gp,aac,flv,ogg,wav,mp4,mkv,ts,hls,webm"},
                      {"Type", "Video"},
                      {"VideoCodec",
                       "h263,av1,mpeg4,h264,mpeg1video,mpeg2video,hevc,dvhe,dvh1,h264,hevc,hev1,mpeg4,"
                       "vp8,vp9"},
                      {"AudioCodec", "aac,mp3,wav,ac3,eac3,flac,opus,vorbis,dts,truehd,pcm,alac"}};
    return {{"DeviceProfile",
             {{"SubtitleProfiles", subtitleProfiles()},
              {"CodecProfiles",
               Json::array({codecProfile("h264", "high|main|baseline|constrained baseline", "80"),
                            codecProfile("hevc", "high|main|main 10", "175")})},
              {"MaxStreamingBitrate", 40000000},
              {"TranscodingProfiles", Json::array({transcoding})},
              {"DirectPlayProfiles", Json::array({direct})}}}};
}

Json playbackReport(const EmbyPlayback& playback) {
    using Event = EmbyPlayback::Event;
    Json report{
        {"ItemId", playback.itemId},
        {"MediaSourceId", playback.mediaSourceId},
        {"PositionTicks", playback.position.count() * ticksPerMillisecond},
        {"PlaySessionId", ""},
        {"AudioStreamIndex", 0},
        {"SubtitleStreamIndex", 0},
        {"CanSeek", true},
        {"VolumeLevel", 100},
        {"IsMuted", false},
        {"IsPaused", playback.event != Event::start && (playback.event == Event::stop || playback.isPaused)},
        {"PlaybackRate", 1.0},
        {"PlayMethod", "DirectStream"},
        {"RepeatMode", "RepeatNone"},
        {"SubtitleOffset", 0},
        {"MaxStreamingBitrate", 2147483647},
        {"PlaybackStartTimeTicks", 0}};
    if (playback.event != Event::start)
        report["EventName"] = playback.event == Event::progress ? "timeupdate" : "pause";
    report["PlaylistLength"] = 1;
    return report;
}

const Json& mediaSourceOf(const Json& playbackInfo) {
    static const Json none;
    const Json& sources = listAt(playbackInfo, "MediaSources");
    return sources.empty() ? none : sources.front();
}

Json streamsOf(const Json& mediaSource, const char* type) {
    Json streams = Json::array();
    for (const Json& stream : listAt(mediaSource, "MediaStreams"))
        if (textAt(stream, "Type") == QLatin1String(type) && valueAt(stream, "Index").is_number_integer())
            streams.push_back(stream);
    return streams;
}

QString streamName(const Json& stream) {
    const QString shown = textAt(stream, "DisplayTitle");
    if (!shown.isEmpty())
        return shown;
    const bool isSubtitle = textAt(stream, "Type") == QLatin1String("Subtitle");
    const QString numbered =
        (isSubtitle ? QStringLiteral("字幕 %1") : QStringLiteral("音轨 %1")).arg(intAt(stream, "Index"));
    return textAt(stream, "Title", numbered);
}

qint64 defaultStream(const Json& mediaSource, const char* type) {
    const Json streams = streamsOf(mediaSource, type);
    for (const Json& stream : streams)
        if (flagAt(stream, "IsDefault"))
            return intAt(stream, "Index");
    return streams.empty() ? -1 : intAt(streams.front(), "Index");
}

Json subtitlesOf(const EmbyAddresses& addresses, const QString& itemId, const Json& mediaSource,
                 qint64 chosen) {
    const qint64 shown = chosen < 0 ? defaultStream(mediaSource, "Subtitle") : chosen;
    Json subtitles = Json::array();
    Json last;
    const QString sourceId = textAt(mediaSource, "Id", itemId);
    for (const Json& stream : streamsOf(mediaSource, "Subtitle")) {
        const QString codec = textAt(stream, "Codec").toLower();
        const QString format = codec == QLatin1String("ass")          ? QStringLiteral("ass")
                               : codec.contains(QLatin1String("vtt")) ? QStringLiteral("vtt")
                                                                      : QStringLiteral("srt");
        const qint64 index = intAt(stream, "Index");
        Json subtitle{{"url", addresses.subtitle(itemId, sourceId, index, format)},
                      {"name", streamName(stream)},
                      {"type", format},
                      {"language", textAt(stream, "Language")}};
        if (index == shown)
            last = std::move(subtitle);
        else
            subtitles.push_back(std::move(subtitle));
    }
    if (!last.is_null())
        subtitles.push_back(std::move(last));
    return subtitles;
}

milliseconds startPosition(qint64 resumeTicks, const Json& item) {
    if (resumeTicks > 0)
        return milliseconds((resumeTicks + ticksPerMillisecond / 2) / ticksPerMillisecond);
    const double percentage = numberAt(objectAt(item, "UserData"), "PlayedPercentage");
    const qint64 seconds = intAt(item, "RunTimeTicks") / (1000 * ticksPerMillisecond);
    return std::chrono::seconds(std::max(0ll, std::llround(double(seconds) * percentage / 100)));
}
