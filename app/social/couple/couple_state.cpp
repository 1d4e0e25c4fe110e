/*
 * Turns the service's records into the values that the couple's page shows and works out the
 * countdown to the next anniversary. readBoundCouple() fills in missing names and stores the
 * result of nextAnniversary(), from which the countdown texts are made; without a day they are
 * empty. The current date is passed in, so nothing here reads a clock.
 */
#include "app/social/couple/couple_state.h"

#include "app/core/outside_addresses.h"
#include "platform/text/date_text.h"

CouplePerson readCouplePerson(const Json& record) {
    return {textAt(record, "username"), textAt(record, "email"), textAt(record, "avatar_url")};
}

std::optional<NextAnniversary> nextAnniversary(QDate anniversary, QDate today) {
    if (!anniversary.isValid())
        return std::nullopt;
    const auto inYear = [&anniversary](int year) {
        // Counts on from the first of the month, because QDate(2025, 2, 29) is invalid: 1 February
        // plus 28 days is 1 March in 2025, but 29 February in 2024.
        return QDate(year, anniversary.month(), 1).addDays(anniversary.day() - 1);
    };
    QDate next = inYear(today.year());
    // Today itself still counts, with 0 days left. For 2020-03-06 seen on 2025-03-07, this year's
    // day is over, so the next is 2026-03-06: 364 days away, ordinal 6.
    if (next < today)
        next = inYear(today.year() + 1);
    return NextAnniversary{next, int(today.daysTo(next)), next.year() - anniversary.year()};
}

QString BoundCouple::countdownTitle() const {
    if (!next)
        return {};
    return next->days == 0 ? QStringLiteral("就是今天！纪念日快乐") : QStringLiteral("距离下个纪念日");
}

QString BoundCouple::countdown() const {
    if (!next)
        return {};
    return next->days == 0 ? QStringLiteral("今天") : QStringLiteral("%1 天").arg(next->days);
}

QString BoundCouple::countdownDetail() const {
    if (!next)
        return {};
    return QStringLiteral("%1 · 第 %2 个纪念日").arg(next->date.toString(Qt::ISODate)).arg(next->ordinal);
}

BoundCouple readBoundCouple(const Json& record, const QString& ownName, QDate today) {
    const Json& partner = objectAt(record, "partner");
    BoundCouple couple{.ownName = textAt(record, "current_nickname"),
                       .partnerNickname = textAt(partner, "nickname"),
                       .partner = readCouplePerson(partner),
                       .daysTogether = intAt(record, "days_together"),
                       .isRanked = valueAt(record, "show_in_ranking") == Json(true)};
    if (couple.ownName.isEmpty())
        couple.ownName = ownName;
    // The first name that is not empty wins, and "TA" ends the search, so there is always one to
    // show.
    for (const QString& name : {couple.partnerNickname, couple.partner.username, QStringLiteral("TA")})
        if (couple.partnerName.isEmpty())
            couple.partnerName = name;
    if (const auto day = tryParseDateTime(textAt(record, "anniversary_date")))
        couple.anniversary = day->date();
    couple.next = nextAnniversary(couple.anniversary, today);
    return couple;
}

Separation readSeparation(const Json& record) {
    Separation separation{.partner = readCouplePerson(valueAt(record, "partner")),
                          .hasPartner = valueAt(record, "partner").is_object(),
                          .isCooling = flagAt(record, "is_cooling_period_active"),
                          .remainingDays = intAt(record, "remaining_days")};
    // Without a record initiator stays empty. An empty object does count as a record and names the
    // partner.
    if (record.is_object())
        separation.initiator = flagAt(record, "separated_by_me") ? QStringLiteral("你提出了分手")
                                                                 : QStringLiteral("Ta 提出了分手");
    return separation;
}

bool isDeletedAccountEmail(const QString& email) {
    // Both ends must match; a real address may well begin with the same prefix.
    return email.startsWith(QLatin1String("deleted_")) &&
           email.endsWith('@' + OutsideAddresses::deletedAccountDomain);
}
