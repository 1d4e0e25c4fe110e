/*
 * Passes on only http and https addresses of at most 4000 characters, gives an empty text for
 * others, and refuses over-long texts with status 400.
 */
#include "service/common/shown_text.h"

#include "service/common/message.h"

#include <QUrl>

QString webAddressIn(const QString& text) {
    constexpr qsizetype longest = 4000;
    const QString scheme = QUrl(text.left(longest)).scheme();
    return text.size() <= longest && (scheme == "http" || scheme == "https") ? text : QString("");
}

QString shownText(const QString& text, qsizetype most, const QString& name) {
    if (text.size() > most)
        throw Refusal(400, QStringLiteral("%1不能超过%2个字符").arg(name).arg(most));
    return text;
}
