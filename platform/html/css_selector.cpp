#include "platform/html/css_selector.h"

#include "platform/async/failure.h"
#include "platform/html/html_tree.h"

#include <QRegularExpression>

namespace {

xmlNode* elementOrNull(xmlNode* node) { return node && node->type == XML_ELEMENT_NODE ? node : nullptr; }

std::optional<std::string_view> attributeOf(const xmlNode* element, std::string_view name) {
    for (const xmlAttr* attribute = element->properties; attribute; attribute = attribute->next)
        if (viewOf(attribute->name) == name)
            return viewOf(attribute->children ? attribute->children->content : nullptr);
    return std::nullopt;
}

bool hasWord(std::string_view text, std::string_view word) {
    constexpr std::string_view blanks = " \t\n\r\f";
    for (size_t at = text.find(word); at != std::string_view::npos; at = text.find(word, at + 1)) {
        const size_t end = at + word.size();
        if ((at == 0 || blanks.find(text[at - 1]) != std::string_view::npos) &&
            (end == text.size() || blanks.find(text[end]) != std::string_view::npos))
            return true;
    }
    return false;
}

bool compare(std::string_view value, char how, std::string_view wanted) {
    switch (how) {
    case '=':
        return value == wanted;
    case '~':
        return !wanted.empty() && hasWord(value, wanted);
    case '|':
        return value == wanted || (value.starts_with(wanted) && value.substr(wanted.size()).starts_with('-'));
    case '^':
        return !wanted.empty() && value.starts_with(wanted);
    case '$':
        return !wanted.empty() && value.ends_with(wanted);
    default:
        return !wanted.empty() && value.find(wanted) != std::string_view::npos;
    }
}

/// "2n+1": the places that fit, counted from 1.
struct Places {
    int step = 0;
    int start = 0;
    bool contain(int place) const {
        const int distance = place - start;
        return step == 0 ? distance == 0 : distance % step == 0 && distance / step >= 0;
    }
};

std::optional<Places> readPlaces(QString text) {
    text = text.toLower().remove(u' ');
    if (text == QLatin1String("odd"))
        return Places{2, 1};
    if (text == QLatin1String("even"))
        return Places{2, 0};
    static const QRegularExpression form("^(?:([+-]?\\d{0,6})n)?([+-]?\\d{1,6})?$");
    const auto match = form.match(text);
    if (text.isEmpty() || !match.hasMatch())
        return std::nullopt;
    Places places{.start = match.captured(2).toInt()};
    if (match.capturedStart(1) >= 0) {
        const QString step = match.captured(1);
        places.step = step.isEmpty() || step == QLatin1String("+") ? 1
                      : step == QLatin1String("-")                 ? -1
                                                                   : step.toInt();
    }
    return places;
}

/// Among its siblings, counted from 1 at either end.
int placeOf(xmlNode* element, bool isFromEnd, bool isOfType, SelectorEffort& effort) {
    int place = 1;
    for (xmlNode* other = element; (other = isFromEnd ? other->next : other->prev);) {
        effort.take();
        if (elementOrNull(other) && (!isOfType || viewOf(other->name) == viewOf(element->name)))
            ++place;
    }
    return place;
}

} // namespace

/// Reads the text of a selector from left to right.
class CssReader {
public:
    explicit CssReader(const QString& text, int depth = 0)
        : text_(text)
        , depth_(depth) {}

    CssSelector read() {
        if (text_.size() > 2000 || depth_ > 4)
            fail();
        CssSelector selector;
        do {
            selector.choices_.push_back(readSteps());
        } while (take(u','));
        if (at_ < text_.size())
            fail();
        return selector;
    }

private:
    [[noreturn]] void fail() const { throw Failure(QStringLiteral("无效的选择器: ") + text_); }

    QChar next() const { return at_ < text_.size() ? text_[at_] : QChar(); }
    bool take(QChar wanted) {
        if (next() != wanted || at_ >= text_.size())
            return false;
        ++at_;
        return true;
    }
    bool skipBlanks() {
        const qsizetype start = at_;
        while (at_ < text_.size() && text_[at_].isSpace())
            ++at_;
        return at_ > start;
    }

    std::string readName() {
        QString name;
        while (at_ < text_.size()) {
            const QChar letter = text_[at_];
            if (letter == u'\\' && at_ + 1 < text_.size())
                name += text_[++at_];
            else if (letter.isLetterOrNumber() || letter == u'-' || letter == u'_' || letter.unicode() > 0x9f)
                name += letter;
            else
                break;
            ++at_;
        }
        if (name.isEmpty())
            fail();
        return name.toStdString();
    }

    CssSelector::Steps readSteps() {
        CssSelector::Steps steps;
        char link = 0;
        while (true) {
            skipBlanks();
            steps.push_back({link, readTests()});
            link = skipBlanks() ? ' ' : 0;
            for (const char combinator : {'>', '+', '~'})
                if (take(QLatin1Char(combinator)))
                    link = combinator;
            if (at_ == text_.size() || next() == u',')
                break;
            if (link == 0)
                fail();
        }
        if (link > ' ')
            fail();
        return steps;
    }

