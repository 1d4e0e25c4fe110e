/*
 * Puts six people into one call and measures the first one's client: processor time and added
 * memory over ten seconds, then the delay from person 0 to person 1. Memory is first read before
 * anybody calls, so the difference is what the call adds.
 */
#include "tests/support/measuring.h"
#include "tests/voice/people.h"

#include <QCoreApplication>

#include <cstdio>

/// What a call of six costs one of them, and how late they hear each other.

int main(int argc, char** argv) {
    QCoreApplication application(argc, argv);
    constexpr int people = 6;
    constexpr int seconds = 10;
    TestService service;
    const QString room = openRoom(service, people);
    SoundSystem sounds(people);
    std::vector<std::unique_ptr<Person>> all;
    for (int i = 0; i < people; ++i)
        all.push_back(std::make_unique<Person>(service, sounds, i, room));
    const qint64 watched = all.front()->processId();
    const double before = memoryOf(watched);
    for (const auto& person : all) {
        person->does("call");
        person->tells("joined");
    }
    // Leaves the start of the calls out of the processor time.
    runFor(5000);
    const double used = processorTime(watched);
    runFor(seconds * 1000);
    // With processor time in milliseconds, 1500 over 10 seconds gives 1500 / 100, 15 percent.
    std::printf("voice: with %d people each client takes %.1f %% of one core and %.0f MB more memory\n",
                people, (processorTime(watched) - used) / (seconds * 10), memoryOf(watched) - before);

    std::vector<double> delays;
    for (int i = 0; i < 11; ++i) {
        if (const auto delay = sounds.delay(0, 1))
            delays.push_back(*delay);
        runFor(1000);
    }
    // A beep that did not arrive is left out; without a single one there is no median to print.
    if (delays.empty())
        return 1;
    std::printf("voice: a word takes %.0f ms from mouth to ear (%.0f to %.0f)\n", median(delays),
                percentile(delays, 0), percentile(delays, 1));
    return 0;
}
