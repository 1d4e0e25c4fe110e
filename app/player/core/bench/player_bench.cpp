// Plays one 1080p file in the client's video item and in plain mpv, through the same OpenGL, and compares the
// processor time and the time to the first picture.

#include "app/player/core/base_player_core.h"
#include "app/player/core/bench/plain_mpv.h"
#include "platform/mpv/mpv_handle.h"
#include "platform/mpv/mpv_video_item.h"
#include "tests/support/measuring.h"
#include "tests/support/wait_for.h"

#include <QElapsedTimer>
#include <QGuiApplication>
#include <QQuickWindow>

#include <clocale>
#include <cstdio>

namespace {

constexpr QSize windowSize(1280, 720);
constexpr int rounds = 4;
constexpr int roundMilliseconds = 2500;
constexpr int openings = 7;

/// The client's side: a core, and its picture in a window.
class Client {
public:
    Client() {
        window_.resize(windowSize);
        item_.setParentItem(window_.contentItem());
        item_.setSize(windowSize);
        item_.setPlayer(core_->videoOutput());
        core_->videoOutput()->setProperty("ao", "null");
        core_->videoOutput()->setProperty("hwdec", "no");
        window_.show();
        waitUntil([this] { return window_.isExposed(); });
        runFor(500);
    }

    double timeToFirstPicture(const QString& path) {
        bool shown = false;
        const auto connection =
            QObject::connect(core_->videoOutput(), &MpvHandle::playbackRestarted, [&shown] { shown = true; });
        QElapsedTimer timer;
        timer.start();
        core_->open({path});
        QEventLoop loop;
        while (!shown)
            loop.processEvents(QEventLoop::WaitForMoreEvents);
        QObject::disconnect(connection);
        return double(timer.nsecsElapsed()) / 1e6;
    }

    void pause() { waitFor(core_->pause()); }
    void play() { waitFor(core_->play()); }
    void stop() { waitFor(core_->stop()); }

private:
    SystemClock clock_;
    std::unique_ptr<BasePlayerCore> core_ = createPlayerCore(PlayerCore::mediaKit, clock_);
    QQuickWindow window_;
    MpvVideoItem item_;
};

void comparePictures(Client& client, PlainMpv& plain, const QString& path) {
    std::vector<double> ours;
    std::vector<double> theirs;
    for (int i = 0; i < openings; ++i) {
        ours.push_back(client.timeToFirstPicture(path));
        client.stop();
        QElapsedTimer timer;
        timer.start();
        plain.command({"loadfile", path}, "playback-restart");
        theirs.push_back(double(timer.nsecsElapsed()) / 1e6);
        plain.command({"stop"}, "idle");
        runFor(200);
    }
    std::printf("first picture: client %.0f ms, mpv %.0f ms, ratio %.2f\n", median(ours), median(theirs),
                median(ours) / median(theirs));
}

void compareProcessorTime(Client& client, PlainMpv& plain, const QString& path) {
    client.timeToFirstPicture(path);
    client.pause();
    plain.command({"loadfile", path}, "playback-restart");
    plain.command({"set", "pause", "yes"});
    double ours = 0;
    double theirs = 0;
    // In turns, so that whatever else the machine does meets both alike.
    for (int round = 0; round < rounds; ++round) {
        runFor(300);
        client.play();
        ours -= processorTime(getpid());
        runFor(roundMilliseconds);
        ours += processorTime(getpid());
        client.pause();
        runFor(300);
        plain.command({"set", "pause", "no"});
        theirs -= processorTime(plain.processId());
        runFor(roundMilliseconds);
        theirs += processorTime(plain.processId());
        plain.command({"set", "pause", "yes"});
    }
    std::printf("processor time of 10 s: client %.0f ms, mpv %.0f ms, ratio %.2f\n", ours, theirs,
                ours / theirs);
}

} // namespace

int main(int argc, char** argv) {
    QQuickWindow::setGraphicsApi(QSGRendererInterface::OpenGL);
    QGuiApplication application(argc, argv);
    std::setlocale(LC_NUMERIC, "C");
    const QString path = benchFilm();
    Client client;
    PlainMpv plain(windowSize);
    comparePictures(client, plain, path);
    compareProcessorTime(client, plain, path);
}
