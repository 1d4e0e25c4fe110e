/*
 * Converts between the kinds of values an expression gives, and compares them by XPath's rules.
 * compare splits each side into parts, one for each node of a list or else the value itself, and
 * looks for a pair that fits; compareParts decides for each pair whether it is compared as truths,
 * numbers or texts. Reading nodes and comparing texts is charged to the effort, because two lists
 * make as many pairs as the product of their sizes.
 */
#include "platform/html/xpath_value.h"

#include <QLocale>
#include <QRegularExpression>

#include <algorithm>
#include <cmath>

namespace {

// Takes an optional minus but no plus: " -5. " gives -5 and ".5" gives 0.5, while "+5" and an
// empty text give NaN.
double numberIn(const QString& text) {
    // Also without what other readers of numbers take: "1e5", "inf".
    static const QRegularExpression form(QStringLiteral("^\\s*(-?(?:\\d+(?:\\.\\d*)?|\\.\\d+))\\s*$"));
    const auto match = form.match(text);
    return match.hasMatch() ? match.captured(1).toDouble() : std::nan("");
}

QString textFrom(double number) {
    if (std::isnan(number))
        return QStringLiteral("NaN");
    if (std::isinf(number))
        return number > 0 ? QStringLiteral("Infinity") : QStringLiteral("-Infinity");
    // The comparison with 0 also catches negative zero, which would be written "-0". The format
    // 'f' keeps large numbers free of exponents, and the shortest precision writes 3.0 as "3".
    return QString::number(number == 0 ? 0 : number, 'f', QLocale::FloatingPointShortest);
}

/// What is compared: nodes by their texts, or all together with a truth.
std::vector<XPathValue> partsOf(const XPathValue& value, const XPathValue& other, SelectorEffort& effort) {
    const auto* nodes = std::get_if<HtmlNodes>(&value);
    if (!nodes)
        return {value};
    // Against a truth, an empty list counts as false and can still fit.
    if (std::holds_alternative<bool>(other))
        return {!nodes->empty()};
    // Here an empty list leaves no parts, so no comparison with it holds, not even NotEqual.
    std::vector<XPathValue> parts;
    for (xmlNode* node : *nodes)
        parts.push_back(textInside(node, effort));
    return parts;
}

// With NaN on either side only NotEqual holds.
template <class T> bool fits(XPathComparison how, const T& left, const T& right) {
    switch (how) {
    case XPathComparison::Equal:
        return left == right;
    case XPathComparison::NotEqual:
        return left != right;
    case XPathComparison::Less:
        return left < right;
    case XPathComparison::LessOrEqual:
        return left <= right;
    case XPathComparison::Greater:
        return left > right;
    default:
        return left >= right;
    }
}

bool compareParts(XPathComparison how, const XPathValue& left, const XPathValue& right,
                  SelectorEffort& effort) {
    // Charged for each pair, as the same text is compared again with every part of the other side.
    for (const XPathValue* side : {&left, &right})
        if (const auto* text = std::get_if<QString>(side))
            effort.take(1 + text->size() / 16);
    // The argument only names the type to look for; its value is not used.
    const auto isEither = [&]<class T>(T) {
        return std::holds_alternative<T>(left) || std::holds_alternative<T>(right);
    };
    // The order of the checks is the rule: a truth on either side wins over a number, and a number
    // over text. Less and greater always compare numbers, so "10" is greater than "9".
    if (how == XPathComparison::Equal || how == XPathComparison::NotEqual) {
        if (isEither(true))
            return fits(how, truthOf(left), truthOf(right));
        // partsOf has replaced lists of nodes, so without truths and numbers both sides are texts.
        if (!isEither(0.0))
            return fits(how, std::get<QString>(left), std::get<QString>(right));
    }
    return fits(how, numberOf(left, effort), numberOf(right, effort));
}

} // namespace

bool truthOf(const XPathValue& value) {
    if (const auto* number = std::get_if<double>(&value))
        return *number != 0 && !std::isnan(*number);
    // Any letter makes it true, even in "0" or "false".
    if (const auto* text = std::get_if<QString>(&value))
        return !text->isEmpty();
    const auto* nodes = std::get_if<HtmlNodes>(&value);
    return nodes ? !nodes->empty() : std::get<bool>(value);
}

double numberOf(const XPathValue& value, SelectorEffort& effort) {
    if (const auto* number = std::get_if<double>(&value))
        return *number;
    if (const auto* isTrue = std::get_if<bool>(&value))
        return *isTrue;
    // A list counts by the text of its first node alone; an empty one becomes an empty text and so
    // NaN.
    return numberIn(textOf(value, effort));
}

QString textOf(const XPathValue& value, SelectorEffort& effort) {
    if (const auto* nodes = std::get_if<HtmlNodes>(&value))
        return nodes->empty() ? QString() : textInside(nodes->front(), effort);
    if (const auto* number = std::get_if<double>(&value))
        return textFrom(*number);
    if (const auto* isTrue = std::get_if<bool>(&value))
        return *isTrue ? QStringLiteral("true") : QStringLiteral("false");
    return std::get<QString>(value);
}

bool compare(XPathComparison how, const XPathValue& left, const XPathValue& right, SelectorEffort& effort) {
    const std::vector<XPathValue> lefts = partsOf(left, right, effort);
    const std::vector<XPathValue> rights = partsOf(right, left, effort);
    // One fitting pair is enough, so nodes with the texts "a" and "b" are both equal and unequal
    // to "a".
    return std::ranges::any_of(lefts, [&](const XPathValue& one) {
        return std::ranges::any_of(
            rights, [&](const XPathValue& other) { return compareParts(how, one, other, effort); });
    });
}
