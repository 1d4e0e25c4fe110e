/*
 * Reads an XPath into nested function objects, then runs them on a page's nodes. XPathReader goes
 * down from the operators that bind least to paths and values; its methods move `at_` forward and
 * return expressions that do nothing until they are called with a focus. The focus carries the
 * current node, the top where paths with "/" begin, and the page's effort. Bad syntax throws while
 * reading, but a value that should have been nodes is noticed only when it is run.
 */
#include "platform/html/xpath.h"

#include "platform/async/failure.h"
#include "platform/html/xpath_functions.h"
#include "platform/html/xpath_steps.h"

#include <cmath>

namespace {

[[noreturn]] void refuse(const QString& text) { throw Failure(QStringLiteral("无效的 XPath: ") + text); }

// Because '-' belongs to names, "a-1" is one name, and only "a - 1" is a subtraction.
bool isPartOfName(QChar letter) {
    return letter.isLetterOrNumber() || letter == u'-' || letter == u'_' || letter == u'.';
}

std::function<bool(const xmlNode*)> nameTest(const QString& name, bool isOfAttributes) {
    const xmlElementType type = isOfAttributes ? XML_ATTRIBUTE_NODE : XML_ELEMENT_NODE;
    if (name == QLatin1String("*"))
        return [type](const xmlNode* node) { return node->type == type; };
    // Case counts here: the tree has its tag names in small letters, so "//LI" finds no li.
    return [type, name = name.toStdString()](const xmlNode* node) {
        return node->type == type && viewOf(node->name) == name;
    };
}

/// Of a sign that takeSign() knows.
XPathExpression combine(const QString& sign, XPathExpression left, XPathExpression right) {
    if (sign == QLatin1String("or"))
        return [left = std::move(left), right = std::move(right)](const XPathFocus& focus) {
            // The right side is not run when the left one decides, which saves its effort; "and"
            // below does the same.
            return truthOf(left(focus)) || truthOf(right(focus));
        };
    if (sign == QLatin1String("and"))
        return [left = std::move(left), right = std::move(right)](const XPathFocus& focus) {
            return truthOf(left(focus)) && truthOf(right(focus));
        };

    using enum XPathComparison;
    const std::pair<const char*, XPathComparison> comparisons[] = {{"=", Equal},   {"!=", NotEqual},
                                                                   {"<", Less},    {"<=", LessOrEqual},
                                                                   {">", Greater}, {">=", GreaterOrEqual}};
    for (const auto& [name, how] : comparisons)
        if (sign == QLatin1String(name))
            return [how, left = std::move(left), right = std::move(right)](const XPathFocus& focus) {
                return compare(how, left(focus), right(focus), focus.effort);
            };

    // Floating-point rules hold: 1 div 0 is infinity and no error, and mod keeps the sign of its
    // left side, so -5 mod 2 is -1.
    const std::pair<const char*, double (*)(double, double)> calculations[] = {
        {"+", [](double a, double b) { return a + b; }},
        {"-", [](double a, double b) { return a - b; }},
        {"*", [](double a, double b) { return a * b; }},
        {"div", [](double a, double b) { return a / b; }},
        {"mod", [](double a, double b) { return std::fmod(a, b); }},
    };
    for (const auto& [name, calculate] : calculations)
        if (sign == QLatin1String(name))
            return [calculate, left = std::move(left), right = std::move(right)](const XPathFocus& focus) {
                return calculate(numberOf(left(focus), focus.effort), numberOf(right(focus), focus.effort));
            };
    // Each sign in the table of readOperation() needs its case above, since reaching this line is
    // undefined behaviour.
    Q_UNREACHABLE();
}

/// Reads the text of an expression from left to right.
class XPathReader {
public:
    explicit XPathReader(const QString& text)
        : text_(text) {}

