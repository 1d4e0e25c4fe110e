#include "app/ui/controls/single_line.h"

#include <QRegularExpression>

QValidator::State SingleLine::validate(QString& text, int& cursor) const {
    static const QRegularExpression breaks(QStringLiteral("[\\r\\n\\x{2028}\\x{2029}]+"));
    static const QRegularExpression gaps(QStringLiteral("\\s*[\\r\\n\\x{2028}\\x{2029}]\\s*"));
    const bool isCut = text.size() >= maximumLength_ && cursor > 0 && text[cursor - 1].isHighSurrogate() &&
                       (cursor == text.size() || !text[cursor].isLowSurrogate());
    if (isCut)
        text.remove(--cursor, 1);
    qsizetype start = 0;
    while (true) {
        const QRegularExpressionMatch found = (isPassword_ ? breaks : gaps).match(text, start);
        if (!found.hasMatch())
            return Acceptable;
        start = found.capturedStart();
        const qsizetype length = found.capturedLength();
        const bool isBetweenWords = !isPassword_ && start > 0 && start + length < text.size();
        text.replace(start, length, isBetweenWords ? QStringLiteral(" ") : QString());
        if (cursor > start)
            cursor = int(std::max(start, cursor - length)) + isBetweenWords;
    }
}
