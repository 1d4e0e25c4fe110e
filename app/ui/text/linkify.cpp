/*
 * Rewrites bare addresses as Markdown links in two passes, first web addresses and then the
 * client's own. In each pass linkifyMatches copies the text and puts a new form in place of the
 * matches that are neither links already nor in code. The second pass reads the result of the
 * first, so it works out the code ranges anew.
 */
#include "app/ui/text/linkify.h"

#include "platform/text/regex_text.h"

#include <functional>

namespace {

using Form = std::function<QString(const QString& link)>;

/// Where code stands: fenced blocks and spans between backticks.
class CodeRanges {
public:
    // A fence ends at one at least as long as its opening, or at the end of the text. A span ends
    // at exactly as many backticks as it began with: in "``a`b``" the single one in the middle
    // closes nothing.
    explicit CodeRanges(const QString& text) {
        static const QRegularExpression code(
            QStringLiteral(
                R"(^ {0,3}(`{3,}|~{3,})[^\n]*\n.*?(?:^ {0,3}\1[`~]*\s*?$|\z)|(?<!`)(`+)(?!`).+?(?<!`)\2(?!`))"),
            QRegularExpression::MultilineOption | QRegularExpression::DotMatchesEverythingOption);
        for (auto matches = code.globalMatch(text); matches.hasNext();) {
            const QRegularExpressionMatch match = matches.next();
            ranges_.push_back({match.capturedStart(), match.capturedEnd()});
        }
    }
    bool contains(qsizetype position) const {
        return std::any_of(ranges_.begin(), ranges_.end(), [position](const auto& range) {
            return position >= range.first && position < range.second;
        });
    }

private:
    std::vector<std::pair<qsizetype, qsizetype>> ranges_;
};

/// The length of a matched link without the punctuation of the sentence around it.
qsizetype linkLength(QStringView match) {
    qsizetype length = 0;
    while (length < match.size() && !QStringView(u"，。；：！？、）】》”").contains(match[length]))
        ++length;
    while (length > 0 && QStringView(u".,;:!?").contains(match[length - 1]))
        --length;
    return length;
}

/// Whether the address at [start, end) is the target or the whole label of a link, or in angle brackets.
bool isLinkAlready(const QString& text, qsizetype start, qsizetype end) {
    const QChar before = start > 0 ? text[start - 1] : QChar();
    const QStringView after = QStringView(text).mid(end);
    return before == '(' || (before == '<' && after.startsWith('>')) ||
           (before == '[' && after.startsWith(u"]("));
}

QString linkifyMatches(const QString& text, const QRegularExpression& pattern, const Form& form) {
    const CodeRanges code(text);
    QString result;
    // How far the text has been taken over. A match that is skipped leaves this as it is, so its
    // text comes along with the next piece or with the rest at the end.
    qsizetype copied = 0;
    for (auto matches = pattern.globalMatch(text); matches.hasNext();) {
        const QRegularExpressionMatch match = matches.next();
        const qsizetype start = match.capturedStart();
        const qsizetype end = start + linkLength(match.capturedView());
        if (isLinkAlready(text, start, end) || code.contains(start))
            continue;
        result += QStringView(text).mid(copied, start - copied);
        result += form(text.mid(start, end - start));
        copied = end;
    }
    return result + text.mid(copied);
}

} // namespace

QString linkifyText(const QString& markdown) {
    static const QRegularExpression web = browserRegex(QStringLiteral(R"(https?:\/\/[^\s<>()\]]+)"));
    static const QRegularExpression own = browserRegex(QStringLiteral(R"(kivora:\/\/[^\s<>()\]]+)"));
    const QString withWebLinks =
        linkifyMatches(markdown, web, [](const QString& link) { return "<" + link + ">"; });
    return linkifyMatches(withWebLinks, own,
                          [](const QString& link) { return "[" + link + "](" + link + ")"; });
}
