/*
 * Each case holds a pattern whose meaning differs between a browser and the engine, or one that
 * must pass through unharmed, with the first match a browser would find.
 */
#include "platform/text/regex_text.h"

#include <gtest/gtest.h>

TEST(BrowserRegex, MatchesAsInABrowser) {
    const struct {
        const char* pattern;
        const char* flags;
        QString text;
        QString match; // null: none
    } cases[] = {
        {R"(第\s*\d+)", "", QString("第\u3000 12集"), QString("第\u3000 12")},
        {R"([^\s]+)", "", QString("\u3000好 "), "好"},
        {R"(a[\s\S]b)", "", "a\nb", "a\nb"},
        {R"([^\S\n]+)", "", QString("a\n\u3000b"), QString("\u3000")},
        {R"(^end$)", "", "end\n", {}},
        {R"(^two$)", "m", "one\r\ntwo\r\n", "two"},
        {R"(^$)", "m", "a\n", ""},
        {R"(a.b)", "", "a\rb", {}},
        {R"(a.b)", "s", "a\nb", "a\nb"},
        {R"(^[\w-\.]+@([\w-]+\.)+[\w-]{2,4}$)", "", "a.b-c@mail.example.org", "a.b-c@mail.example.org"},
        {R"([+-\d]+)", "", "+-12", "+-12"},
        {R"([\u4e00-\u9fa5]+)", "", "ab你好c", "你好"},
        {R"(\uD83D\uDE00)", "", "x😀", "😀"},
        {R"([[a]+)", "", "x[a]", "[a"},
        {R"([^]b|[])", "", "\nb", "\nb"},
        {R"(\a\/\v)", "", "a/\v", "a/\v"},
        {R"((?<n>A)\k<n>)", "i", "xaA", "aA"},
        {R"((?<=id=)\d+)", "", "id=42", "42"},
    };
    for (const auto& [pattern, flags, text, expected] : cases) {
        const QRegularExpression regex = browserRegex(pattern, flags);
        // Shows the rewritten pattern, since that is what the engine refused, and ends the test
        // there.
        ASSERT_TRUE(regex.isValid()) << pattern << " became " << qPrintable(regex.pattern());
        const auto match = regex.match(text);
        // A null text expects no match, while an empty one expects a match of no length, as "^$"
        // has after the last line end.
        EXPECT_EQ(match.hasMatch(), !expected.isNull()) << pattern;
        EXPECT_EQ(match.captured(), expected) << pattern;
    }
    // An open group and a lone backslash must stay invalid rather than be repaired.
    EXPECT_FALSE(browserRegex("(").isValid());
    EXPECT_FALSE(browserRegex("a\\").isValid());
}
