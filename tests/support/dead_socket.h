#pragma once

#include <QtGlobal>

#include <linux/filter.h>
#include <sys/socket.h>

/// Whatever comes for it vanishes without a word, as after a change of network.
inline void makeDead(qintptr socket) {
    sock_filter dropAll{BPF_RET | BPF_K, 0, 0, 0};
    const sock_fprog filter{1, &dropAll};
    setsockopt(int(socket), SOL_SOCKET, SO_ATTACH_FILTER, &filter, sizeof filter);
}
