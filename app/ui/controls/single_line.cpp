#include "app/ui/controls/single_line.h"

#include "app/ui/controls/field_text.h"

#include <QRegularExpression>

namespace {

/// Leaves no half of an emoji.
void shorten(QString& text, qsizetype length) {
    if (text.size() <= length)
        return;
    text.truncate(std::max<qsizetype>(length, 0));
    if (!text.isEmpty() && text.back().isHighSurrogate())
        text.chop(1);
}

} // namespace

QString SingleLine::withoutBreaks(const QString& text) const {
    static const QRegularExpression blanks(QStringLiteral("\\s"),
                                           QRegularExpression::UseUnicodePropertiesOption);
    static const QRegularExpression breaks(QStringLiteral("[\\r\\n\\x{2028}\\x{2029}]"));
    static const QRegularExpression gaps(QStringLiteral("\\s*[\\r\\n\\x{2028}\\x{2029}]\\s*"));
    if (isNumber_ || isPassword_)
        return QString(text).remove(isNumber_ ? blanks : breaks);
    return text.split(gaps, Qt::SkipEmptyParts).join(' ');
}

QValidator::State SingleLine::validate(QString& text, int& cursor) const {
    static const QRegularExpression number(QStringLiteral("^\\d*\\z"));
    // What was just typed or pasted ends at the cursor, and makes room for what stood there.
    QString before = withoutBreaks(text.left(cursor));
    QString after = withoutBreaks(text.mid(cursor));
    shorten(before, maximumLength_ - after.size());
    shorten(after, maximumLength_ - before.size());
    const QString tidied = before + after;
    if (isNumber_ && !number.match(tidied).hasMatch())
        return Invalid;
    if (tidied == text)
        return Acceptable;
    // Where the validator itself changes the text, Qt forgets what could be undone.
    auto* field = qobject_cast<QQuickItem*>(parent());
    if (field)
        FieldText::change(field, tidied, int(before.size()));
    text = field ? field->property("text").toString() : tidied;
    cursor = field ? field->property("cursorPosition").toInt() : int(before.size());
    return Acceptable;
}
