/*
 * Parses Markdown with md4c and writes it into a text document, gathering marks for what is drawn
 * around the text. The parser's callbacks hand each event to one Writer: entering a block or span
 * sets up formats and stacks, text is written at the cursor in the topmost format, and leaving
 * takes the stacks down again. isFresh_ decides whether the next block uses the one at the cursor
 * or inserts a new one. finish comes after the parse and gives the marks away. A text with too
 * many table cells ends up as plain text.
 */
#include "app/ui/text/markdown_writer.h"

#include "app/ui/text/code_colours.h"

#include <QTextBlock>
#include <QTextDocument>
#include <QTextDocumentFragment>
#include <QTextTable>

#include <md4c.h>

namespace {

constexpr double listIndent = 22;
constexpr double quoteIndent = 15;
constexpr double codePadding = 12;
constexpr double blockGap = 8;
constexpr double itemGap = 6;
/// In all tables of a text. A few letters can ask for millions, and laying out each takes longer than the
/// last.
constexpr quint64 mostCells = 1000;

// The parser's text does not end with a zero, so its size has to go along.
QString textOf(const MD_ATTRIBUTE& attribute) { return QString::fromUtf8(attribute.text, attribute.size); }

/// Turns the parser's events into text with formats, from the start of the document to its end.
class Writer {
public:
    Writer(const MarkdownStyleSheet& sheet, QTextDocument& document)
        : sheet_(sheet)
        , document_(document)
        , cursor_(&document) {}

    void enterBlock(MD_BLOCKTYPE type, void* detail);
    void leaveBlock(MD_BLOCKTYPE type);
    void enterSpan(MD_SPANTYPE type, void* detail);
    void leaveSpan(MD_SPANTYPE type);
    void addText(MD_TEXTTYPE type, const QString& text);

    // To be called once, after the parse: it moves the marks out.
    std::vector<MarkdownMark> finish();
    bool isTooMuch() const { return cells_ > mostCells; }

private:
    // The number that the next item gets; bullets do not use it.
    struct List {
        bool isOrdered;
        unsigned next;
    };

    void startBlock(const MarkdownTextStyle& style);
    void startTable(const MD_BLOCK_TABLE_DETAIL& detail);
    void startCell(const MD_BLOCK_TD_DETAIL& detail, bool isHead);
    void startItem(const MD_BLOCK_LI_DETAIL& detail);
    void writeCode();
    void addRule();
    void separateHeading();
    /// Gives what lies behind the text room above and below it, beyond the gap between blocks.
    void pad(int position, double above, double below);
    int here() const { return cursor_.position(); }

