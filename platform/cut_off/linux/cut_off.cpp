/*
 * Sets how long data sent on a socket may stay unacknowledged before Linux ends the connection.
 */
#include "platform/cut_off/cut_off.h"

#include <netinet/in.h>
#include <netinet/tcp.h>

void endWhenCutOff(std::intptr_t socket, std::chrono::seconds patience) {
    // The option counts in milliseconds: 30 seconds become 30000.
    const unsigned limit = unsigned(std::chrono::milliseconds(patience).count());
    setsockopt(int(socket), IPPROTO_TCP, TCP_USER_TIMEOUT, &limit, sizeof limit);
}