    XPathExpression read() {
        if (text_.size() > 2000)
            refuse(text_.left(100));
        XPathExpression expression = readExpression();
        skipBlanks();
        // An expression ends where nothing more fits, so what is left over is an error, such as
        // the bracket in "//li]".
        if (at_ < text_.size())
            fail();
        return expression;
    }

private:
    using Steps = std::vector<XPathStep>;

    [[noreturn]] void fail() const { refuse(text_); }

    // Behind the end it gives a null letter, which is no blank, letter or digit, so the loops that
    // read on stop there by themselves.
    QChar letterAt(qsizetype at) const { return at < text_.size() ? text_[at] : QChar(); }
    void skipBlanks() {
        while (letterAt(at_).isSpace())
            ++at_;
    }
    bool take(QLatin1String wanted) {
        // Blanks stay skipped even when the wanted text is not there; readValue() relies on that.
        skipBlanks();
        if (!QStringView(text_).mid(at_).startsWith(wanted))
            return false;
        at_ += wanted.size();
        return true;
    }
    bool take(char wanted) { return take(QLatin1String(&wanted, 1)); }
    void need(char wanted) {
        if (!take(wanted))
            fail();
    }
    /// Also one with a colon, which means nothing in a web page; empty when there is none.
    QString takeName() {
        skipBlanks();
        const qsizetype start = at_;
        if (!letterAt(at_).isLetter() && letterAt(at_) != u'_')
            return {};
        // A colon is taken only when a name goes on behind it: "svg:a" is one name, but
        // "child::li" stops after "child" and leaves "::" to readStep().
        while (isPartOfName(letterAt(at_)) || (letterAt(at_) == u':' && isPartOfName(letterAt(at_ + 1))))
            ++at_;
        return text_.mid(start, at_ - start);
    }

    XPathExpression readExpression() {
        // Each takes its part of the stack.
        if (++depth_ > 30)
            fail();
        XPathExpression expression = readOperation(0);
        --depth_;
        return expression;
    }

    /// Those that bind least come first.
    XPathExpression readOperation(size_t level) {
        // takeSign() takes the first sign that fits, so "<=" has to stand before "<", or its "="
        // would be left over.
        static const std::vector<std::vector<const char*>> signs = {
            {"or"}, {"and"}, {"=", "!="}, {"<=", ">=", "<", ">"}, {"+", "-"}, {"*", "div", "mod"}};
        if (level == signs.size())
            return readNegative();
        XPathExpression left = readOperation(level + 1);
        // Both sides are read one level deeper, so 1 + 2 * 3 takes 2 * 3 as its right side. Signs
        // of one level group from the left: 8 - 3 - 2 is (8 - 3) - 2, which is 3.
        while (const char* sign = takeSign(signs[level])) {
            // Asked one inside the other.
            if (++operations_ > 300)
                fail();
            left = combine(QLatin1String(sign), std::move(left), readOperation(level + 1));
        }
        return left;
    }

    const char* takeSign(const std::vector<const char*>& signs) {
        const qsizetype start = at_;
        for (const char* sign : signs) {
            // A sign made of letters has to end there, so "or" is not taken from the front of
            // "order".
            if (take(QLatin1String(sign)) && !(QChar(*sign).isLetter() && isPartOfName(letterAt(at_))))
                return sign;
            at_ = start;
        }
        return nullptr;
    }

    XPathExpression readNegative() {
        // Kept apart from the sign, because two minuses cancel out but still turn the value into a
        // number: --'5' is the number 5.
        bool isNumber = false;
        bool isNegative = false;
        while (take('-')) {
            isNumber = true;
            isNegative = !isNegative;
        }
        XPathExpression value = readUnion();
        if (!isNumber)
            return value;
        return [value, sign = isNegative ? -1.0 : 1.0](const XPathFocus& focus) {
            return sign * numberOf(value(focus), focus.effort);
        };
    }

