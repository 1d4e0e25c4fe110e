/*
 * Follows the steps of a path through the tree of a page. For each node it has, follow walks the
 * step's axis, keeps what passes the step's test and lets filter narrow that by one predicate
 * after another; the sorted result is where the next step starts. Axes are plain functions that
 * hand nodes to a visitor, nearest first, which is what gives positions in predicates their
 * meaning. Visits, finds and predicates are charged to the effort in the focus.
 */
#include "platform/html/xpath_steps.h"

#include <algorithm>

namespace {

using Visit = std::function<void(xmlNode*)>;

// In libxml2 an attribute has its value as children and other attributes as siblings. XPath knows
// neither, so the walks over children and siblings stop at one.
bool isAttribute(const xmlNode* node) { return node->type == XML_ATTRIBUTE_NODE; }

void visitChildren(xmlNode* start, const Visit& visit) {
    if (!isAttribute(start))
        for (xmlNode* node = start->children; node; node = node->next)
            visit(node);
}

void visitInside(xmlNode* start, const Visit& visit) {
    // Moves on before the first visit, so the start itself is left out; withSelf adds it where an
    // axis wants it.
    if (!isAttribute(start))
        for (xmlNode* node = start; (node = following(node, start));)
            visit(node);
}

// Visits what is inside in the reverse order of the page, without the start: if it holds b, with c
// inside, and then d, the order is d, c, b.
void visitInsideFromEnd(xmlNode* start, const Visit& visit) {
    // Without recursion, since a page may be deeper than any stack.
    xmlNode* node = start;
    while (node->last)
        node = node->last;
    while (node != start) {
        visit(node);
        if (!node->prev) {
            // All siblings are done, and with them everything inside the parent, so the parent is
            // next.
            node = node->parent;
            continue;
        }
        node = node->prev;
        while (node->last)
            node = node->last;
    }
}

// Attributes need no check here, as their parent is the element that carries them.
void visitAbove(xmlNode* start, const Visit& visit) {
    for (xmlNode* node = start->parent; node; node = node->parent)
        visit(node);
}

void visitAfter(xmlNode* start, const Visit& visit) {
    if (!isAttribute(start))
        for (xmlNode* node = start->next; node; node = node->next)
            visit(node);
}

void visitBefore(xmlNode* start, const Visit& visit) {
    if (!isAttribute(start))
        for (xmlNode* node = start->prev; node; node = node->prev)
            visit(node);
}

// The walk is a template argument so that the result is again a plain function, as the table of
// axes needs.
template <void (*walk)(xmlNode*, const Visit&)> void withSelf(xmlNode* start, const Visit& visit) {
    visit(start);
    walk(start, visit);
}

// Takes the later siblings of the start and of everything above it, each with its inside.
// Ancestors are not visited themselves.
void visitFollowing(xmlNode* start, const Visit& visit) {
    for (xmlNode* above = start; above; above = above->parent)
        visitAfter(above, [&visit](xmlNode* node) { withSelf<visitInside>(node, visit); });
}

void visitPreceding(xmlNode* start, const Visit& visit) {
    for (xmlNode* above = start; above; above = above->parent)
        visitBefore(above, [&visit](xmlNode* node) {
            // The inside comes before the node itself, because in the page it stands behind the
            // node's start and so is nearer.
            visitInsideFromEnd(node, visit);
            visit(node);
        });
}

const XPathAxis axes[] = {
    {"child", visitChildren},
    {"descendant", visitInside},
    {"descendant-or-self", withSelf<visitInside>},
    {"self", [](xmlNode* start, const Visit& visit) { visit(start); }},
    {"parent",
     [](xmlNode* start, const Visit& visit) {
         if (start->parent)
             visit(start->parent);
     }},
    {"ancestor", visitAbove},
    {"ancestor-or-self", withSelf<visitAbove>},
    {"following-sibling", visitAfter},
    {"preceding-sibling", visitBefore},
    {"following", visitFollowing},
    {"preceding", visitPreceding},
    {"attribute",
     [](xmlNode* start, const Visit& visit) {
         // Only elements have a list of attributes. xmlAttr begins with the same fields as
         // xmlNode, which is what the cast relies on.
         if (start->type == XML_ELEMENT_NODE)
             for (xmlAttr* attribute = start->properties; attribute; attribute = attribute->next)
                 visit(reinterpret_cast<xmlNode*>(attribute));
     }},
};

} // namespace

const XPathAxis* findAxis(const QString& name) {
    const auto found = std::ranges::find_if(
        axes, [&name](const XPathAxis& axis) { return name == QLatin1String(axis.name); });
    return found == std::end(axes) ? nullptr : found;
}

HtmlNodes follow(const std::vector<XPathStep>& steps, HtmlNodes nodes, const XPathFocus& focus) {
    for (const XPathStep& step : steps) {
        HtmlNodes found;
        for (xmlNode* start : nodes) {
            // Predicates count anew for each start: "li[2]" from two lists finds the second item
            // of both. Finds of earlier starts stand before `first` and are left alone.
            const size_t first = found.size();
            step.axis->walk(start, [&](xmlNode* node) {
                // Taken before the test, since a node that fails it has cost a visit, too.
                focus.effort.take();
                if (!step.test(node))
                    return;
                // The list takes memory, too.
                focus.effort.take(4);
                found.push_back(node);
            });
            for (const XPathPredicate& predicate : step.predicates)
                filter(found, first, predicate, focus);
        }
        // Axes that go backwards and starts that lie within each other leave the finds out of
        // order.
        sortAsInPage(found, focus.effort);
        nodes = std::move(found);
    }
    return nodes;
}

void filter(HtmlNodes& nodes, size_t first, const XPathPredicate& predicate, const XPathFocus& focus) {
    const size_t size = nodes.size() - first;
    // Survivors are moved forward in place; `kept` never passes the node being read, so none is
    // overwritten unread.
    size_t kept = first;
    for (size_t position = 1; position <= size; ++position) {
        xmlNode* node = nodes[first + position - 1];
        focus.effort.take(1 + predicate.length / 8);
        // The size is the one from before filtering, so last() stays the same for all nodes of a
        // round.
        const XPathValue value = predicate.test({node, position, size, focus.top, focus.effort});
        const auto* wanted = std::get_if<double>(&value);
        // A number is a position, not a truth: [2] keeps the second node and [1.5] none, though
        // both would be true.
        if (wanted ? *wanted == double(position) : truthOf(value))
            nodes[kept++] = node;
    }
    nodes.resize(kept);
}
