#pragma once

#include "platform/html/xpath_value.h"

/// An XPath 1.0 expression over a page, without variables and namespaces. An engine of our own, because it
/// has to end when the page's allowance does: one comparison of two lists of nodes can take hours.
class XPath {
public:
    /// Throws a Failure when it is invalid.
    explicit XPath(const QString& text);

    /// What it finds from this node on, in the order of the page. Paths that begin with "/" begin here.
    HtmlNodes select(xmlNode* top, SelectorEffort& effort) const;

private:
    XPathExpression expression_;
};