    XPathExpression readUnion() {
        std::vector<XPathExpression> parts{readPath()};
        while (take('|'))
            parts.push_back(readPath());
        // A single part goes on as it is and may be a number or a text; from two on, each has to
        // give nodes.
        if (parts.size() == 1)
            return parts.front();
        return [parts, text = text_](const XPathFocus& focus) {
            HtmlNodes all;
            for (const XPathExpression& part : parts) {
                const HtmlNodes nodes = nodesOf(part(focus), text);
                all.insert(all.end(), nodes.begin(), nodes.end());
            }
            // The parts may overlap and come in any order, so the nodes are put in the order of
            // the page, each once.
            sortAsInPage(all, focus.effort);
            return all;
        };
    }

    // Called when the expression runs, since only then is the kind of a value known.
    static HtmlNodes nodesOf(XPathValue value, const QString& text) {
        auto* nodes = std::get_if<HtmlNodes>(&value);
        if (!nodes)
            refuse(text);
        return std::move(*nodes);
    }

    XPathExpression readPath() {
        if (XPathExpression value = readValue())
            return readAfterValue(std::move(value));
        const bool isFromTop = take('/');
        Steps steps;
        // "//li" becomes two steps: any node at or below the top, then its li children.
        if (isFromTop && take('/'))
            steps.push_back(anyDepth());
        // "/" may stand alone, but "//" and a path without a slash need a step, and readSteps()
        // fails when there is none.
        if (!isFromTop || !steps.empty() || isAtStep())
            readSteps(steps);
        return [isFromTop, steps](const XPathFocus& focus) {
            return follow(steps, {isFromTop ? focus.top : focus.node}, focus);
        };
    }

    /// "[2]/a" behind "(//ul)".
    XPathExpression readAfterValue(XPathExpression value) {
        const std::vector<XPathPredicate> predicates = readPredicates();
        Steps steps;
        if (take('/')) {
            if (take('/'))
                steps.push_back(anyDepth());
            readSteps(steps);
        }
        // Without anything behind it the value keeps its kind, so that (1 + 2) stays a number.
        if (predicates.empty() && steps.empty())
            return value;
        return [value, predicates, steps, text = text_](const XPathFocus& focus) {
            // The predicates see the whole list at once: "(//li)[2]" is one node at most, whereas
            // "//li[2]" may give one for each parent.
            HtmlNodes nodes = nodesOf(value(focus), text);
            for (const XPathPredicate& predicate : predicates)
                filter(nodes, 0, predicate, focus);
            return follow(steps, std::move(nodes), focus);
        };
    }

    /// A text, a number, a call or what stands in brackets; null where a path begins.
    XPathExpression readValue() {
        if (take('(')) {
            XPathExpression inner = readExpression();
            need(')');
            return inner;
        }
        const QChar first = letterAt(at_);
        if (first == u'"' || first == u'\'') {
            // There is no escaping: a text ends at the next quote of its own kind, and may contain
            // the other kind.
            const qsizetype end = text_.indexOf(first, at_ + 1);
            if (end < 0)
                fail();
            const QString text = text_.mid(at_ + 1, end - at_ - 1);
            at_ = end + 1;
            return [text](const XPathFocus&) { return text; };
        }
        // ".5" is a number, while "." and ".." are left for readStep().
        if (first.isDigit() || (first == u'.' && letterAt(at_ + 1).isDigit()))
            return readNumber();
        return readCall();
    }

    XPathExpression readNumber() {
        const qsizetype start = at_;
        while (letterAt(at_).isDigit() || letterAt(at_) == u'.')
            ++at_;
        bool isNumber = false;
        const double number = text_.mid(start, at_ - start).toDouble(&isNumber);
        if (!isNumber)
            fail();
        return [number](const XPathFocus&) { return number; };
    }

