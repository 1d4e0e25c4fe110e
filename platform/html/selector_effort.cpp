#include "platform/html/selector_effort.h"

#include "platform/async/failure.h"

#include <QCoreApplication>

#include <ctime>

namespace {

using namespace std::chrono_literals;

constexpr auto mostProcessorTime = 3s;
constexpr qsizetype stepsBetweenLooks = 20'000;

/// Of this thread alone: on a busy machine a page may take longer, but does not cost more.
std::chrono::nanoseconds processorTime() {
    timespec time{};
    clock_gettime(CLOCK_THREAD_CPUTIME_ID, &time);
    return std::chrono::seconds(time.tv_sec) + std::chrono::nanoseconds(time.tv_nsec);
}

} // namespace

SelectorEffort::SelectorEffort()
    : end_(processorTime() + mostProcessorTime) {}

void SelectorEffort::lookAtTheClock() {
    nextLook_ = left_ - stepsBetweenLooks;
    // The program ends once all threads have, and then nobody wants to know any more.
    if (left_ < 0 || processorTime() > end_ || QCoreApplication::closingDown())
        throw Failure(QStringLiteral("选择器在这个网页上太费时"));
}
