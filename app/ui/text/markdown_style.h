#pragma once

#include <QColor>
#include <QTextBlockFormat>
#include <QTextCharFormat>

class Theme;

/// One kind of text in a Markdown document. Sizes are in pixels.
struct MarkdownTextStyle {
    int size;
    int weight;
    double lineHeight;
    bool isAccent = false;
};

/// How a Markdown document looks on the current theme.
struct MarkdownStyleSheet {
    MarkdownTextStyle paragraph{15, 400, 1.45};
    /// By level; 5 and 6 look like 4.
    MarkdownTextStyle headings[4] = {
        {20, 700, 1.3, true}, {18, 700, 1.32, true}, {16, 700, 1.35}, {15, 700, 1.35}};
    MarkdownTextStyle code{13, 400, 1.45};

    QColor text;
    QColor accent;
    /// Quotes: said more quietly.
    QColor muted;
    QColor codeBackground;
    QColor outline;
    /// Of code; by the order of CodeToken.
    QColor codeColours[5];

    QTextCharFormat characters(const MarkdownTextStyle& style) const;
    QTextCharFormat codeCharacters(int size, const QColor& colour) const;
    static QTextBlockFormat lines(const MarkdownTextStyle& style);
};

MarkdownStyleSheet buildMarkdownStyleSheet(const Theme& theme);
