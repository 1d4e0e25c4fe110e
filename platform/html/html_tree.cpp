/*
 * Walks a page's tree in the order of the page without recursion; gathering text and numbering
 * nodes both rest on that walk. sortAsInPage() compares the numbers that numberNodes() left in
 * `_private`, so numbering has to come first.
 */
#include "platform/html/html_tree.h"

#include <algorithm>

namespace {
quintptr placeInPage(const xmlNode* node) { return reinterpret_cast<quintptr>(node->_private); }
} // namespace

xmlNode* following(xmlNode* node, const xmlNode* top) {
    if (node->children)
        return node->children;
    // Climbs until something has a next sibling; meeting `top` first means that its inside is used
    // up.
    while (node != top && !node->next)
        node = node->parent;
    return node == top ? nullptr : node->next;
}

QString textInside(xmlNode* top, SelectorEffort& effort) {
    QByteArray text;
    for (xmlNode* node = top; node; node = following(node, top)) {
        effort.take();
        if (node->type != XML_TEXT_NODE)
            continue;
        const std::string_view piece = viewOf(node->content);
        effort.take(qsizetype(piece.size()));
        text.append(piece.data(), qsizetype(piece.size()));
    }
    return QString::fromUtf8(text);
}

void numberNodes(xmlDoc* document) {
    quintptr number = 0;
    auto* top = reinterpret_cast<xmlNode*>(document);
    for (xmlNode* node = top; node; node = following(node, top)) {
        node->_private = reinterpret_cast<void*>(++number);
        if (node->type != XML_ELEMENT_NODE)
            continue;
        // Attributes come after their element and before its children: in a document with <a
        // href><b>, the numbers are document 1, a 2, href 3, b 4.
        for (xmlAttr* attribute = node->properties; attribute; attribute = attribute->next)
            attribute->_private = reinterpret_cast<void*>(++number);
    }
}

void sortAsInPage(HtmlNodes& nodes, SelectorEffort& effort) {
    effort.take(qsizetype(nodes.size()));
    // With less_equal, equal neighbours count as unsorted, so 1, 2, 2 goes on and loses its second
    // 2.
    if (std::ranges::is_sorted(nodes, std::ranges::less_equal(), placeInPage))
        return;
    std::ranges::sort(nodes, {}, placeInPage);
    const auto repeated = std::ranges::unique(nodes);
    nodes.erase(repeated.begin(), repeated.end());
}
