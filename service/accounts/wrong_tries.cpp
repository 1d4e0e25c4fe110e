/*
 * Keeps a count and a deadline for each account in memory, so a restart forgets them.
 */
#include "service/accounts/wrong_tries.h"

#include "service/common/message.h"

namespace {

constexpr int mostTries = 10;
constexpr qint64 minuteMs = 60'000;

} // namespace

void WrongTries::refuseTooMany(qint64 userId) const {
    const Tries tries = tries_.value(userId);
    if (tries.number >= mostTries && !tries.minute.hasExpired())
        throw Refusal(429, QStringLiteral("尝试次数过多，请一分钟后再试"));
}

void WrongTries::count(qint64 userId) {
    Tries& tries = tries_[userId];
    if (tries.minute.hasExpired())
        tries.number = 0;
    // The first wrong try starts the minute and the tenth starts it anew. Later ones leave it
    // alone, so the wait ends 60 seconds after the tenth.
    if (++tries.number == 1 || tries.number == mostTries)
        tries.minute.setRemainingTime(minuteMs);
}
