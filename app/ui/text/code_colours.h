#pragma once

#include <QString>

#include <vector>

enum class CodeToken { Comment, Name, Value, Keyword, Text };

struct CodeSpan {
    CodeToken token;
    qsizetype start;
    qsizetype length;
};

/// The parts of a piece of code that are drawn in a colour of their own, in order. A rough reading that
/// suits most languages; it never changes the text.
std::vector<CodeSpan> codeSpans(const QString& code, const QString& language);
