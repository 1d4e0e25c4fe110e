#include "app/player/page/player_text.h"

#include <QRegularExpression>

QString formatPlaybackTime(milliseconds time) {
    const qint64 seconds = std::max<qint64>(0, time.count() / 1000);
    const auto twoDigits = [](qint64 number) { return QStringLiteral("%1").arg(number, 2, 10, QChar('0')); };
    const QString minutesAndSeconds = twoDigits(seconds / 60 % 60) + ':' + twoDigits(seconds % 60);
    return seconds < 3600 ? minutesAndSeconds : QString::number(seconds / 3600) + ':' + minutesAndSeconds;
}

QString speedText(double speed) {
    QString number = QString::number(speed, 'g', QLocale::FloatingPointShortest);
    if (!number.contains('.'))
        number += QStringLiteral(".0");
    return number + 'x';
}

QString episodeLine(int index, const QString& name) {
    static const QRegularExpression onlyNumber(QStringLiteral("^第\\s*\\d+\\s*集$"));
    const QString number = QStringLiteral("第 %1 集").arg(index + 1);
    return name.isEmpty() || onlyNumber.match(name).hasMatch() ? number
                                                               : number + QStringLiteral(" · ") + name;
}
