#include "app/player/core/player_options.h"

QByteArray demuxerOptions() {
    // Many hosts name the segments of a stream like pictures, so names say nothing.
    return "seg_max_retry=5,strict=experimental,allowed_extensions=ALL,extension_picky=0";
}

MpvHandle::Options playerOptions(const MpvHandle::Options& more) {
    MpvHandle::Options options = {
        {"idle", "yes"},
        {"pause", "yes"},
        {"keep-open", "yes"},
        // An end may be a broken connection, and then it is no pause.
        {"keep-open-pause", "no"},
        {"vo", "null"},
        {"audio-display", "no"},
        // Without any sound device the time must pass all the same.
        {"audio-fallback-to-null", "yes"},
        {"network-timeout", "5"},
        {"tls-verify", "yes"},
        {"scale", "bilinear"},
        {"dscale", "bilinear"},
        {"dither", "no"},
        {"hr-seek", "yes"},
        {"hr-seek-framedrop", "no"},
        {"correct-downscaling", "no"},
        {"linear-downscaling", "no"},
        {"sigmoid-upscaling", "no"},
        {"hdr-compute-peak", "no"},
        // The window draws when it is told to, so a picture must not come ahead of its time.
        {"video-timing-offset", "0"},
        {"demuxer-lavf-o", demuxerOptions()},
        // Twice what 8K needs. A small file with a huge picture would take all memory.
        {"vd-lavc-o", "max_pixels=67108864"},
        // In memory, and for what comes over the network only.
        {"cache", "auto"},
        {"cache-secs", "20"},
        {"demuxer-max-bytes", "157286400"},
        {"demuxer-max-back-bytes", "52428800"},
        {"prefetch-playlist", "yes"},
        {"load-unsafe-playlists", "no"},
        {"subs-fallback", "yes"},
        {"subs-with-matching-audio", "yes"},
        {"sub-ass", "yes"},
        {"sub-visibility", "yes"},
        {"secondary-sub-visibility", "yes"},
        {"sub-font", "Noto Sans CJK SC"},
        // As large as the picture asks for, not the player, which can be much higher.
        {"sub-scale-with-window", "no"},
        // What the system's mixer shows.
        {"audio-client-name", "Kivora"},
        // No address may start a program.
        {"ytdl", "no"},
        {"load-scripts", "no"},
        {"load-stats-overlay", "no"},
        {"load-osd-console", "no"},
        {"load-auto-profiles", "no"},
        {"osc", "no"},
        {"osd-level", "0"},
        // Keeps the pitch of voices. Its successor "scaletempo2" writes past its memory in libmpv 0.35 when a
        // media ends at any rate but 1.
        {"af", "scaletempo"},
    };
    options.insert(options.end(), more.begin(), more.end());
#ifdef Q_OS_LINUX
    // Without a sound device libmpv would go on to SDL, which hangs or crashes when two players come and go.
    options.emplace_back("ao", "pulse,alsa");
#endif
    // For machines without a sound device, where looking for one takes a while.
    if (qEnvironmentVariableIsSet("KIVORA_AUDIO_OUTPUT"))
        options.emplace_back("ao", qgetenv("KIVORA_AUDIO_OUTPUT"));
    return options;
}
