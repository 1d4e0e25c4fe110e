#include "platform/cut_off/cut_off.h"

#include <winsock2.h>

namespace {

/// TCP_MAXRT, which not every compiler's headers have.
constexpr int longestRetransmission = 5;

} // namespace

void endWhenCutOff(std::intptr_t socket, std::chrono::seconds patience) {
    const DWORD limit = DWORD(patience.count());
    setsockopt(SOCKET(socket), IPPROTO_TCP, longestRetransmission, reinterpret_cast<const char*>(&limit),
               sizeof limit);
}
