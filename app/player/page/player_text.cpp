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

QString episodeLine(int index, const QString& name) {
    static const QRegularExpression onlyNumber(QStringLiteral("^第\\s*\\d+\\s*集$"));
    const QString number = QStringLiteral("第 %1 集").arg(index + 1);
    return name.isEmpty() || onlyNumber.match(name).hasMatch() ? number
                                                               : number + QStringLiteral(" · ") + name;
}