    XPathExpression readCall() {
        const qsizetype start = at_;
        const QString name = takeName();
        // A name without a bracket is an element, and "text(" begins a step, so both go back to
        // the start and the empty result sends readPath() on to read steps.
        if (name.isEmpty() || isKindOfNode(name) || !take('(')) {
            at_ = start;
            return {};
        }
        std::vector<XPathExpression> arguments;
        if (!take(')')) {
            do {
                arguments.push_back(readExpression());
            } while (take(','));
            need(')');
        }
        XPathExpression call = callFunction(name, std::move(arguments));
        if (!call)
            fail();
        return call;
    }

    static bool isKindOfNode(const QString& name) {
        return name == QLatin1String("text") || name == QLatin1String("node") ||
               name == QLatin1String("comment");
    }

    static XPathStep anyDepth() {
        return {findAxis(QStringLiteral("descendant-or-self")), [](const xmlNode*) { return true; }, {}};
    }

    bool isAtStep() {
        skipBlanks();
        const QChar next = letterAt(at_);
        return next.isLetter() || (!next.isNull() && QStringView(u"_.@*").contains(next));
    }

    void readSteps(Steps& steps) {
        steps.push_back(readStep());
        while (take('/')) {
            if (take('/'))
                steps.push_back(anyDepth());
            steps.push_back(readStep());
        }
    }

    XPathStep readStep() {
        const auto any = [](const xmlNode*) { return true; };
        // Has to be tried before ".", which would fit the first half of it.
        if (take(QLatin1String("..")))
            return {findAxis(QStringLiteral("parent")), any, readPredicates()};
        if (take('.'))
            return {findAxis(QStringLiteral("self")), any, readPredicates()};
        QString axis = take('@') ? QStringLiteral("attribute") : QStringLiteral("child");
        QString name = take('*') ? QStringLiteral("*") : takeName();
        // Only now does it show that the name was an axis: in "child::li", `name` held "child" and
        // is read again as "li".
        if (take(QLatin1String("::"))) {
            axis = name;
            name = take('*') ? QStringLiteral("*") : takeName();
        }
        XPathStep step{findAxis(axis), nameTest(name, axis == QLatin1String("attribute")), {}};
        // An unknown axis, such as "sideways", is null here.
        if (!step.axis || name.isEmpty())
            fail();
        // Without the bracket, "text" stays the name of an element.
        if (isKindOfNode(name) && take('(')) {
            need(')');
            const bool isAny = name == QLatin1String("node");
            const bool isText = name == QLatin1String("text");
            // Comments are left out of a page's tree.
            step.test = [=](const xmlNode* node) { return isAny || (isText && node->type == XML_TEXT_NODE); };
        }
        step.predicates = readPredicates();
        return step;
    }

    std::vector<XPathPredicate> readPredicates() {
        std::vector<XPathPredicate> predicates;
        // Their order matters, since each narrows what the next one counts: "[number(.) mod 2 =
        // 0][last()]" is the last of the even ones.
        while (take('[')) {
            const qsizetype start = at_;
            XPathExpression test = readExpression();
            predicates.push_back({std::move(test), at_ - start});
            need(']');
        }
        return predicates;
    }

    QString text_;
    qsizetype at_ = 0;
    // Open readExpression() calls: it falls again behind each, so expressions side by side do not
    // add up.
    int depth_ = 0;
    // Counts over the whole text and never falls, since in 1 + 1 + 1 each operation holds the one
    // before it.
    int operations_ = 0;
};

} // namespace

XPath::XPath(const QString& text)
    : expression_(XPathReader(text).read()) {}

HtmlNodes XPath::select(xmlNode* top, SelectorEffort& effort) const {
    // At the start `top` is both the current node and the place where paths with "/" begin.
    const XPathValue value = expression_({top, 1, 1, top, effort});
    const auto* nodes = std::get_if<HtmlNodes>(&value);
    // A result that is no list of nodes, such as the truth value of "(//a) = 3", counts as nothing
    // found rather than as an error.
    return nodes ? *nodes : HtmlNodes();
}
