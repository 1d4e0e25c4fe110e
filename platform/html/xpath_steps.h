#pragma once

#include "platform/html/xpath_value.h"

/// The steps of a path, such as "li[2]" or "@href".

/// A way from one node to others, nearest first.
struct XPathAxis {
    const char* name;
    void (*walk)(xmlNode* start, const std::function<void(xmlNode*)>& visit);
};
/// Null when there is none of that name.
const XPathAxis* findAxis(const QString& name);

struct XPathPredicate {
    XPathExpression test;
    qsizetype length; ///< of its text, which says what it costs
};

struct XPathStep {
    const XPathAxis* axis;
    std::function<bool(const xmlNode*)> test;
    std::vector<XPathPredicate> predicates;
};

HtmlNodes follow(const std::vector<XPathStep>& steps, HtmlNodes nodes, const XPathFocus& focus);
/// Keeps of the nodes from `first` on those that fit.
void filter(HtmlNodes& nodes, size_t first, const XPathPredicate& predicate, const XPathFocus& focus);