    const MarkdownStyleSheet& sheet_;
    QTextDocument& document_;
    QTextCursor cursor_;
    std::vector<MarkdownMark> marks_;
    std::vector<List> lists_;
    // Where each open quote begins in the document, the innermost last.
    std::vector<int> quotes_;
    // The format of the current block, and above it one for each open span.
    std::vector<QTextCharFormat> formats_;
    // Null outside a table.
    QTextTable* table_ = nullptr;
    int row_ = -1;
    int column_ = -1;
    quint64 cells_ = 0;
    // The sum of all open quotes and lists: a list in a quote stands at 15 + 22 = 37.
    double indent_ = 0;
    /// The cursor stands in a block that nothing was written to yet.
    bool isFresh_ = true;
    // Set from the start of an item until its first paragraph or its end.
    bool isInItem_ = false;
    bool isInCode_ = false;
    // Code arrives in pieces and is gathered here until its block ends.
    QString code_;
    QString language_;
};

// Begins the stack of formats anew, so no span may be open when this is called.
void Writer::startBlock(const MarkdownTextStyle& style) {
    QTextBlockFormat format = MarkdownStyleSheet::lines(style);
    format.setLeftMargin(indent_);
    format.setBottomMargin(lists_.empty() ? blockGap : itemGap);
    if (isFresh_)
        cursor_.setBlockFormat(format);
    else
        cursor_.insertBlock(format);
    isFresh_ = false;
    formats_ = {sheet_.characters(style)};
    if (!quotes_.empty())
        formats_.back().setForeground(sheet_.muted);
    // Gives a block that stays empty the right font as well.
    cursor_.setBlockCharFormat(formats_.back());
}

void Writer::enterBlock(MD_BLOCKTYPE type, void* detail) {
    switch (type) {
    case MD_BLOCK_QUOTE:
        // A block that is still to be inserted begins one place further on, behind the separator:
        // with the cursor at 10 the quote begins at 11.
        quotes_.push_back(isFresh_ ? here() : here() + 1);
        indent_ += quoteIndent;
        break;
    case MD_BLOCK_UL:
        lists_.push_back({false, 0});
        indent_ += listIndent;
        break;
    case MD_BLOCK_OL:
        lists_.push_back({true, static_cast<MD_BLOCK_OL_DETAIL*>(detail)->start});
        indent_ += listIndent;
        break;
    case MD_BLOCK_LI:
        startItem(*static_cast<MD_BLOCK_LI_DETAIL*>(detail));
        break;
    case MD_BLOCK_HR:
        addRule();
        break;
    case MD_BLOCK_H:
        // Level 1 gives index 0, and level 6 gives 3, the last there is.
        startBlock(sheet_.headings[std::min(4U, static_cast<MD_BLOCK_H_DETAIL*>(detail)->level) - 1]);
        separateHeading();
        break;
    case MD_BLOCK_CODE:
        // Nothing is written yet: codeSpans needs the whole code to find comments that run over
        // several lines.
        isInCode_ = true;
        language_ = textOf(static_cast<MD_BLOCK_CODE_DETAIL*>(detail)->lang);
        code_.clear();
        break;
    case MD_BLOCK_P:
        // The first paragraph of a list item stands beside its marker.
        if (!std::exchange(isInItem_, false))
            startBlock(sheet_.paragraph);
        break;
    case MD_BLOCK_TABLE:
        startTable(*static_cast<MD_BLOCK_TABLE_DETAIL*>(detail));
        break;
    case MD_BLOCK_TR:
        // Both count from -1, so the first row and the first cell in it become 0.
        ++row_;
        column_ = -1;
        break;
    case MD_BLOCK_TH:
    case MD_BLOCK_TD:
        startCell(*static_cast<MD_BLOCK_TD_DETAIL*>(detail), type == MD_BLOCK_TH);
        break;
    default:
        break;
    }
}

void Writer::leaveBlock(MD_BLOCKTYPE type) {
    switch (type) {
    case MD_BLOCK_QUOTE:
        indent_ -= quoteIndent;
        // A quote that began at 11 while the cursor is still at 10 has no text and gets no mark.
        if (here() >= quotes_.back()) {
            // The indent is already back to that of the surroundings, so the mark stands at the
            // outer edge of the quote.
            marks_.push_back({MarkdownMark::Quote, quotes_.back(), here(), indent_, {}});
            pad(quotes_.back(), 4, 0);
            pad(here(), 0, 4);
        }
        quotes_.pop_back();
        break;
    case MD_BLOCK_UL:
    case MD_BLOCK_OL:
        lists_.pop_back();
        indent_ -= listIndent;
        break;
    case MD_BLOCK_LI:
        isInItem_ = false;
        break;
    case MD_BLOCK_CODE:
        isInCode_ = false;
        writeCode();
        break;
    case MD_BLOCK_TABLE:
        // The last position is still inside the last cell; the block after it lies behind the
        // table and is empty, so what follows can use it.
        cursor_ = table_->lastCursorPosition();
        cursor_.movePosition(QTextCursor::NextBlock);
        table_ = nullptr;
        isFresh_ = true;
        break;
    default:
        break;
    }
}

void Writer::startItem(const MD_BLOCK_LI_DETAIL& detail) {
    startBlock(sheet_.paragraph);
    // A tight list sends no paragraph events, so the item has to open its block itself. In a loose
    // list the flag keeps the first paragraph from opening a second one.
    isInItem_ = true;
    List& list = lists_.back();
    // One step to the left of the text, in the room that the indent left free: 0 for an outermost
    // list.
    const double x = indent_ - listIndent;
    if (detail.is_task)
        cursor_.insertText(detail.task_mark == ' ' ? QStringLiteral("☐ ") : QStringLiteral("☑ "));
    else if (list.isOrdered)
        marks_.push_back({MarkdownMark::Number, here(), here(), x, QString::number(list.next++) + "."});
    else
        marks_.push_back({MarkdownMark::Bullet, here(), here(), x, {}});
}

void Writer::writeCode() {
    startBlock(sheet_.code);
    // The parser ends the last line with a break too, which would show as an empty line.
    if (code_.endsWith('\n'))
        code_.chop(1);
    const int start = here();
    // One block with line separators: it is drawn, selected and copied as a whole.
    cursor_.insertText(QString(code_).replace('\n', QChar::LineSeparator),
                       sheet_.codeCharacters(sheet_.code.size, sheet_.text));
    QTextCursor painter(&document_);
    // A separator takes one place just as the line break did, so offsets in the code fit the
    // document: with the start at 40, a span at 5 with length 3 is painted from 45 to 48.
    for (const CodeSpan& span : codeSpans(code_, language_)) {
        painter.setPosition(start + int(span.start));
        painter.setPosition(start + int(span.start + span.length), QTextCursor::KeepAnchor);
        painter.mergeCharFormat(sheet_.codeCharacters(sheet_.code.size, sheet_.codeColours[int(span.token)]));
    }
    QTextBlockFormat format = cursor_.blockFormat();
    format.setLeftMargin(indent_ + codePadding);
    format.setRightMargin(codePadding);
    cursor_.setBlockFormat(format);
    pad(here(), codePadding, codePadding);
    // The mark begins at the indent and the text 12 further in, so the ground reaches beyond the
    // text on the left.
    marks_.push_back({MarkdownMark::Code, start, here(), indent_, {}});
}

void Writer::pad(int position, double above, double below) {
    // A cursor of its own, so that the writing position stays where it is.
    QTextCursor cursor(&document_);
    cursor.setPosition(position);
    QTextBlockFormat format = cursor.blockFormat();
    // Neighbours share the larger of their margins, so the one before has to be counted in.
    const double before = above > 0 && cursor.block().previous().isValid()
                              ? cursor.block().previous().blockFormat().bottomMargin()
                              : 0;
    // With 8 below the block before and 12 asked for, the margin becomes 20: the shared gap of 8
    // is kept and 12 lie inside.
    if (above > 0)
        format.setTopMargin(std::max(format.topMargin(), std::max(before, blockGap)) + above);
    if (below > 0)
        format.setBottomMargin(format.bottomMargin() + below);
    cursor.setBlockFormat(format);
}

void Writer::addRule() {
    startBlock(sheet_.paragraph);
    QTextBlockFormat format = cursor_.blockFormat();
    // A fixed height in place of that of a paragraph; the character written into the line has no
    // width, so the line looks empty.
    format.setLineHeight(18, QTextBlockFormat::FixedHeight);
    cursor_.setBlockFormat(format);
    // An empty line after a table would be laid over it.
    cursor_.insertText(QString(QChar(0x200B)));
    marks_.push_back({MarkdownMark::Rule, here(), here(), indent_, {}});
}

void Writer::separateHeading() {
    // It belongs to what follows, not to what went before.
    QTextBlockFormat format = cursor_.blockFormat();
    // Twice the gap wins over the margin of the block before; at the very top there is nothing to
    // keep away from.
    format.setTopMargin(cursor_.block().previous().isValid() ? 2 * blockGap : 0);
    cursor_.setBlockFormat(format);
}

void Writer::startTable(const MD_BLOCK_TABLE_DETAIL& detail) {
    const unsigned rows = detail.head_row_count + detail.body_row_count;
    // Widened before it is multiplied: 100,000 rows of 100,000 columns would not fit into 32 bits.
    cells_ += quint64(rows) * detail.col_count;
    // table_ stays null here. That is possible because enter_block then returns 1, which ends the
    // parse before a cell arrives.
    if (isTooMuch())
        return;
    QTextTableFormat format;
    format.setBorder(0.5);
    format.setBorderBrush(sheet_.outline);
    format.setBorderStyle(QTextFrameFormat::BorderStyle_Solid);
    format.setBorderCollapse(true);
    format.setCellPadding(8);
    format.setCellSpacing(0);
    format.setLeftMargin(indent_);
    // A frame takes no notice of the margin below the block before it.
    format.setTopMargin(isFresh_ ? 0 : cursor_.blockFormat().bottomMargin());
    format.setBottomMargin(blockGap);
    if (isFresh_) {
        // A table cannot be the first thing in its frame, so the line above it shrinks to nothing.
        QTextBlockFormat line;
        line.setLineHeight(1, QTextBlockFormat::FixedHeight);
        cursor_.setBlockFormat(line);
    }
    table_ = cursor_.insertTable(int(rows), int(detail.col_count), format);
    row_ = -1;
}

void Writer::startCell(const MD_BLOCK_TD_DETAIL& detail, bool isHead) {
    MarkdownTextStyle style = sheet_.paragraph;
    if (isHead)
        style.weight = 600;
    cursor_ = table_->cellAt(row_, ++column_).firstCursorPosition();
    // A new cell already has an empty block; inserting another would leave a blank line in it.
    isFresh_ = true;
    startBlock(style);
    QTextBlockFormat format = cursor_.blockFormat();
    // startBlock set the indent and the gap of running text, but in a cell the table's own margin
    // and padding do that.
    format.setLeftMargin(0);
    format.setBottomMargin(0);
    format.setAlignment(detail.align == MD_ALIGN_CENTER  ? Qt::AlignHCenter
                        : detail.align == MD_ALIGN_RIGHT ? Qt::AlignRight
                                                         : Qt::AlignLeft);
    cursor_.setBlockFormat(format);
}

void Writer::enterSpan(MD_SPANTYPE type, void* detail) {
    // Starts from the format around it, so bold inside italics is both. It needs an open block,
    // since the stack is empty before the first one.
    QTextCharFormat format = formats_.back();
    const auto linkTo = [&](const MD_ATTRIBUTE& address) {
        format.setAnchor(true);
        format.setAnchorHref(textOf(address));
        format.setForeground(sheet_.accent);
        format.setFontUnderline(true);
    };
    switch (type) {
    case MD_SPAN_EM:
        format.setFontItalic(true);
        break;
    case MD_SPAN_STRONG:
        format.setFontWeight(700);
        break;
    case MD_SPAN_DEL:
        format.setFontStrikeOut(true);
        break;
    case MD_SPAN_CODE:
        // Keeps what only the outer spans set, such as the target of a link, but takes the size,
        // weight and colour of code.
        format.merge(sheet_.codeCharacters(14, sheet_.text));
        format.setBackground(sheet_.codeBackground);
        break;
    case MD_SPAN_A:
        linkTo(static_cast<MD_SPAN_A_DETAIL*>(detail)->href);
        break;
    case MD_SPAN_IMG:
        linkTo(static_cast<MD_SPAN_IMG_DETAIL*>(detail)->src);
        break;
    default:
        break;
    }
    formats_.push_back(format);
}

void Writer::leaveSpan(MD_SPANTYPE type) {
    // Kept for its address. The cursor's format is that of the character before it, so if it leads
    // elsewhere, the picture had no description.
    const QTextCharFormat format = formats_.back();
    formats_.pop_back();
    // A picture without a description is known by its address.
    if (type == MD_SPAN_IMG && cursor_.charFormat().anchorHref() != format.anchorHref())
        cursor_.insertText(format.anchorHref(), format);
}

void Writer::addText(MD_TEXTTYPE type, const QString& text) {
    if (isInCode_) {
        code_ += text;
        return;
    }
    if (formats_.empty())
        startBlock(sheet_.paragraph);
    switch (type) {
    case MD_TEXT_BR:
        // A separator stays within the block, so the gap between paragraphs does not open here.
        cursor_.insertText(QString(QChar::LineSeparator), formats_.back());
        break;
    case MD_TEXT_SOFTBR:
        // Chinese has no spaces between words.
        if (document_.characterAt(here() - 1).unicode() < 0x2E80)
            cursor_.insertText(QStringLiteral(" "), formats_.back());
        break;
    case MD_TEXT_ENTITY:
        // Reading it as HTML turns "&amp;" into "&".
        cursor_.insertText(QTextDocumentFragment::fromHtml(text).toPlainText(), formats_.back());
        break;
    case MD_TEXT_NULLCHAR:
        cursor_.insertText(QString(QChar::ReplacementCharacter), formats_.back());
        break;
    default:
        cursor_.insertText(text, formats_.back());
    }
}

std::vector<MarkdownMark> Writer::finish() {
    // Nothing follows the last block, so it needs no gap; a table leaves an empty line behind.
    QTextBlockFormat format = cursor_.blockFormat();
    // Only the gap is taken off, so padding stays: a code block goes from 20 to 12, while a list
    // item with 6 stops at 0.
    if (isFresh_)
        format.setLineHeight(1, QTextBlockFormat::FixedHeight);
    else
        format.setBottomMargin(std::max(0.0, format.bottomMargin() - blockGap));
    cursor_.setBlockFormat(format);
    return std::move(marks_);
}

} // namespace

