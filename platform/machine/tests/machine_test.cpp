#include "platform/machine/machine.h"

#include <gtest/gtest.h>

#include <cstdio>
#include <fstream>

namespace {
std::string outputOf(const char* command) {
    char text[256] = {};
    FILE* pipe = popen(command, "r");
    const size_t size = fread(text, 1, sizeof text, pipe);
    pclose(pipe);
    return {text, size};
}
} // namespace

TEST(Machine, TellsWhatTheSystemTells) {
    std::string systemId;
    std::ifstream("/etc/machine-id") >> systemId;
    if (systemId.empty()) {
        EXPECT_THROW(readMachineFacts(), std::runtime_error);
        return;
    }
    const MachineFacts facts = readMachineFacts();
    EXPECT_EQ(facts.machineId.size(), 32u);
    EXPECT_NE(facts.machineId, systemId) << "the system's own identifier stays on the machine";
    EXPECT_EQ(facts.machineId, readMachineFacts().machineId);
    EXPECT_EQ(facts.computerName, outputOf("printf %s \"$(uname -n)\""));
    EXPECT_EQ(facts.osText, outputOf(". /etc/os-release; printf %s \"$PRETTY_NAME\""));
    EXPECT_TRUE(systemVersionText().starts_with(facts.osText));
}

TEST(Machine, TellsHowMuchMemoryTheProgramTakes) {
    const std::int64_t before = memoryInUse();
    std::string text(100 << 20, 'x');
    // Else the compiler would leave it out.
    const volatile char* const used = text.data();
    EXPECT_GT(memoryInUse() - before, 90 << 20) << *used;
}
