#pragma once

#include <chrono>
#include <cstdint>

/// Has the system end a TCP connection when nothing of what it sent has got through for so long, in place of
/// the quarter of an hour that it would go on trying: on another network a connection is dead without a word.
/// A slow line, or an answer that takes its time, ends nothing; a server that reads nothing of a large upload
/// for so long does.
void endWhenCutOff(std::intptr_t socket, std::chrono::seconds patience);
