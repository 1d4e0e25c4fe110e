#include "platform/crash_stack/crash_stack.h"

#include <execinfo.h>
#include <unistd.h>

#include <csignal>
#include <initializer_list>

namespace {

// Nothing in here may allocate: the crash may have been in the heap.
void onCrash(int signal) {
    constexpr char text[] = "Crashed. Calls, the last one first:\n";
    [[maybe_unused]] const auto written = write(STDERR_FILENO, text, sizeof text - 1);
    void* calls[64];
    backtrace_symbols_fd(calls, backtrace(calls, 64), STDERR_FILENO);
    // The system's own handling is back in place.
    raise(signal);
}

} // namespace

void printStackOnCrash() {
#ifdef __SANITIZE_ADDRESS__
    // It says more by itself.
    return;
#endif
    // The first call loads a library.
    void* call = nullptr;
    backtrace(&call, 1);
    // A stack that has run over has no room left for this.
    static char room[65536];
    const stack_t stack{.ss_sp = room, .ss_flags = 0, .ss_size = sizeof room};
    sigaltstack(&stack, nullptr);
    struct sigaction action {};
    action.sa_handler = onCrash;
    action.sa_flags = SA_ONSTACK | int(SA_RESETHAND) | SA_NODEFER;
    for (const int signal : {SIGSEGV, SIGBUS, SIGFPE, SIGILL, SIGABRT})
        sigaction(signal, &action, nullptr);
}
