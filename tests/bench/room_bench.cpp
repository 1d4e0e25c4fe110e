/*
 * Puts two clients into one room and samples how far apart they play after joining, after a seek
 * and after an arrow key. Commands then times single actions of the owner until the member has
 * followed. Last, the owner leaves and the member stays among fifty guests while its memory and
 * frame rate are printed each minute. The owner has to be in the room and ready before the member
 * enters, and both have to be ready before anything is sampled.
 */
#include "app/player/page/player_seeking.h"
#include "app/room/session/room_state.h"
#include "tests/support/client_application.h"
#include "tests/support/measuring.h"
#include "tests/support/room_guest.h"

#include <QElapsedTimer>

#include <cstdio>

/// How closely two whole clients on one machine follow each other, and whether a full room slows one down.
/// With a number of minutes it stays in the full room for so long: room_bench [MINUTES].

namespace {

void print(const char* what, const std::vector<double>& values, const char* note) {
    std::printf("%-34s median %6.0f ms   95%% %6.0f ms   %s\n", what, median(values),
                percentile(values, 0.95), note);
    // A run can last many minutes; without the flush a redirected output would show its lines only
    // late.
    std::fflush(stdout);
}

/// From the moment the owner's page hears of it to the moment the member's player has been told.
struct Commands {
    // Commands{owner, member} fills these by position, so swapping the two would still compile and
    // turn the roles around.
    Viewer& owner;
    Viewer& member;

    // Runs act and gives the milliseconds from the owner's first signal until hasArrived holds.
    // The clock does not start with the call itself, so act has to cause at least one of the four
    // signals below; there is no time limit. Later signals of the same command leave the running
    // clock alone.
    double measure(const std::function<void()>& act, const std::function<bool()>& hasArrived) {
        QElapsedTimer time;
        RoomPlayer* heard = owner.page()->player();
        const auto start = [&] {
            if (!time.isValid())
                time.start();
        };
        QObject listener;
        QObject::connect(heard, &RoomPlayer::playingChanged, &listener, start);
        QObject::connect(heard, &RoomPlayer::seekStarted, &listener, start);
        QObject::connect(heard, &RoomPlayer::speedChanged, &listener, start);
        QObject::connect(heard, &RoomPlayer::episodeWanted, &listener, start);
        act();
        // Sleeps until events come and checks after each batch, so no polling interval is added to
        // the result.
        while (!time.isValid() || !hasArrived())
            QCoreApplication::processEvents(QEventLoop::WaitForMoreEvents);
        return double(time.nsecsElapsed()) / 1e6;
    }

    void run() {
        std::vector<double> plays, pauses, seeks, arrows, speeds, episodes;
        int episode = 0;
        for (int round = 0; round < 12; ++round) {
            pauses.push_back(measure([&] { owner.picture()->setPlaying(false); },
                                     [&] { return !member.player()->isPlaying(); }));
            runFor(700);
            plays.push_back(measure([&] { owner.picture()->setPlaying(true); },
                                    [&] { return member.player()->isPlaying(); }));
            runFor(700);
            // Goes through 30, 40, 50, 60 and 70 s and then starts again, so two rounds in a row
            // never seek to the same place.
            const milliseconds target = (30 + 10 * (round % 5)) * 1000ms;
            seeks.push_back(
                measure([&] { owner.picture()->seeking()->onProgressSeek(double(target.count())); },
                        [&] { return std::chrono::abs(member.player()->position() - target) < 1s; }));
            runFor(1500);
            // Taken before the key, since the owner's position jumps with it: from 42 s the member
            // has to come within a second of 52 s. The tolerance also covers what is played
            // meanwhile.
            const milliseconds ahead = owner.player()->position() + 10s;
            arrows.push_back(
                measure([&] { owner.picture()->seeking()->seekBy(10s, {}); },
                        [&] { return std::chrono::abs(member.player()->position() - ahead) < 1s; }));
            runFor(1500);
            // Alternates so that each round changes the speed of the one before. Both values are
            // exact in binary, which lets the arrival be checked with ==, and the last round
            // leaves 1.0.
            const double speed = round % 2 ? 1.0 : 1.25;
            speeds.push_back(measure([&] { owner.picture()->setSpeed(speed); },
                                     [&] { return member.picture()->speed() == speed; }));
            runFor(300);
        }
        for (int round = 0; round < 6; ++round) {
            // Goes 1, 0, 1, 0, 1, 0, so every jump leads to another episode; the room needs at
            // least two.
            episode = 1 - episode;
            episodes.push_back(measure([&] { owner.picture()->jumpToEpisode(episode); },
                                       [&] { return member.room().episodeIndex() == episode; }));
            waitUntil([&] { return owner.isReady() && member.isReady(); });
        }
        print("pause", pauses, "others 255 ms");
        print("play", plays, "others 129 ms");
        print("seek, until the picture is there", seeks, "others 101 ms");
        print("arrow key, the same", arrows, "");
        print("speed", speeds, "");
        print("episode", episodes, "");
    }
};

// One sample every 100 ms: 50 of them cover about five seconds of playing.
std::vector<double> distances(const Viewer& owner, const Viewer& member, int samples) {
    std::vector<double> values;
    for (int sample = 0; sample < samples; ++sample) {
        runFor(100);
        values.push_back(double(apart(owner, member).count()));
    }
    return values;
}

/// Fifty others, of whom one says twenty things a second.
void stayInFullRoom(TestService& service, Viewer& viewer, const QString& code, int minutes) {
    std::vector<std::unique_ptr<RoomGuest>> others;
    for (int other = 0; other < 50; ++other)
        others.push_back(std::make_unique<RoomGuest>(service, viewer, code));
    // Declared after the guests, so that it is destroyed, and stops, before the guest its timeout
    // uses.
    QTimer talk;
    int line = 0;
    QObject::connect(&talk, &QTimer::timeout,
                     [&] { others[0]->say(QStringLiteral("第 %1 句").arg(++line)); });
    talk.start(50);
    int frames = 0;
    QObject listener;
    QObject::connect(viewer.window(), &QQuickWindow::frameSwapped, &listener, [&] { ++frames; });
    for (int minute = 1; minute <= minutes; ++minute) {
        // Counted afresh each minute: 1800 frames in the 60 s are printed as 30.0 a second.
        frames = 0;
        runFor(60'000);
        std::printf("full room, minute %2d: %5.0f MiB, %4.1f frames a second\n", minute, memoryOf(getpid()),
                    frames / 60.0);
        std::fflush(stdout);
    }
}

} // namespace

int main(int argc, char** argv) {
    ClientApplication application(argc, argv);
    TestService service({"--demo"});
    Viewer owner(service, "demo");
    Viewer member(service, "xiaoyu");
    const QString code = makeRoom(service, owner);
    owner.enter(code);
    waitUntil([&] { return owner.isReady(); });
    member.enter(code);
    waitUntil([&] { return member.isReady(); });
    runFor(2000);
    print("apart after joining", distances(owner, member, 50), "others 40 ms, 95% 124 ms");
    owner.picture()->seeking()->onProgressSeek(60'000);
    runFor(3000);
    print("apart after a seek", distances(owner, member, 50), "others 40 ms, 95% 124 ms");
    waitFor(owner.picture()->seeking()->seekBy(10s, {}));
    runFor(1000);
    print("apart after an arrow key", distances(owner, member, 50), "");
    Commands{owner, member}.run();
    owner.leave();
    // Without an argument this is one minute; text that is no number becomes 0 and skips the
    // measuring loop.
    stayInFullRoom(service, member, code, application.arguments().value(1, "1").toInt());
    return 0;
}
