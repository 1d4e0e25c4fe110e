#include "tests/support/client_application.h"
#include "tests/support/measuring.h"
#include "tests/support/room_viewer.h"

#include <cstdio>

#include <malloc.h>

/// What stays behind in one client that goes from home into a room with a film and back, again and again:
/// evening_bench [ROUNDS]. Nothing may grow from one round to the next for ever.

int main(int argc, char** argv) {
    // As the client's own main does.
    mallopt(M_ARENA_MAX, 1);
    mallopt(M_MMAP_THRESHOLD, 64 << 10);
    ClientApplication application(argc, argv);
    TestService service({"--demo"});
    Viewer viewer(service, "demo");
    viewer.window()->resize(1280, 820);
    const auto memory = [] { return memoryOf(getpid(), "Private_Dirty"); };
    runFor(3000);
    std::printf("at home: %.0f MiB\n", memory());
    const QString rooms[] = {makeRoom(service, viewer), makeRoom(service, viewer)};
    const int rounds = application.arguments().value(1, "10").toInt();
    for (int round = 1; round <= rounds; ++round) {
        viewer.enter(rooms[round % 2]);
        waitUntil([&] { return viewer.isReady(); });
        runFor(4000);
        const double inRoom = memory();
        viewer.leave();
        waitUntil([&] { return !viewer.page(); });
        runFor(3000);
        std::printf("round %2d: in the room %4.0f MiB, back at home %4.0f MiB\n", round, inRoom, memory());
        std::fflush(stdout);
    }
    return 0;
}
