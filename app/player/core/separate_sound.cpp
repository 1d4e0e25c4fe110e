#include "app/player/core/separate_sound.h"

#include "platform/text/log.h"

namespace {

constexpr int mostTries = 3;
/// How many seconds the picture may wait for the sound.
constexpr int mostWaits = 5;

} // namespace

SeparateSound::SeparateSound(Clock& clock, MpvHandle& mpv, std::function<bool()> isWanted)
    : clock_(clock)
    , mpv_(mpv)
    , isWanted_(std::move(isWanted))
    , watch_(clock, [this] { look(); }) {}

void SeparateSound::follow(const QString& address) {
    ++run_;
    address_ = address;
    silences_ = tries_ = waits_ = 0;
    if (address.isEmpty())
        watch_.stop();
    else
        watch_.every(1s);
}

void SeparateSound::hope() { tries_ = 0; }

Task<bool> SeparateSound::isHeard() {
    try {
        co_await mpv_.property("audio-pts");
    } catch (const MpvError&) {
        co_return false;
    }
    co_return true;
}

Task<bool> SeparateSound::isPictureHeldUp() {
    try {
        const QVariant isPaused = co_await mpv_.property("pause");
        const QVariant secondsThere = co_await mpv_.property("demuxer-cache-duration");
        co_return !isPaused.toBool() && secondsThere.toDouble() > 1;
    } catch (const MpvError&) {
        co_return false;
    }
}

Task<> SeparateSound::look() {
    const int run = run_;
    const bool standsStill = (co_await mpv_.property("core-idle")).toBool();
    const bool isHeldUp = standsStill && isWanted_() && co_await isPictureHeldUp();
    if (run != run_)
        co_return;
    waits_ = isHeldUp ? waits_ + 1 : 0;
    if (waits_ == mostWaits) {
        // Its host says nothing more, and the player would wait for as long.
        logLine(QStringLiteral("单独的声音没有回应，先播放画面"));
        mpv_.setProperty("aid", QStringLiteral("no"));
    }
    if (standsStill || !isWanted_())
        co_return;
    const bool isThere = co_await isHeard();
    if (run != run_)
        co_return;
    if (isThere) {
        silences_ = tries_ = 0;
    } else if (++silences_ >= 2 && tries_ < mostTries && clock_.elapsed() >= nextTry_) {
        co_await add();
    }
}

Task<> SeparateSound::add() {
    const int run = run_;
    const bool isLast = ++tries_ == mostTries;
    nextTry_ = clock_.elapsed() + 10s;
    try {
        const QVariantList arguments{"audio-add", address_, "select"};
        co_await mpv_.command(arguments);
        if (run != run_)
            co_return;
        logLine(QStringLiteral("单独的声音已重新打开"));
        silences_ = 0;
        // The player would read it from its first byte, and stop the picture for as long as it was on its
        // way.
        mpv_.command({"seek", 0, "relative+exact"});
        removeTracks(false);
    } catch (const MpvError& error) {
        if (run != run_)
            co_return;
        logLine(QStringLiteral("单独的声音无法重新打开: ") + error.message());
        // Where the host gives it and it comes to nothing, it may only be shorter than the picture.
        if (isLast)
            removeTracks(true);
    }
}

Task<> SeparateSound::removeTracks(bool isSelected) {
    const QVariantList tracks = (co_await mpv_.property("track-list")).toList();
    for (const QVariant& item : tracks) {
        const QVariantMap track = item.toMap();
        if (track["type"] == "audio" && track["external-filename"] == address_ &&
            track["selected"].toBool() == isSelected)
            mpv_.command({"audio-remove", track["id"]});
    }
}
