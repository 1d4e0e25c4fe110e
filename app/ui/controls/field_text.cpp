#include "app/ui/controls/field_text.h"

#include <QCoreApplication>
#include <QInputMethodEvent>

void FieldText::change(QQuickItem* field, const QString& text, int caret) {
    const QString old = field->property("text").toString();
    if (text == old)
        return;
    const qsizetype most = std::min(old.size(), text.size());
    const qsizetype start = std::mismatch(old.begin(), old.begin() + most, text.begin()).first - old.begin();
    qsizetype same = 0;
    while (same < most - start && old[old.size() - 1 - same] == text[text.size() - 1 - same])
        ++same;
    const qsizetype end = old.size() - same;
    const qsizetype newEnd = text.size() - same;
    const int before = field->property("cursorPosition").toInt();
    if (caret < 0)
        caret = int(before <= start ? before : std::max(before - end, qsizetype(0)) + newEnd);

    // What is selected would go as well.
    if (!field->property("selectedText").toString().isEmpty())
        QMetaObject::invokeMethod(field, "deselect");
    // An input method puts one text in the place of another in a single step. `remove` and `insert` are two,
    // and pages would hear of what stands there between them.
    QInputMethodEvent replacement;
    replacement.setCommitString(text.sliced(start, newEnd - start), int(start) - before, int(end - start));
    QCoreApplication::sendEvent(field, &replacement);
    // The page may have changed it further.
    if (field->property("text") == text)
        field->setProperty("cursorPosition", caret);
}

int FieldText::hintsFor(int characters) {
    return characters == Qt::ImhNone
               ? characters
               : characters | Qt::ImhHiddenText | Qt::ImhNoPredictiveText | Qt::ImhNoAutoUppercase;
}
