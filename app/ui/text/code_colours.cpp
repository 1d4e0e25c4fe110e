/*
 * Finds the coloured parts of a code text with one regular expression for each family of
 * languages. codeSpans takes the pattern from patternOf, walks its matches from left to right and
 * makes a span of the named group that matched. A match uses up its characters, so a keyword
 * inside a comment or a string is not found again. The patterns are built on the first call and
 * shared by later ones.
 */
#include "app/ui/text/code_colours.h"

#include <QHash>
#include <QRegularExpression>

namespace {

// Starts with a bar, as do the two below, so that compile can append it as a further alternative.
// Neither kind of quote crosses a line end: one that is left open colours nothing.
const char strings[] = R"re(|(?<text>"(?:\\.|[^"\\\n])*"|'(?:\\.|[^'\\\n])*'))re";
const char values[] =
    R"re(|(?<value>\b(?:0x[\da-fA-F]+|\d+(?:\.\d+)?(?:[eE][+-]?\d+)?)\b|\b(?:true|false|null|nil|None|True|False|undefined|int|double|num|bool|string|String|List|Map|Set|Future|Stream|void|dynamic|Object|char|float|long|short|byte|unsigned|size_t|print|printf|echo|len|range|console)\b))re";
const char keywords[] =
    R"re(|(?<keyword>\b(?:import|export|from|as|class|struct|enum|interface|extends|implements|with|mixin|new|return|if|else|elif|for|while|do|switch|case|default|break|continue|try|catch|except|finally|throw|raise|async|await|yield|const|final|static|late|var|let|function|def|fn|func|lambda|in|is|not|and|or|public|private|protected|override|template|typename|using|namespace|package|then|fi|done|select|SELECT|where|WHERE|FROM|insert|INSERT|update|UPDATE|delete|DELETE)\b))re";

// Without the multiline option $ would hold only at the end of the code, and line comments above
// the last line would be missed.
QRegularExpression compile(const QString& comment) {
    return QRegularExpression("(?<comment>" + comment + ")" + strings + values + keywords,
                              QRegularExpression::MultilineOption);
}

const QRegularExpression& patternOf(const QString& language) {
    // The \z lets a block comment that is not closed run to the end of the code.
    static const QRegularExpression slashes = compile(QStringLiteral(R"(//.*$|/\*[\s\S]*?(?:\*/|\z))"));
    static const QRegularExpression hashes = compile(QStringLiteral(R"(#.*$)"));
    static const QRegularExpression dashes = compile(QStringLiteral(R"(--.*$)"));
    static const QRegularExpression markup(
        QStringLiteral(R"((?<comment><!--[\s\S]*?(?:-->|\z))|</?(?<name>[\w:-]+)|(?<text>"[^"]*"))"));
    static const QRegularExpression diff(QStringLiteral(R"((?<name>^-.*$)|(?<comment>^@@.*$))"),
                                         QRegularExpression::MultilineOption);
    // Matches nowhere, so plain text gets no spans.
    static const QRegularExpression none(QStringLiteral("(?!)"));
    // Holds the addresses of the statics above, which live as long as the table does.
    static const QHash<QString, const QRegularExpression*> known = [] {
        QHash<QString, const QRegularExpression*> result;
        for (const char* name : {"py", "python", "sh", "bash", "shell", "zsh", "yaml", "yml", "toml", "ini",
                                 "ruby", "rb", "dockerfile", "makefile", "powershell"})
            result[name] = &hashes;
        for (const char* name : {"sql", "lua", "haskell"})
            result[name] = &dashes;
        for (const char* name : {"html", "xml", "svg", "vue"})
            result[name] = &markup;
        for (const char* name : {"text", "txt", "plain", "plaintext"})
            result[name] = &none;
        result["diff"] = &diff;
        return result;
    }();
    // "Python" and "python" are the same here; an unknown or empty language is read with slashes.
    return *known.value(language.toLower(), &slashes);
}

} // namespace

std::vector<CodeSpan> codeSpans(const QString& code, const QString& language) {
    const std::pair<const char*, CodeToken> groups[] = {{"comment", CodeToken::Comment},
                                                        {"name", CodeToken::Name},
                                                        {"value", CodeToken::Value},
                                                        {"keyword", CodeToken::Keyword},
                                                        {"text", CodeToken::Text}};
    const QRegularExpression& pattern = patternOf(language);
    const QStringList known = pattern.namedCaptureGroups();
    std::vector<CodeSpan> spans;
    for (auto matches = pattern.globalMatch(code); matches.hasNext();) {
        const QRegularExpressionMatch match = matches.next();
        // The span covers the group and not the whole match: "<!-- x --><b" gives a comment at 0
        // with length 10, then a name at 11 with length 1, without its bracket.
        for (const auto& [group, token] : groups)
            if (known.contains(QLatin1String(group)) && match.capturedLength(QLatin1String(group)) > 0)
                spans.push_back({token, match.capturedStart(QLatin1String(group)),
                                 match.capturedLength(QLatin1String(group))});
    }
    return spans;
}
