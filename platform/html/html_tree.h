#pragma once

#include "platform/html/selector_effort.h"

#include <QString>

#include <libxml/tree.h>

#include <string_view>
#include <vector>

/// What both kinds of selector know of a page's tree.

using HtmlNodes = std::vector<xmlNode*>;

inline std::string_view viewOf(const xmlChar* text) {
    return text ? std::string_view(reinterpret_cast<const char*>(text)) : std::string_view();
}

/// The one after it in the page, as long as that lies inside `top`.
xmlNode* following(xmlNode* node, const xmlNode* top);
/// All text inside, as it stands.
QString textInside(xmlNode* node, SelectorEffort& effort);

/// Numbers all nodes and attributes, so that what is found can be put in the order of the page.
void numberNodes(xmlDoc* document);
/// Each only once, too.
void sortAsInPage(HtmlNodes& nodes, SelectorEffort& effort);
