/*
 * Turns the sizes of the style sheet and the colours of the theme into the Qt formats of a
 * document. buildMarkdownStyleSheet copies the colours as they are at that moment, so a change of
 * theme needs a new sheet.
 */
#include "app/ui/text/markdown_style.h"

#include "app/ui/theme.h"

QTextCharFormat MarkdownStyleSheet::characters(const MarkdownTextStyle& style) const {
    QTextCharFormat format;
    // Set as a property, because the format has a setter for point sizes only.
    format.setProperty(QTextFormat::FontPixelSize, style.size);
    format.setFontWeight(style.weight);
    format.setForeground(style.isAccent ? accent : text);
    return format;
}

QTextCharFormat MarkdownStyleSheet::codeCharacters(int size, const QColor& colour) const {
    // The 1 is a line height, which characters does not read.
    QTextCharFormat format = characters({size, 400, 1});
    format.setFontFamilies({QStringLiteral("Consolas"), QStringLiteral("Noto Sans Mono"),
                            QStringLiteral("Noto Sans Mono CJK SC")});
    format.setForeground(colour);
    return format;
}

QTextBlockFormat MarkdownStyleSheet::lines(const MarkdownTextStyle& style) {
    // A paragraph of 15 with 1.45 comes to 21.75 and gets lines of 22.
    QTextBlockFormat format;
    // Whole pixels, or the lines under links vanish between two of them.
    format.setLineHeight(std::round(style.size * style.lineHeight), QTextBlockFormat::FixedHeight);
    return format;
}

MarkdownStyleSheet buildMarkdownStyleSheet(const Theme& theme) {
    // These tones are made for a light ground.
    const auto readable = [&theme](QRgb colour) {
        // On a dark ground 0x696969, 105 in each channel, becomes about 178. The theme's own
        // colours below already suit the ground and do not pass through here.
        return theme.isDark() ? QColor(colour).lighter(170) : QColor(colour);
    };
    MarkdownStyleSheet sheet;
    sheet.text = theme.onSurface();
    sheet.accent = theme.primary();
    sheet.muted = theme.onSurfaceVariant();
    sheet.codeBackground = theme.surfaceContainerHigh();
    sheet.outline = theme.outlineVariant();
    sheet.codeColours[0] = readable(0x696969);
    sheet.codeColours[1] = readable(0xD91E18);
    sheet.codeColours[2] = readable(0xAA5D00);
    sheet.codeColours[3] = theme.primary();
    sheet.codeColours[4] = theme.tertiary();
    return sheet;
}
