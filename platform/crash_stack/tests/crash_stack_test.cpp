/*
 * Crashes child processes in two ways and checks both the printed stack and the signal that ends
 * them.
 */
#include <gtest/gtest.h>

#include <csignal>

namespace {

// Adding more[1] after the call keeps each frame in use, so the stack really runs out.
int runOver(volatile int* deeper) {
    volatile int more[1000] = {};
    more[0] = *deeper + 1;
    return *deeper < 0 ? 0 : runOver(more) + more[1];
}

} // namespace

TEST(CrashStack, ACrashSaysWhereItWasAndStaysACrash) {
    testing::FLAGS_gtest_death_test_style = "threadsafe";
    const testing::KilledBySignal crashed(SIGSEGV);
    // Every test program asks for the stack by itself.
    EXPECT_EXIT(raise(SIGSEGV), crashed, "Crashed.*\n.*crash_stack_test\\(\\+0x");
    volatile int start = 0;
    EXPECT_EXIT(runOver(&start), crashed, "Crashed.*\n.*crash_stack_test\\(\\+0x");
}
