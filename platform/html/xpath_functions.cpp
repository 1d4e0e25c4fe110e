/*
 * Finds a function of XPath by name and number of arguments in a table and binds it to its
 * argument expressions. The expression this gives evaluates the arguments in order at the focus it
 * is asked with, collects them in a Call and passes that to the table's function. The functions
 * read them through Call, which converts to text, number or nodes on demand and charges the work
 * to the effort in the focus. Since the number of arguments is checked when the expression is
 * built, the functions index them without asking again.
 */
#include "platform/html/xpath_functions.h"

#include <cmath>

namespace {

// Holds the focus by reference, so it must not outlive the evaluation that made it.
struct Call {
    const XPathFocus& focus;
    std::vector<XPathValue> arguments;

    QString text(size_t index) const { return textOf(arguments[index], focus.effort); }
    double number(size_t index) const { return numberOf(arguments[index], focus.effort); }
    /// Those that take nodes get none from anything else.
    HtmlNodes nodes() const {
        const auto* nodes = std::get_if<HtmlNodes>(&arguments[0]);
        return nodes ? *nodes : HtmlNodes();
    }
    qsizetype find(const QString& text, const QString& wanted) const {
        // Charged before the search and with both lengths, so the work is accounted for before it
        // is done.
        focus.effort.takeSearch(text.size(), wanted.size());
        return text.indexOf(wanted);
    }
};

// Halves go up, not away from zero: 2.5 gives 3 and -2.5 gives -2, where std::round would give -3.
// NaN stays NaN.
double rounded(double number) { return std::floor(number + 0.5); }

XPathValue nameOfFirst(const Call& call) {
    const HtmlNodes nodes = call.nodes();
    // libxml2 calls every text node "text", which is no name to XPath, so these give an empty
    // text, as an empty list does.
    if (nodes.empty() || nodes[0]->type == XML_TEXT_NODE || nodes[0]->type == XML_DOCUMENT_NODE)
        return QString();
    return QString::fromUtf8(viewOf(nodes[0]->name));
}

XPathValue concat(const Call& call) {
    QString all;
    for (size_t index = 0; index < call.arguments.size(); ++index)
        all += call.text(index);
    return all;
}

XPathValue substringBefore(const Call& call) {
    const QString text = call.text(0);
    // A text that is not found gives -1, for which left() would return everything; raised to 0 it
    // gives an empty text.
    return text.left(std::max<qsizetype>(call.find(text, call.text(1)), 0));
}

XPathValue substringAfter(const Call& call) {
    const QString text = call.text(0);
    const QString wanted = call.text(1);
    const qsizetype at = call.find(text, wanted);
    return at < 0 ? QString() : text.mid(at + wanted.size());
}

/// Letters are counted from 1, and may be asked for beyond both ends.
XPathValue substring(const Call& call) {
    const QString text = call.text(0);
    const double start = rounded(call.number(1));
    // The end is exclusive and comes from the rounded start: "abcdef" from 0 with length 3 has
    // start 0 and end 3, is cut to 1 and 3, and gives "ab".
    const double end = call.arguments.size() > 2 ? start + rounded(call.number(2)) : double(text.size()) + 1;
    const double first = std::max(start, 1.0);
    const double last = std::min(end, double(text.size()) + 1);
    // NaN needs its own check, since first >= last is false for it. Infinite bounds have been cut
    // to the text by now, so the casts below stay in range.
    return std::isnan(start) || std::isnan(end) || first >= last
               ? QString()
               : text.mid(qsizetype(first) - 1, qsizetype(last - first));
}

XPathValue translate(const Call& call) {
    const QString from = call.text(1);
    const QString to = call.text(2);
    QString text;
    for (const QChar letter : call.text(0)) {
        // Each letter is searched for in `from`, so a long `from` makes each of them dearer.
        call.focus.effort.take(1 + from.size() / 16);
        // The first occurrence in `from` decides. With "abc" and "AB", a becomes A, b becomes B,
        // and c is dropped because `to` has no partner for it.
        const qsizetype at = from.indexOf(letter);
        if (at < 0)
            text += letter;
        else if (at < to.size())
            text += to[at];
    }
    return text;
}

XPathValue sum(const Call& call) {
    double all = 0;
    // Each node goes into a list of its own because numberOf reads just the first node of a list.
    // One text that is no number makes the whole sum NaN; no nodes give 0.
    for (xmlNode* node : call.nodes())
        all += numberOf(HtmlNodes{node}, call.focus.effort);
    return all;
}

struct Function {
    const char* name;
    size_t least;
    size_t most;
    XPathValue (*run)(const Call&);
    /// Without an argument it is about the node where it stands.
    bool isOfNode = false;
};

// Expressions keep references to these entries, so the table has to last as long as the program. A
// function that reads its first argument needs either a `least` of 1 or more or isOfNode;
// otherwise it would index an empty list.
const Function functions[] = {
    {"position", 0, 0, [](const Call& call) -> XPathValue { return double(call.focus.position); }},
    {"last", 0, 0, [](const Call& call) -> XPathValue { return double(call.focus.size); }},
    {"count", 1, 1, [](const Call& call) -> XPathValue { return double(call.nodes().size()); }},
    {"name", 0, 1, nameOfFirst, true},
    {"local-name", 0, 1, nameOfFirst, true},
    {"string", 0, 1, [](const Call& call) -> XPathValue { return call.text(0); }, true},
    {"string-length", 0, 1, [](const Call& call) -> XPathValue { return double(call.text(0).size()); }, true},
    {"normalize-space", 0, 1, [](const Call& call) -> XPathValue { return call.text(0).simplified(); }, true},
    {"concat", 2, 100, concat},
    {"contains", 2, 2,
     [](const Call& call) -> XPathValue { return call.find(call.text(0), call.text(1)) >= 0; }},
    {"starts-with", 2, 2,
     [](const Call& call) -> XPathValue { return call.text(0).startsWith(call.text(1)); }},
    {"substring-before", 2, 2, substringBefore},
    {"substring-after", 2, 2, substringAfter},
    {"substring", 2, 3, substring},
    {"translate", 3, 3, translate},
    {"boolean", 1, 1, [](const Call& call) -> XPathValue { return truthOf(call.arguments[0]); }},
    {"not", 1, 1, [](const Call& call) -> XPathValue { return !truthOf(call.arguments[0]); }},
    {"true", 0, 0, [](const Call&) -> XPathValue { return true; }},
    {"false", 0, 0, [](const Call&) -> XPathValue { return false; }},
    {"number", 0, 1, [](const Call& call) -> XPathValue { return call.number(0); }, true},
    {"sum", 1, 1, sum},
    {"floor", 1, 1, [](const Call& call) -> XPathValue { return std::floor(call.number(0)); }},
    {"ceiling", 1, 1, [](const Call& call) -> XPathValue { return std::ceil(call.number(0)); }},
    {"round", 1, 1, [](const Call& call) -> XPathValue { return rounded(call.number(0)); }},
};

} // namespace

XPathExpression callFunction(const QString& name, std::vector<XPathExpression> arguments) {
    for (const Function& function : functions) {
        if (name != QLatin1String(function.name) || arguments.size() < function.least ||
            arguments.size() > function.most)
            continue;
        // Moving the arguments inside the loop is possible because the loop ends here.
        return [&function, arguments = std::move(arguments)](const XPathFocus& focus) {
            Call call{focus, {}};
            for (const XPathExpression& argument : arguments)
                call.arguments.push_back(argument(focus));
            // So name() within a predicate is about the node being tested, as if it had been
            // passed as a list of one.
            if (function.isOfNode && call.arguments.empty())
                call.arguments.push_back(HtmlNodes{focus.node});
            return function.run(call);
        };
    }
    return {};
}
