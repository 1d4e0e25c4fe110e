/*
 * Writes Markdown into the document of a view and then measures where its marks and links lie. A
 * change of input or colours goes through writeSoon, which joins several changes into one queued
 * write. That write fills the document and calls place, which also runs again when the size of the
 * document changes. The lists are replaced and their signals sent only when the measured values
 * differ.
 */
#include "app/ui/text/markdown_layout.h"

#include "app/ui/text/linkify.h"
#include "app/ui/theme.h"

#include <QAbstractTextDocumentLayout>
#include <QTextBlock>
#include <QTextDocument>

namespace {

struct WrittenLink {
    QString target;
    QString text;
    int start = 0;
    int end = 0;
};

/// A link whose words are set in several ways is still one.
std::vector<WrittenLink> linksIn(const QTextBlock& block) {
    std::vector<WrittenLink> links;
    for (auto part = block.begin(); !part.atEnd(); ++part) {
        const QTextFragment words = part.fragment();
        const QString target = words.charFormat().anchorHref();
        if (target.isEmpty())
            continue;
        // Counted from the start of the block, as the lines of its layout are.
        const int start = words.position() - block.position();
        // Pieces at 0 to 3 and 3 to 7 with the same target become one link from 0 to 7; a gap
        // between them makes two.
        if (links.empty() || links.back().target != target || links.back().end != start)
            links.push_back({.target = target, .start = start});
        links.back().text += words.text();
        links.back().end = start + words.length();
    }
    return links;
}

QVariantList areasOf(const WrittenLink& link, const QTextLayout& text, QPointF origin) {
    QVariantList areas;
    for (int index = 0; index < text.lineCount(); ++index) {
        const QTextLine line = text.lineAt(index);
        const int start = std::max(link.start, line.textStart());
        const int end = std::min(link.end, line.textStart() + line.textLength());
        if (start >= end)
            continue;
        const double left = line.cursorToX(start);
        areas.append(QRectF(left, line.y(), line.cursorToX(end) - left, line.height()).translated(origin));
    }
    return areas;
}

} // namespace

void MarkdownLayout::componentComplete() {
    theme_ = &AppContext::of(this).get<Theme>();
    // Connected only now, so that the first values of the properties do not each ask for a write.
    // The first write is done directly.
    connect(theme_, &Theme::coloursChanged, this, &MarkdownLayout::writeSoon);
    connect(this, &MarkdownLayout::inputChanged, this, &MarkdownLayout::writeSoon);
    write();
}

void MarkdownLayout::writeSoon() {
    // Only the call that finds the flag unset queues a write. The write clears the flag before it
    // begins, so a change that comes later queues another.
    if (!std::exchange(isDue_, true))
        QMetaObject::invokeMethod(this, &MarkdownLayout::write, Qt::QueuedConnection);
}

QString MarkdownLayout::plainText() const { return view_ ? view_->textDocument()->toPlainText() : QString(); }

void MarkdownLayout::write() {
    isDue_ = false;
    // The view may be gone by the time a queued write runs.
    if (!view_)
        return;
    QTextDocument& document = *view_->textDocument();
    // Half a document has no places to tell.
    disconnect(document.documentLayout(), nullptr, this, nullptr);
    document.setUndoRedoEnabled(false);
    document.setDocumentMargin(0);
    // Cut before the links are made, so the brackets they add do not count against the limit.
    const QString text = linkifyText(markdown_.left(mostCharacters));
    marks_ = writeMarkdown(text, buildMarkdownStyleSheet(*theme_), document);
    // A negative number has to become 0 first: as a size_t it would be huge and cut nothing.
    marks_.resize(std::min(marks_.size(), size_t(std::max(0, mostMarks_))));
    connect(document.documentLayout(), &QAbstractTextDocumentLayout::documentSizeChanged, this,
            &MarkdownLayout::place);
    place();
}

void MarkdownLayout::place() {
    // Indexed by the kind of a mark, so the order must be that of the enum.
    static const char* const kinds[] = {"bullet", "number", "quote", "code", "rule"};
    if (!view_)
        return;
    placeLinks();
    const QTextDocument& document = *view_->textDocument();
    const auto areaOf = [&](int position) {
        return document.documentLayout()->blockBoundingRect(document.findBlock(position));
    };
    QVariantList shown;
    for (const MarkdownMark& mark : marks_) {
        // A mark can reach over several blocks, such as a quote of three paragraphs; its area goes
        // from the first to the last.
        const QRectF area = areaOf(mark.first).united(areaOf(mark.last));
        const QTextLayout* firstBlock = document.findBlock(mark.first).layout();
        // Measured from the top of the block, while y is measured from the top of the document.
        const double baseline =
            firstBlock->lineCount() > 0 ? firstBlock->lineAt(0).y() + firstBlock->lineAt(0).ascent() : 0;
        shown.append(QVariantMap{{"kind", kinds[mark.kind]},
                                 {"x", mark.x},
                                 {"y", area.top()},
                                 {"width", document.textWidth() - mark.x},
                                 {"height", area.height()},
                                 {"baseline", baseline},
                                 {"text", mark.text}});
    }
    if (shown == shown_)
        return;
    shown_ = std::move(shown);
    emit marksChanged();
}

void MarkdownLayout::placeLinks() {
    const QTextDocument& document = *view_->textDocument();
    QVariantList links;
    // Goes through the blocks inside table cells as well, and their rectangles are in the
    // coordinates of the document too.
    for (QTextBlock block = document.begin(); block.isValid(); block = block.next()) {
        const QPointF origin = document.documentLayout()->blockBoundingRect(block).topLeft();
        for (const WrittenLink& link : linksIn(block))
            links.append(QVariantMap{{"target", link.target},
                                     {"text", link.text},
                                     {"areas", areasOf(link, *block.layout(), origin)}});
    }
    if (links == links_)
        return;
    links_ = std::move(links);
    emit linksChanged();
}
