/*
 * Turns a review's Markdown into plain preview text or into a list of text and picture parts, and
 * applies the editor's marks. The two editing functions take the text with its selection and
 * return the new text with the selection collapsed to where the caret belongs. Positions and
 * lengths are in UTF-16 units.
 */
#include "app/social/reviews/review_text.h"

#include "app/ui/text/markdown_layout.h"

#include <QRegularExpression>

namespace {

constexpr int longestWhole = 140;
constexpr int mostLines = 4;
/// More than the few lines of a preview hold.
constexpr int mostPreviewed = 2000;
constexpr int mostPictures = 50;

/// The start and the end of the selection.
std::pair<int, int> selectionOf(const EditedReview& edited) {
    const int end = int(edited.text.size());
    // A negative position means no selection is known, so marks go to the end of the text.
    if (edited.anchor < 0 || edited.caret < 0)
        return {end, end};
    return std::minmax(edited.anchor, edited.caret);
}

EditedReview withCaretAt(QString text, int caret) { return {std::move(text), caret, caret}; }

} // namespace

bool needsPreview(const QString& markdown) {
    // 140 units stand whole and 141 do not. Line breaks are counted, not lines: four lines have
    // three breaks and pass, five have four and do not.
    return markdown.size() > longestWhole || markdown.count('\n') >= mostLines;
}

QString stripMarkdownForPreview(QString markdown) {
    markdown.truncate(mostPreviewed);
    const auto lines = QRegularExpression::MultilineOption;
    // The order matters. Pictures go before links, or the link pattern would match inside them and
    // leave a stray "!". Double asterisks go before single ones, and line breaks go last because
    // the patterns for headings, quotes and lists need the line starts.
    static const std::pair<QRegularExpression, QString> steps[] = {
        {QRegularExpression(R"(!\[[^\]]*\]\([^)]*\))"), QStringLiteral("[图片] ")},
        {QRegularExpression(R"(\[([^\]]*)\]\([^)]*\))"), QStringLiteral("\\1")},
        {QRegularExpression(R"(\*\*([^*]+)\*\*)"), QStringLiteral("\\1")},
        {QRegularExpression(R"((?<!\*)\*([^*\n]+)\*(?!\*))"), QStringLiteral("\\1")},
        {QRegularExpression(R"(^#{1,6}\s*)", lines), {}},
        {QRegularExpression(R"(^>\s?)", lines), {}},
        {QRegularExpression(R"(^[-*]\s+)", lines), {}},
        {QRegularExpression(R"(\n+)"), QStringLiteral(" ")},
    };
    for (const auto& [pattern, replacement] : steps)
        markdown.replace(pattern, replacement);
    return markdown.trimmed();
}

QVariantList partsOfReview(QString markdown) {
    markdown.truncate(MarkdownLayout::mostCharacters);
    static const QRegularExpression picture(R"(!\[[^\]]*\]\((https?://[^)\s]+)\))");
    QVariantList parts;
    const auto add = [&parts](const char* kind, const QString& value) {
        if (!value.isEmpty())
            parts.append(QVariantMap{{kind, value}});
    };
    qsizetype end = 0;
    int pictures = 0;
    for (const auto& match : picture.globalMatch(markdown)) {
        // From the 51st picture on, the rest is added below as one text, marks included.
        if (++pictures > mostPictures)
            break;
        add("text", markdown.mid(end, match.capturedStart() - end).trimmed());
        add("picture", match.captured(1));
        end = match.capturedEnd();
    }
    add("text", markdown.mid(end).trimmed());
    return parts;
}

EditedReview wrapSelection(EditedReview edited, const QString& marker) {
    const auto [start, end] = selectionOf(edited);
    const int length = int(marker.size());
    // The end goes first, since inserting at the start would shift it.
    edited.text.insert(end, marker).insert(start, marker);
    // Selecting "cd" in "ab cd" with "**" gives "ab **cd**" and puts the caret at 5 + 4 = 9,
    // behind the marks. With nothing selected at 3, it goes to 5, between them.
    return withCaretAt(edited.text, start == end ? start + length : end + 2 * length);
}

EditedReview insertLinePrefix(EditedReview edited, const QString& prefix) {
    const int caret = edited.anchor < 0 ? int(edited.text.size()) : edited.anchor;
    // Searching from caret - 1 skips a line break right behind the caret. In "ab\ncd" with the
    // caret at 4 the break is found at 2, so the line starts at 3. At 0 the search would start
    // from -1, which Qt takes as the last character.
    const int lineStart = caret == 0 ? 0 : int(edited.text.lastIndexOf('\n', caret - 1)) + 1;
    edited.text.insert(lineStart, prefix);
    return withCaretAt(edited.text, caret + int(prefix.size()));
}
