#include "app/ui/overlays/sheet_edits.h"

#include "app/core/notices.h"

#include <QCoreApplication>
#include <QEvent>

namespace {

/// What stands in the fields, switches and choices below an item.
void readInto(QStringList& values, const QQuickItem* item) {
    const auto add = [&](const char* name) {
        if (const QVariant value = item->property(name); value.isValid())
            values.append(value.toString());
    };
    if (item->property("readOnly") == false)
        add("text");
    if (item->inherits("QQuickComboBox"))
        add("currentIndex");
    if (item->inherits("QQuickSlider"))
        add("value");
    // The last two are where a row shows a day or a time that was chosen.
    for (const char* name : {"isOn", "selected", "title", "subtitle"})
        add(name);
    for (const QQuickItem* child : item->childItems())
        readInto(values, child);
}

} // namespace

void SheetEdits::opened() {
    // An input method tells the field alone what was typed.
    QCoreApplication::instance()->installEventFilter(this);
}

bool SheetEdits::eventFilter(QObject*, QEvent* event) {
    switch (event->type()) {
    case QEvent::KeyPress:
    case QEvent::InputMethod:
    case QEvent::MouseButtonPress:
    case QEvent::TouchBegin:
        QCoreApplication::instance()->removeEventFilter(this);
        readInto(before_.emplace(), fields_);
        break;
    default:
        break;
    }
    return false;
}

bool SheetEdits::hasEdits() const {
    QStringList now;
    readInto(now, fields_);
    return holdUnsent_ || (before_ && *before_ != now);
}

Task<> SheetEdits::confirmLeaving() {
    if (hasEdits() && !co_await app<Notices>().confirmDiscarding(QStringLiteral("填写的内容还没有保存。")))
        co_return;
    emit left();
}