    std::vector<CssSelector::Test> readTests() {
        std::vector<CssSelector::Test> tests;
        const qsizetype start = at_;
        if (!take(u'*') && !QStringView(u"#.[:").contains(next())) {
            const std::string name = QString::fromStdString(readName()).toLower().toStdString();
            tests.push_back([name](xmlNode* node, SelectorEffort&) { return viewOf(node->name) == name; });
        }
        while (at_ < text_.size()) {
            if (take(u'#')) {
                tests.push_back(attributeTest("id", '=', readName()));
            } else if (take(u'.')) {
                tests.push_back(attributeTest("class", '~', readName()));
            } else if (take(u'[')) {
                tests.push_back(readAttribute());
            } else if (take(u':')) {
                tests.push_back(readPseudoClass());
            } else {
                break;
            }
        }
        if (at_ == start)
            fail();
        return tests;
    }

    static CssSelector::Test attributeTest(std::string name, char how, std::string wanted) {
        return
            [name = std::move(name), how, wanted = std::move(wanted)](xmlNode* node, SelectorEffort& effort) {
                const auto value = attributeOf(node, name);
                if (!value)
                    return false;
                effort.takeSearch(qsizetype(value->size()), qsizetype(wanted.size()));
                return compare(*value, how, wanted);
            };
    }

    CssSelector::Test readAttribute() {
        skipBlanks();
        const std::string name = QString::fromStdString(readName()).toLower().toStdString();
        skipBlanks();
        if (take(u']'))
            return [name](xmlNode* node, SelectorEffort&) { return attributeOf(node, name).has_value(); };
        char how = '=';
        for (const char comparison : {'~', '|', '^', '$', '*'})
            if (take(QLatin1Char(comparison)))
                how = comparison;
        if (!take(u'='))
            fail();
        skipBlanks();
        const std::string wanted = readValue();
        skipBlanks();
        if (!take(u']'))
            fail();
        return attributeTest(name, how, wanted);
    }

    std::string readValue() {
        const QChar quote = next();
        if (quote != u'"' && quote != u'\'')
            return readName();
        const qsizetype end = text_.indexOf(quote, at_ + 1);
        if (end < 0)
            fail();
        const QString value = text_.mid(at_ + 1, end - at_ - 1);
        at_ = end + 1;
        return value.toStdString();
    }

    /// What stands in the brackets of ":not(…)".
    QString readArgument() {
        if (!take(u'('))
            fail();
        const qsizetype start = at_;
        for (int open = 1; at_ < text_.size(); ++at_) {
            if (text_[at_] == u'(')
                ++open;
            else if (text_[at_] == u')' && --open == 0)
                return text_.mid(start, at_++ - start).trimmed();
        }
        fail();
    }

    CssSelector::Test readPseudoClass() {
        const std::string name = readName();
        if (name == "not") {
            const CssSelector inner = CssReader(readArgument(), depth_ + 1).read();
            return [inner](xmlNode* node, SelectorEffort& effort) { return !inner.matches(node, effort); };
        }
        if (name == "empty")
            return [](xmlNode* node, SelectorEffort&) { return !node->children; };
        const bool isOfType = name.ends_with("-of-type");
        if (name == "only-child" || name == "only-of-type")
            return [isOfType](xmlNode* node, SelectorEffort& effort) {
                return placeOf(node, false, isOfType, effort) == 1 &&
                       placeOf(node, true, isOfType, effort) == 1;
            };
        std::optional<Places> places;
        if (name == "first-child" || name == "last-child" || name == "first-of-type" ||
            name == "last-of-type")
            places = Places{0, 1};
        else if (name == "nth-child" || name == "nth-last-child" || name == "nth-of-type" ||
                 name == "nth-last-of-type")
            places = readPlaces(readArgument());
        if (!places)
            fail();
        const bool isFromEnd = name.find("last") != std::string::npos;
        return [isFromEnd, isOfType, wanted = *places](xmlNode* node, SelectorEffort& effort) {
            return wanted.contain(placeOf(node, isFromEnd, isOfType, effort));
        };
    }

    QString text_;
    qsizetype at_ = 0;
    int depth_;
};

CssSelector::CssSelector(const QString& text)
    : CssSelector(CssReader(text.trimmed()).read()) {}

bool CssSelector::matches(xmlNode* element, SelectorEffort& effort) const {
    return std::ranges::any_of(
        choices_, [&](const Steps& steps) { return matchesSteps(steps, steps.size() - 1, element, effort); });
}

/// From right to left: the element itself, then what it has to lie in or follow.
bool CssSelector::matchesSteps(const Steps& steps, size_t last, xmlNode* element, SelectorEffort& effort) {
    effort.take();
    const Step& step = steps[last];
    for (const Test& test : step.tests)
        if (!test(element, effort))
            return false;
    if (step.link == 0)
        return true;
    const bool isBeside = step.link == '+' || step.link == '~';
    const bool isNearest = step.link == '+' || step.link == '>';
    for (xmlNode* other = element; (other = isBeside ? other->prev : other->parent);) {
        effort.take();
        if (!elementOrNull(other))
            continue;
        if (matchesSteps(steps, last - 1, other, effort))
            return true;
        if (isNearest)
            return false;
    }
    return false;
}
