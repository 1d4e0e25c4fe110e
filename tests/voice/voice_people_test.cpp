/*
 * Leads three people through one call: two talk, one mutes, a third comes late, loses his headset
 * and is killed, and the others leave. The steps build on each other, since each relies on who is
 * in the call by then. Sound is checked by each person's own tone, state by the lines the clients
 * print.
 */
#include "tests/voice/people.h"

#include <gtest/gtest.h>

namespace {

bool hears(SoundSystem& sounds, int person, int other) {
    // The limits for hearing and silence lie apart, so a value such as 0.003 counts as neither and
    // the wait goes on.
    return waitUntil([&] { return sounds.loudness(person, SoundSystem::toneOf(other)) > 0.004; });
}
bool hearsNothingOf(SoundSystem& sounds, int person, int other) {
    return waitUntil([&] { return sounds.loudness(person, SoundSystem::toneOf(other)) < 0.002; });
}

} // namespace

TEST(VoicePeople, TalkMuteComeLateAndVanish) {
    TestService service;
    const QString room = openRoom(service, 3);
    SoundSystem sounds(3, 2);
    Person first(service, sounds, 0, room);
    Person second(service, sounds, 1, room);
    for (Person* person : {&first, &second}) {
        person->does("call");
        ASSERT_TRUE(person->tells("joined"));
    }
    EXPECT_TRUE(hears(sounds, 0, 1));
    EXPECT_TRUE(hears(sounds, 1, 0));
    EXPECT_TRUE(second.tells("offer 1"));
    EXPECT_TRUE(first.lines().filter("offer").isEmpty()) << "the one with the higher id calls";

    second.does("mute");
    EXPECT_TRUE(hearsNothingOf(sounds, 0, 1));
    // The command switches, so the second one opens the microphone again.
    second.does("mute");

    Person third(service, sounds, 2, room);
    third.does("call");
    ASSERT_TRUE(third.tells("joined"));
    for (const auto& [person, other] : {std::pair(0, 2), {2, 0}, {1, 2}, {2, 1}, {0, 1}, {1, 0}})
        EXPECT_TRUE(hears(sounds, person, other)) << person << " does not hear " << other;

    sounds.pullOutHeadset();
    EXPECT_TRUE(third.tells("error")) << "else his loudspeakers would be recorded";
    third.does("call");
    // The earlier "joined" lies before the "error" already found, so only a new one counts.
    EXPECT_TRUE(third.tells("joined")) << "who begins with what there is keeps it";
    third.isKilled();
    EXPECT_TRUE(hearsNothingOf(sounds, 0, 2));
    EXPECT_TRUE(hears(sounds, 0, 1)) << "the others talk on";

    EXPECT_EQ(sounds.listenersAt(0), 1);
    // The same command that joins also hangs up.
    first.does("call");
    ASSERT_TRUE(first.tells("idle"));
    EXPECT_TRUE(waitUntil([&] { return sounds.listenersAt(0) == 0; })) << "the microphone stays open";
    second.does("leave");
    EXPECT_TRUE(waitUntil([&] { return sounds.listenersAt(1) == 0; })) << "the program's end leaves it open";
}
