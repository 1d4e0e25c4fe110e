/*
 * Compares two names from the front, a run of digits as one number and everything else letter by
 * letter without case. Both views shrink in step until a difference decides or one of them is used
 * up.
 */
#include "platform/text/natural_order.h"

namespace {

// ASCII digits only, since compareNumbers relies on the order of their codes.
bool isDigit(QChar letter) { return letter >= '0' && letter <= '9'; }

int sign(qsizetype difference) { return difference < 0 ? -1 : difference > 0; }

/// The number that a name goes on with, which it then stands behind.
QStringView takeNumber(QStringView& name) {
    const auto end = std::ranges::find_if_not(name, isDigit);
    const QStringView number(name.begin(), end);
    name = QStringView(end, name.end());
    return number;
}

// Works on the digits themselves, so no length overflows. Without leading zeros the longer number
// is the greater, and equal lengths compare digit by digit. Equal values put fewer zeros first:
// "1" before "01".
int compareNumbers(QStringView one, QStringView other) {
    const auto valueOf = [](QStringView digits) {
        while (digits.size() > 1 && digits.front() == '0')
            digits = digits.sliced(1);
        return digits;
    };
    const QStringView first = valueOf(one);
    const QStringView second = valueOf(other);
    if (first.size() != second.size())
        return sign(first.size() - second.size());
    const int order = first.compare(second);
    return order != 0 ? order : sign(one.size() - other.size());
}

} // namespace

int naturalCompare(QStringView one, QStringView other) {
    for (bool isAtStart = true; !one.isEmpty() && !other.isEmpty(); isAtStart = false) {
        const bool isNumber = isDigit(one.front());
        if (isNumber && isDigit(other.front())) {
            // A difference in zeros also decides at once: "a1c" comes before "a01b", whatever
            // follows.
            if (const int order = compareNumbers(takeNumber(one), takeNumber(other)); order != 0)
                return order;
            continue;
        }
        // Inside a name a number ends the word before it, and the shorter word comes first.
        if (!isAtStart && isNumber != isDigit(other.front()))
            return isNumber ? -1 : 1;
        const QChar first = one.front().toLower();
        const QChar second = other.front().toLower();
        if (first != second)
            return first < second ? -1 : 1;
        one = one.sliced(1);
        other = other.sliced(1);
    }
    return sign(one.size() - other.size());
}
