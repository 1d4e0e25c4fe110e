#include "app/player/core/bench/plain_mpv.h"
#include "platform/mpv/mpv_video_item.h"
#include "tests/support/measuring.h"
#include "tests/support/room_viewer.h"

#include <QGuiApplication>

#include <clocale>
#include <cstdio>

/// A 1080p film in a room, beside the chat, against plain mpv with a picture of the same size: how much more
/// processor time an evening with friends costs.

namespace {

constexpr int rounds = 4;
constexpr int roundMilliseconds = 2500;

} // namespace

int main(int argc, char** argv) {
    QQuickWindow::setGraphicsApi(QSGRendererInterface::OpenGL);
    QGuiApplication application(argc, argv);
    std::setlocale(LC_NUMERIC, "C");
    const QString film = benchFilm();
    TestService service({"--demo"});
    Viewer viewer(service, "demo");
    viewer.window()->resize(1280, 820);
    viewer.enter(makeRoom(service, viewer));
    waitUntil([&] { return viewer.isReady(); });
    // This line moves once in nine seconds of a film of two hours, and here three times a second.
    viewer.context().get<PlayerSettingsProvider>().setShowBottomProgress(false);
    runFor(2000);

    const auto* picture = findIn<MpvVideoItem>(viewer.window()->contentItem());
    const QSize size = picture->size().toSize();
    PlainMpv plain(size);
    plain.command({"loadfile", film}, "playback-restart");
    plain.command({"set", "pause", "yes"});
    double ours = 0;
    double theirs = 0;
    // Without a graphics card the film's pictures need none of them.
    int frames = 0;
    int drawn = 0;
    QObject listener;
    QObject::connect(viewer.window(), &QQuickWindow::frameSwapped, &listener, [&] { ++frames; });
    // In turns, so that whatever else the machine does meets both alike.
    for (int round = 0; round < rounds; ++round) {
        const double from = viewer.player()->position().count() / 1000.0;
        viewer.picture()->setPlaying(true);
        // What shows that it plays fades away.
        runFor(1500);
        ours -= processorTime(getpid());
        const int before = frames;
        runFor(roundMilliseconds);
        ours += processorTime(getpid());
        drawn += frames - before;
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
    std::printf("film in a room, %dx%d: processor time of 10 s: client %.0f ms, mpv %.0f ms, ratio %.2f; "
                "%.0f frames a second\n",
                size.width(), size.height(), ours, theirs, ours / theirs,
                drawn * 1000.0 / rounds / roundMilliseconds);
    return 0;
}
