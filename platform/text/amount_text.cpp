#include "platform/text/amount_text.h"

#include <algorithm>

namespace {

QString twoDigits(qint64 number) { return QStringLiteral("%1").arg(number, 2, 10, QChar('0')); }

} // namespace

QString sizeText(double bytes, const SizeStyle& style) {
    static const char* const units[] = {"B", "KB", "MB", "GB", "TB"};
    size_t unit = 0;
    for (; bytes >= 1024 && unit + 1 < std::size(units); ++unit)
        bytes /= 1024;
    const int digits = bytes < 10 ? 1 : bytes < 100 ? 2 : 3;
    const int decimals = unit == 0 ? 0 : std::clamp(style.mostDigits - digits, 0, style.decimals);
    return QString::number(bytes, 'f', decimals) + QLatin1String(style.hasBlank ? " " : "") +
           QLatin1String(units[unit]);
}

QString clockText(qint64 seconds) {
    const QString text = paddedClockText(seconds);
    return text.startsWith('0') ? text.mid(1) : text;
}

QString paddedClockText(qint64 seconds) {
    seconds = std::max<qint64>(0, seconds);
    const QString end = twoDigits(seconds / 60 % 60) + ':' + twoDigits(seconds % 60);
    return seconds < 3600 ? end : QString::number(seconds / 3600) + ':' + end;
}

QString minutesText(qint64 seconds) {
    seconds = std::max<qint64>(0, seconds);
    return QString::number(seconds / 60) + ':' + twoDigits(seconds % 60);
}
