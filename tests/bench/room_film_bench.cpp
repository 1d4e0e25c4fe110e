#include "app/player/core/bench/plain_mpv.h"
#include "platform/mpv/mpv_video_item.h"
#include "tests/support/client_application.h"
#include "tests/support/measuring.h"
#include "tests/support/room_guest.h"

#include <cstdio>

/// A 1080p film in a room, beside the chat, against plain mpv with a picture of the same size: how much more
/// processor time an evening with friends costs, while nothing else moves, with the controls over the film,
/// and with somebody writing.

namespace {

constexpr int rounds = 4;
constexpr int roundMilliseconds = 2500;

struct Comparison {
    Viewer& viewer;
    PlainMpv& plain;

    /// In turns, so that whatever else the machine does meets both alike.
    void run(const char* what) {
        double ours = 0;
        double theirs = 0;
        // Without a graphics card the film's pictures need none of them.
        int frames = 0;
        QObject listener;
        // The same part of the film each time, and no more than plain mpv has of it.
        viewer.picture()->seeking()->onProgressSeek(2000);
        runFor(500);
        for (int round = 0; round < rounds; ++round) {
            const double from = viewer.player()->position().count() / 1000.0;
            viewer.picture()->setPlaying(true);
            // What shows that it plays fades away.
            runFor(1500);
            ours -= processorTime(getpid());
            const auto counting =
                QObject::connect(viewer.window(), &QQuickWindow::frameSwapped, &listener, [&] { ++frames; });
            runFor(roundMilliseconds);
            QObject::disconnect(counting);
            ours += processorTime(getpid());
            viewer.picture()->setPlaying(false);
            // Some parts of a film take longer to decode than others.
            plain.command({"seek", QString::number(from), "absolute+exact"}, "playback-restart");
            plain.command({"set", "pause", "no"});
            runFor(1500);
            theirs -= processorTime(plain.processId());
            runFor(roundMilliseconds);
            theirs += processorTime(plain.processId());
            plain.command({"set", "pause", "yes"});
        }
        std::printf(
            "%-20s processor time of 10 s: client %5.0f ms, mpv %5.0f ms, ratio %.2f; %4.1f whole frames "
            "a second\n",
            what, ours, theirs, ours / theirs, frames * 1000.0 / rounds / roundMilliseconds);
        std::fflush(stdout);
    }
};

} // namespace

int main(int argc, char** argv) {
    ClientApplication application(argc, argv);
    const QString film = benchFilm();
    TestService service({"--demo"});
    Viewer viewer(service, "demo");
    viewer.window()->resize(1280, 820);
    const QString code = makeRoom(service, viewer);
    viewer.enter(code);
    waitUntil([&] { return viewer.isReady(); });
    // This line moves once in nine seconds of a film of two hours, and here three times a second.
    viewer.context().get<PlayerSettingsProvider>().setShowBottomProgress(false);
    runFor(2000);

    const QSize size = findIn<MpvVideoItem>(viewer.window()->contentItem())->size().toSize();
    std::printf("film in a room, %dx%d\n", size.width(), size.height());
    PlainMpv plain(size);
    plain.command({"loadfile", film}, "playback-restart");
    plain.command({"set", "pause", "yes"});
    Comparison comparison{viewer, plain};
    comparison.run("nothing else moves:");

    QTimer pointer;
    QObject::connect(&pointer, &QTimer::timeout, [&] { viewer.picture()->overlay()->showControls(); });
    pointer.start(1000);
    comparison.run("controls shown:");
    pointer.stop();
    viewer.picture()->overlay()->hideControls();

    RoomGuest guest(service, viewer, code);
    QTimer talk;
    QObject::connect(&talk, &QTimer::timeout, [&] { guest.say(QStringLiteral("这一段真好看")); });
    talk.start(2000);
    runFor(6000);
    comparison.run("somebody writes:");
    return 0;
}
