#pragma once

#include <QRegularExpression>

/// Makes a regular expression written for a browser's scripting language mean here what it means there:
/// white space includes the ideographic space, "$" is the very end, "[\w-.]" is valid, and so on. The
/// flags are that language's letters: "i", "m" and "s" count. An invalid pattern gives one that is not
/// valid. Compile once and keep the result.
QRegularExpression browserRegex(const QString& pattern, const QString& flags = {});
