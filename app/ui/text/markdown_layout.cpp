#include "app/ui/text/markdown_layout.h"

#include "app/ui/text/linkify.h"
#include "app/ui/theme.h"

#include <QAbstractTextDocumentLayout>
#include <QTextBlock>
#include <QTextDocument>

void MarkdownLayout::componentComplete() {
    theme_ = &AppContext::of(this).get<Theme>();
    connect(theme_, &Theme::coloursChanged, this, &MarkdownLayout::writeSoon);
    connect(this, &MarkdownLayout::inputChanged, this, &MarkdownLayout::writeSoon);
    write();
}

void MarkdownLayout::writeSoon() {
    if (!std::exchange(isDue_, true))
        QMetaObject::invokeMethod(this, &MarkdownLayout::write, Qt::QueuedConnection);
}

QString MarkdownLayout::plainText() const { return view_ ? view_->textDocument()->toPlainText() : QString(); }

void MarkdownLayout::write() {
    isDue_ = false;
    if (!view_)
        return;
    QTextDocument& document = *view_->textDocument();
    // Half a document has no places to tell.
    disconnect(document.documentLayout(), nullptr, this, nullptr);
    document.setUndoRedoEnabled(false);
    document.setDocumentMargin(0);
    const QString text = linkifyText(markdown_.left(mostCharacters));
    marks_ = writeMarkdown(text, buildMarkdownStyleSheet(*theme_), document);
    marks_.resize(std::min(marks_.size(), size_t(std::max(0, mostMarks_))));
    connect(document.documentLayout(), &QAbstractTextDocumentLayout::documentSizeChanged, this,
            &MarkdownLayout::place);
    place();
}

void MarkdownLayout::place() {
    static const char* const kinds[] = {"bullet", "number", "quote", "code", "rule"};
    if (!view_)
        return;
    const QTextDocument& document = *view_->textDocument();
    const auto areaOf = [&](int position) {
        return document.documentLayout()->blockBoundingRect(document.findBlock(position));
    };
    QVariantList shown;
    for (const MarkdownMark& mark : marks_) {
        const QRectF area = areaOf(mark.first).united(areaOf(mark.last));
        const QTextLayout* firstBlock = document.findBlock(mark.first).layout();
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