std::vector<MarkdownMark> writeMarkdown(const QString& markdown, const MarkdownStyleSheet& sheet,
                                        QTextDocument& document) {
    document.clear();
    Writer writer(sheet, document);
    // The parser hands out pointers into these bytes, so they have to last until it is done.
    const QByteArray utf8 = markdown.toUtf8();
    MD_PARSER parser{};
    // With HTML switched off, tags come through as ordinary text.
    parser.flags = MD_FLAG_TABLES | MD_FLAG_STRIKETHROUGH | MD_FLAG_TASKLISTS | MD_FLAG_NOHTML;
    // A result other than 0 stops the parser. This is the one callback that can give one, since
    // cells are counted when a table begins.
    parser.enter_block = [](MD_BLOCKTYPE type, void* detail, void* self) {
        auto& writer = *static_cast<Writer*>(self);
        writer.enterBlock(type, detail);
        return int(writer.isTooMuch());
    };
    parser.leave_block = [](MD_BLOCKTYPE type, void*, void* self) {
        return static_cast<Writer*>(self)->leaveBlock(type), 0;
    };
    parser.enter_span = [](MD_SPANTYPE type, void* detail, void* self) {
        return static_cast<Writer*>(self)->enterSpan(type, detail), 0;
    };
    parser.leave_span = [](MD_SPANTYPE type, void*, void* self) {
        return static_cast<Writer*>(self)->leaveSpan(type), 0;
    };
    parser.text = [](MD_TEXTTYPE type, const MD_CHAR* text, MD_SIZE size, void* self) {
        return static_cast<Writer*>(self)->addText(type, QString::fromUtf8(text, size)), 0;
    };
    QTextCursor whole(&document);
    // Joins all edits into one, so the layout hears of them once at the end and not after each
    // insertion.
    whole.beginEditBlock();
    md_parse(utf8.constData(), MD_SIZE(utf8.size()), &parser, &writer);
    std::vector<MarkdownMark> marks = writer.finish();
    if (writer.isTooMuch()) {
        // Their positions belong to the text that is removed next.
        marks.clear();
        whole.select(QTextCursor::Document);
        whole.removeSelectedText();
        // The block that is left still has the margins and line height of what stood in it.
        whole.setBlockFormat({});
        whole.insertText(markdown, sheet.characters(sheet.paragraph));
    }
    whole.endEditBlock();
    return marks;
}
