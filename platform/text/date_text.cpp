#include "platform/text/date_text.h"

#include <QRegularExpression>

std::optional<QDateTime> tryParseDateTime(const QString& text) {
    static const QRegularExpression form(
        "\\A(?<year>\\d{4})-?(?<month>\\d\\d)-?(?<day>\\d\\d)"
        "(?:[ T](?<hour>\\d\\d)(?::?(?<minute>\\d\\d)(?::?(?<second>\\d\\d)(?:[.,](?<fraction>\\d+))?)?)?"
        "(?<zone> ?(?:Z|(?<sign>[+-])(?<zoneHour>\\d\\d)(?::?(?<zoneMinute>\\d\\d))?))?)?\\z",
        QRegularExpression::CaseInsensitiveOption);
    const auto match = form.match(text);
    const auto number = [&match](const char* name) { return match.captured(QLatin1String(name)).toInt(); };
    const QDate date(number("year"), number("month"), number("day"));
    const int thousandths = match.captured("fraction").leftJustified(3, '0').left(3).toInt();
    const QTime time(number("hour"), number("minute"), number("second"), thousandths);
    if (!match.hasMatch() || !date.isValid() || !time.isValid())
        return {};
    if (match.captured("zone").isEmpty())
        return QDateTime(date, time);
    const int offset = number("zoneHour") * 3600 + number("zoneMinute") * 60;
    return QDateTime(date, time, Qt::UTC).addSecs(match.captured("sign") == "-" ? offset : -offset);
}

QDateTime timeInHeader(QString text) {
    return QDateTime::fromString(text.replace(QLatin1String("GMT"), QLatin1String("+0000")), Qt::RFC2822Date);
}

QString sortableTime(const QString& text) {
    const bool isSortable = text.size() == 23 && text[4] == '-' && text[7] == '-' && text[10] == 'T' &&
                            text[13] == ':' && text[16] == ':' && text[19] == '.' && text[22].isDigit();
    if (isSortable)
        return text;
    const std::optional<QDateTime> time = tryParseDateTime(text);
    return time ? time->toLocalTime().toString(Qt::ISODateWithMs) : QString();
}

QString writtenMinute(const QString& text) {
    const std::optional<QDateTime> time = tryParseDateTime(text);
    return time ? time->toString("yyyy-MM-dd HH:mm") : QString();
}

QString preciseLocalTime(const QString& text) {
    const std::optional<QDateTime> time = tryParseDateTime(text);
    if (!time)
        return {};
    static const QRegularExpression fraction("[.,]\\d{3}(\\d{1,3})");
    const QString micros = fraction.match(text).captured(1).leftJustified(3, '0');
    return time->toLocalTime().toString("yyyy-MM-dd HH:mm:ss.zzz") + (micros == u"000" ? QString() : micros);
}

bool isRecent(const QDateTime& savedAt, const QDateTime& now, std::chrono::milliseconds freshness) {
    const std::chrono::milliseconds age{savedAt.msecsTo(now)};
    return age.count() >= 0 && age < freshness;
}
