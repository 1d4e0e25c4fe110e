/*
 * Rewrites a browser's pattern, character by character, into one that QRegularExpression reads the
 * same way. Translator.run sends each character to escape, classMember or plain, and these share
 * the position, the result and whether a class is open. The flags "m" and "s" are worked into the
 * pattern itself; only "i" becomes an option.
 */
#include "platform/text/regex_text.h"

namespace {

// Each stands inside a class, so that it serves there and alone.
constexpr auto spaces =
    R"(\x09-\x0d\x20\xa0\x{1680}\x{2000}-\x{200a}\x{2028}\x{2029}\x{202f}\x{205f}\x{3000}\x{feff})";
// The complement is spelled out because a class cannot hold another negated class: "[^\S\n]" needs
// these ranges as members. Surrogates, d800 to dfff, are left out, as the engine refuses them as
// code points. Both lists must change together.
constexpr auto nonSpaces =
    R"(\x00-\x08\x0e-\x1f\x21-\x9f\xa1-\x{167f}\x{1681}-\x{1fff}\x{200b}-\x{2027}\x{202a}-\x{202e})"
    R"(\x{2030}-\x{205e}\x{2060}-\x{2fff}\x{3001}-\x{d7ff}\x{e000}-\x{fefe}\x{ff00}-\x{10ffff})";
constexpr auto lineEnds = R"(\n\r\x{2028}\x{2029})";

class Translator {
public:
    Translator(const QString& pattern, const QString& flags)
        : pattern_(pattern)
        , isMultiline_(flags.contains('m'))
        , dotTakesAll_(flags.contains('s')) {}

    QString run() {
        while (at_ < pattern_.size()) {
            const QChar next = pattern_[at_++];
            if (next == '\\')
                escape();
            else if (inClass_)
                classMember(next);
            else
                plain(next);
        }
        return result_;
    }

private:
    void plain(QChar next) {
        // The engine's own "$" would also match before a final line end, and its multiline "^" not
        // after one. Hence the explicit forms.
        if (next == '[')
            openClass();
        else if (next == '.')
            result_ += dotTakesAll_ ? QString("(?s:.)") : QString("[^%1]").arg(lineEnds);
        else if (next == '$')
            result_ += isMultiline_ ? QString("(?=[%1]|\\z)").arg(lineEnds) : QString("\\z");
        else if (next == '^' && isMultiline_)
            result_ += QString("(?:\\A|(?<=[%1]))").arg(lineEnds);
        else
            result_ += next;
    }

    void openClass() {
        const bool isNegated = take('^');
        // Here "]" closes the class at once, while the engine would take it for its first member.
        if (take(']')) { // a class of nothing, or of everything
            result_ += isNegated ? "(?s:.)" : "(?!)";
            return;
        }
        result_ += isNegated ? "[^" : "[";
        inClass_ = true;
        afterSet_ = false;
    }

    void classMember(QChar next) {
        // A hyphen beside a set stands for itself, so "[\w-.]" becomes "[\w\-.]". A set before it
        // is remembered in afterSet_; one after it has to be looked up ahead.
        const bool beforeSet = pattern_.mid(at_, 1) == "\\" && isSet(pattern_.mid(at_ + 1, 1));
        if (next == '[' || (next == '-' && (afterSet_ || beforeSet)))
            result_ += '\\';
        result_ += next;
        inClass_ = next != ']';
        afterSet_ = false;
    }

    static bool isSet(const QString& letter) {
        return !letter.isEmpty() && QString("dDsSwW").contains(letter);
    }

    void escape() {
        // A backslash at the very end leaves a null letter and is written alone, which makes the
        // pattern invalid, as it should be.
        const QChar letter = at_ < pattern_.size() ? pattern_[at_++] : QChar();
        afterSet_ = isSet(letter);
        if (letter == 's' || letter == 'S') {
            const QString members = letter == 's' ? spaces : nonSpaces;
            result_ += inClass_ ? members : '[' + members + ']';
        } else if (letter == 'u') {
            unicode();
        } else if (letter == 'v') {
            // For the engine "\v" is a whole set of vertical spaces, not the one character.
            result_ += "\\x0b";
        } else if (letter.isLetter() && !QString("bBcdDfknpPrtwWx").contains(letter)) {
            result_ += letter; // stands for itself there, for something else here
        } else {
            result_ += '\\';
            if (!letter.isNull())
                result_ += letter;
        }
    }

    void unicode() {
        static const QRegularExpression digits("\\A(?:([0-9a-f]{4})|\\{([0-9a-f]+)\\})",
                                               QRegularExpression::CaseInsensitiveOption);
        const auto match = digits.match(pattern_.mid(at_));
        if (!match.hasMatch()) {
            result_ += 'u';
            return;
        }
        at_ += match.capturedLength();
        char32_t code = (match.captured(1) + match.captured(2)).toUInt(nullptr, 16);
        const auto second = digits.match(pattern_.mid(at_ + 2));
        const char32_t low = second.captured(1).toUInt(nullptr, 16);
        if (QChar::isHighSurrogate(code) && pattern_.mid(at_, 2) == "\\u" && QChar::isLowSurrogate(low)) {
            code = QChar::surrogateToUcs4(char16_t(code), char16_t(low));
            at_ += 6;
        }
        result_ += QString("\\x{%1}").arg(uint(code), 0, 16);
    }

    bool take(QChar expected) {
        const bool isThere = at_ < pattern_.size() && pattern_[at_] == expected;
        at_ += isThere;
        return isThere;
    }

    const QString pattern_;
    const bool isMultiline_;
    const bool dotTakesAll_;
    qsizetype at_ = 0;
    bool inClass_ = false;
    /// The last member of the class was a set such as \w, which no range can start from.
    bool afterSet_ = false;
    QString result_;
};

} // namespace

QRegularExpression browserRegex(const QString& pattern, const QString& flags) {
    const auto options =
        flags.contains('i') ? QRegularExpression::CaseInsensitiveOption : QRegularExpression::NoPatternOption;
    return QRegularExpression(Translator(pattern, flags).run(), options);
}
