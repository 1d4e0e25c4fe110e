#pragma once

#include "platform/html/html_tree.h"

#include <functional>
#include <variant>

/// What an XPath expression gives. Nodes stand in the order of the page.
using XPathValue = std::variant<HtmlNodes, QString, double, bool>;

/// Where an expression is asked.
struct XPathFocus {
    xmlNode* node;
    size_t position; ///< among `size`, counted from 1
    size_t size;
    xmlNode* top; ///< where paths begin that start with "/"
    SelectorEffort& effort;
};
using XPathExpression = std::function<XPathValue(const XPathFocus&)>;

bool truthOf(const XPathValue& value);
double numberOf(const XPathValue& value, SelectorEffort& effort);
QString textOf(const XPathValue& value, SelectorEffort& effort);

enum class XPathComparison { Equal, NotEqual, Less, LessOrEqual, Greater, GreaterOrEqual };
/// Of nodes it is enough that one fits.
bool compare(XPathComparison how, const XPathValue& left, const XPathValue& right, SelectorEffort& effort);
