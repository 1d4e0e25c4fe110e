/*
 * Answers selectors asked of a page or of one node in it. Both select() methods end in
 * selectFrom(), which charges the selector's length, tells XPath from CSS by how it begins, and
 * wraps the nodes found so that they share the page's one effort. They hold bare pointers into the
 * page's tree, which is why the page has to outlive them.
 */
#include "platform/html/html_page.h"

#include "platform/html/css_selector.h"
#include "platform/html/xpath.h"

namespace {

HtmlNodes selectByCss(xmlNode* start, const QString& text, SelectorEffort& effort) {
    const CssSelector selector(text);
    HtmlNodes found;
    // `start` itself is not tested, since the walk moves on before its first look.
    for (xmlNode* node = start; (node = following(node, start));)
        if (node->type == XML_ELEMENT_NODE && selector.matches(node, effort))
            found.push_back(node);
    return found;
}

} // namespace

bool isXPathSelector(const QString& selector) {
    return selector.startsWith(QLatin1String("//")) || selector.startsWith(QLatin1String("(//"));
}

bool HtmlNode::isElement() const { return node_->type == XML_ELEMENT_NODE; }

QString HtmlNode::text() const { return textInside(node_, *effort_); }

QString HtmlNode::attribute(const char* name) const {
    if (isElement())
        for (xmlAttr* attribute = node_->properties; attribute; attribute = attribute->next)
            if (viewOf(attribute->name) == name)
                return textInside(reinterpret_cast<xmlNode*>(attribute), *effort_);
    return {};
}

std::vector<HtmlNode> HtmlNode::select(const QString& selector) const {
    return HtmlPage::selectFrom(node_, selector, *effort_);
}

std::vector<HtmlNode> HtmlPage::select(const QString& selector) const {
    // libxml2 gives documents and nodes the same leading fields, so the walk may begin at the
    // document, above the root element.
    return selectFrom(reinterpret_cast<xmlNode*>(document_.get()), selector, effort_);
}

std::vector<HtmlNode> HtmlPage::selectFrom(xmlNode* start, const QString& selector, SelectorEffort& effort) {
    // It is read anew for each item of a list.
    effort.take(selector.size());
    const HtmlNodes nodes = isXPathSelector(selector) ? XPath(selector).select(start, effort)
                                                      : selectByCss(start, selector, effort);
    std::vector<HtmlNode> found;
    for (xmlNode* node : nodes)
        found.push_back(HtmlNode(node, effort));
    return found;
}
