/*
 * Walks the text match by match, ignoring case, and wraps each match in a font tag.
 */
#include "app/ui/text/query_markup.h"

namespace {

// Escaping comes first, or the line break tags would be escaped as well.
QString escaped(const QString& text) { return text.toHtmlEscaped().replace('\n', QLatin1String("<br>")); }

} // namespace

QString QueryMarkup::highlight(const QString& text, const QString& query, const QColor& colour) {
    // An empty query is found everywhere with length 0, so the loop below would never move on.
    if (query.isEmpty())
        return escaped(text);
    QString result;
    qsizetype done = 0;
    for (qsizetype found = text.indexOf(query, 0, Qt::CaseInsensitive); found >= 0;
         found = text.indexOf(query, done, Qt::CaseInsensitive)) {
        result += escaped(text.mid(done, found - done)) + "<font color=\"" + colour.name() + "\">" +
                  escaped(text.mid(found, query.size())) + "</font>";
        done = found + query.size();
    }
    return result + escaped(text.mid(done));
}
