#include "app/player/page/player_text.h"
#include "platform/text/amount_text.h"

#include <QRegularExpression>

QString formatPlaybackTime(milliseconds time) { return paddedClockText(time.count() / 1000); }

QString speedText(double speed) {
    QString number = QString::number(speed, 'g', QLocale::FloatingPointShortest);
    if (!number.contains('.'))
        number += QStringLiteral(".0");
    return number + 'x';
}

QString episodeLine(int number, const QString& name) {
    static const QRegularExpression onlyNumber(QStringLiteral("^第\\s*\\d+\\s*集$"));
    const QString line = QStringLiteral("第 %1 集").arg(number);
    return name.isEmpty() || onlyNumber.match(name).hasMatch() ? line : line + QStringLiteral(" · ") + name;
}
