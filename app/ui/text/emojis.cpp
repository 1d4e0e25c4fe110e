/*
 * Takes the colour wish out where a joiner or a key frame follows it, and sets keys in an emoji
 * font. keyFormats gives the keys as ranges for a text layout, shown gives them as markup. Both
 * take a key to be one character and its frame, which holds once whole has removed the wish
 * between them.
 */
#include "app/ui/text/emojis.h"

namespace {

constexpr QChar joiner(0x200D);
constexpr QChar colourWish(0xFE0F);
constexpr QChar keyFrame(0x20E3);

} // namespace

QString Emojis::whole(const QString& text) {
    QString whole = text;
    for (const QChar next : {joiner, keyFrame})
        whole.replace(QString(colourWish) + next, next);
    return whole;
}

QList<QTextLayout::FormatRange> Emojis::keyFormats(const QString& text) {
    QList<QTextLayout::FormatRange> keys;
    // Starts at 1, since a frame needs a character before it: a frame at 3 gives the range from 2
    // with length 2.
    for (qsizetype frame = text.indexOf(keyFrame, 1); frame > 0; frame = text.indexOf(keyFrame, frame + 1)) {
        QTextLayout::FormatRange key{.start = int(frame) - 1, .length = 2, .format = {}};
        key.format.setFontFamilies(QStringList(fontFamily()));
        keys.append(key);
    }
    return keys;
}

QString Emojis::fontFamily() {
#ifdef Q_OS_WIN
    return QStringLiteral("Segoe UI Emoji");
#else
    return QStringLiteral("Noto Color Emoji");
#endif
}

bool Emojis::hasKeys(const QString& text) { return text.indexOf(keyFrame) > 0; }

QString Emojis::shown(const QString& text) {
    const QString letters = whole(text);
    if (!hasKeys(letters))
        return letters;
    QString markup;
    qsizetype from = 0;
    for (const QTextLayout::FormatRange& key : keyFormats(letters)) {
        // The pieces are escaped one by one, or a "<" in the text would be read as a tag.
        markup += letters.sliced(from, key.start - from).toHtmlEscaped() +
                  QStringLiteral("<span style=\"font-family:'%1'\">").arg(fontFamily()) +
                  letters.sliced(key.start, key.length).toHtmlEscaped() + QStringLiteral("</span>");
        from = key.start + key.length;
    }
    return QStringLiteral("<p style=\"white-space:pre-wrap\">") + markup +
           letters.sliced(from).toHtmlEscaped() + QStringLiteral("</p>");
}
