#pragma once

#include "app/ui/text/markdown_style.h"

#include <QTextCursor>

#include <vector>

/// Something beside or behind the text that the document itself cannot draw.
struct MarkdownMark {
    enum Kind { Bullet, Number, Quote, Code, Rule };

    Kind kind;
    /// Positions in the document of its first and last line.
    int first;
    int last;
    /// The left edge, from that of the text view.
    double x;
    QString text;
};

/// Fills a text document from Markdown. It never puts a picture into it: an image becomes a link to its
/// address. HTML in the Markdown is shown as it is written. A text with enormous tables
/// stays as it is written, too.
std::vector<MarkdownMark> writeMarkdown(const QString& markdown, const MarkdownStyleSheet& sheet,
                                        QTextDocument& document);
