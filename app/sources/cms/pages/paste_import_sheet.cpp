/*
 * Judges the text in the import field by its form alone, without fetching a link, and fills the
 * field from the clipboard.
 */
#include "app/sources/cms/pages/paste_import_sheet.h"

#include "app/sources/cms/source_exchange.h"

#include <QClipboard>
#include <QGuiApplication>

TextPair PasteImportSheet::problemOf(const QString& text) {
    const QString trimmed = text.trimmed();
    const auto say = [](const QString& problem) { return TextPair{problem, problem}; };
    if (trimmed.isEmpty())
        return say(QStringLiteral("请输入内容"));
    // A link need not be JSON; what lies behind it is parsed later.
    if (!isWebLink(trimmed) && !parseJson(trimmed))
        return say(QStringLiteral("请输入有效的订阅源内容或链接"));
    return {};
}

void PasteImportSheet::paste() {
    const QString text = QGuiApplication::clipboard()->text();
    if (!text.isEmpty())
        content_.setText(text);
}
