#pragma once

#include <malloc.h>

/// Lets the system have back what a film or a picture took. To be called before the first thread starts.
inline void returnFreedMemory() {
    // A film has many threads, and each would keep memory of its own once it is over.
    mallopt(M_ARENA_MAX, 2);
    // Left alone, this limit grows with each large piece that is freed, and the next ones stay for ever.
    mallopt(M_MMAP_THRESHOLD, 64 * 1024);
}
