#include "platform/html/html_page.h"

#include "platform/async/failure.h"
#include "platform/html/css_selector.h"

#include <QRegularExpression>

#include <libxml/xpath.h>

namespace {

/// Steps of the evaluation; 2,000 items of a real page take some thousands each.
constexpr unsigned long mostSteps = 20'000'000;

template <auto free> struct FreeBy {
    template <class T> void operator()(T* thing) const { free(thing); }
};
using XPathContext = std::unique_ptr<xmlXPathContext, FreeBy<xmlXPathFreeContext>>;
using XPathResult = std::unique_ptr<xmlXPathObject, FreeBy<xmlXPathFreeObject>>;

void keepQuiet(void*, xmlErrorPtr) {}

std::vector<xmlNode*> selectByXPath(xmlNode* start, const QString& xpath) {
    const XPathContext context(xmlXPathNewContext(start->doc));
    context->error = keepQuiet;
    context->opLimit = mostSteps;
    context->node = start;
    const XPathResult result(
        xmlXPathEvalExpression(reinterpret_cast<const xmlChar*>(xpath.toUtf8().constData()), context.get()));
    if (!result)
        throw Failure(QStringLiteral("无效的 XPath: ") + xpath);
    std::vector<xmlNode*> nodes;
    if (result->type != XPATH_NODESET || !result->nodesetval)
        return nodes;
    for (int index = 0; index < result->nodesetval->nodeNr; ++index)
        // Those of namespaces belong to the result, and go with it.
        if (xmlNode* node = result->nodesetval->nodeTab[index]; node->type != XML_NAMESPACE_DECL)
            nodes.push_back(node);
    return nodes;
}

/// The one after it in the page, as long as that lies inside `top`.
xmlNode* following(xmlNode* node, const xmlNode* top) {
    if (node->children)
        return node->children;
    while (node != top && !node->next)
        node = node->parent;
    return node == top ? nullptr : node->next;
}

std::vector<xmlNode*> selectByCss(xmlNode* start, const QString& text) {
    const CssSelector selector(text);
    SelectorEffort effort;
    std::vector<xmlNode*> found;
    for (xmlNode* node = start; (node = following(node, start));)
        if (node->type == XML_ELEMENT_NODE && selector.matches(node, effort))
            found.push_back(node);
    return found;
}

QString takeText(xmlChar* text) {
    const std::unique_ptr<xmlChar, void (*)(void*)> owned(text, [](void* memory) { xmlFree(memory); });
    return QString::fromUtf8(reinterpret_cast<const char*>(text));
}

} // namespace

bool isXPathSelector(const QString& selector) {
    return selector.startsWith(QLatin1String("//")) || selector.startsWith(QLatin1String("(//"));
}

QString xpathInside(const QString& xpath) {
    static const QRegularExpression beforePath(
        R"re((?:^|[(\[,|=<>+\-]|[\s)\]"'](?:and|or|div|mod)\s)\s*$)re");
    QString inside;
    QChar quote;
    for (const QChar letter : xpath) {
        if (!quote.isNull())
            quote = letter == quote ? QChar() : quote;
        else if (letter == u'"' || letter == u'\'')
            quote = letter;
        else if (letter == u'/' && beforePath.match(inside).hasMatch())
            inside += u'.';
        inside += letter;
    }
    return inside;
}

bool HtmlNode::isElement() const { return node_->type == XML_ELEMENT_NODE; }

QString HtmlNode::text() const { return takeText(xmlNodeGetContent(node_)); }

QString HtmlNode::attribute(const char* name) const {
    return isElement() ? takeText(xmlGetProp(node_, reinterpret_cast<const xmlChar*>(name))) : QString();
}

std::vector<HtmlNode> HtmlNode::select(const QString& selector) const {
    return HtmlPage::selectFrom(node_, selector);
}

std::vector<HtmlNode> HtmlPage::select(const QString& selector) const {
    return selectFrom(reinterpret_cast<xmlNode*>(document_.get()), selector);
}

std::vector<HtmlNode> HtmlPage::selectFrom(xmlNode* start, const QString& selector) {
    std::vector<xmlNode*> nodes;
    if (!isXPathSelector(selector))
        nodes = selectByCss(start, selector);
    else
        nodes = selectByXPath(start, start->type == XML_ELEMENT_NODE ? xpathInside(selector) : selector);
    std::vector<HtmlNode> found;
    for (xmlNode* node : nodes)
        found.push_back(HtmlNode(node));
    return found;
}
