/*
 * Turns HTML into a libxml2 tree in two passes: Gumbo parses the UTF-8 text within a budget of
 * memory and time, then copyTree() copies the result node by node and numbers it. Gumbo's nodes
 * live in the Allowance, which lasts until parseHtml() returns, so the copy has to be complete by
 * then. Going over the budget leaves Gumbo by a long jump and ends as a Failure.
 */
#include "platform/html/html_parser.h"

#include "platform/async/failure.h"
#include "platform/html/html_tree.h"

#include <gumbo.h>
#include <libxml/parser.h>

#include <chrono>
#include <csetjmp>
#include <memory_resource>

namespace {

using namespace std::chrono_literals;
using Moment = std::chrono::steady_clock;

constexpr qsizetype mostText = 20'000'000;
constexpr size_t mostMemory = 512'000'000;
constexpr auto mostTime = 3s;
/// Each costs as much as all before it.
constexpr unsigned mostAttributes = 100;

/// All that the parser takes, in one piece: it has no limits of its own, but it cannot go on without memory.
struct Allowance {
    std::pmr::monotonic_buffer_resource memory;
    // Never goes down, since the deallocator does nothing: blocks that Gumbo has dropped still
    // count.
    size_t taken = 0;
    Moment::time_point end = Moment::now() + mostTime;
    std::jmp_buf wayOut;
};

void* allocate(void* userdata, size_t size) {
    auto& allowance = *static_cast<Allowance*>(userdata);
    allowance.taken += size;
    if (allowance.taken > mostMemory || Moment::now() > allowance.end)
        std::longjmp(allowance.wayOut, 1);
    return allowance.memory.allocate(size);
}

/// Null when the allowance is used up. Nothing here needs to be destroyed, so that the jump is safe.
const GumboOutput* parse(Allowance& allowance, const char* text, size_t size) {
    GumboOptions options = kGumboDefaultOptions;
    options.allocator = allocate;
    options.deallocator = [](void*, void*) {};
    options.userdata = &allowance;
    options.max_errors = 0;
    // Gives 0 at first, and 1 when allocate() jumps back here, so the parse is begun once and then
    // given up.
    if (setjmp(allowance.wayOut))
        return nullptr;
    return gumbo_parse_with_options(&options, text, size);
}

const xmlChar* xmlText(const char* text) { return reinterpret_cast<const xmlChar*>(text); }

std::string nameOf(const GumboElement& element) {
    if (element.tag != GUMBO_TAG_UNKNOWN)
        return gumbo_normalized_tagname(element.tag);
    // Gumbo has no name for this tag, so it is cut from the source: "<My-Tag a=1>" shrinks to
    // "My-Tag" and becomes "my-tag".
    GumboStringPiece piece = element.original_tag;
    gumbo_tag_from_original_text(&piece);
    std::string name(piece.data ? piece.data : "", piece.length);
    std::ranges::transform(name, name.begin(), [](char letter) { return QChar::toLower(uchar(letter)); });
    return name;
}

xmlNode* copyOf(xmlDoc* document, const GumboNode& node) {
    switch (node.type) {
    case GUMBO_NODE_ELEMENT:
    case GUMBO_NODE_TEMPLATE: {
        const GumboElement& element = node.v.element;
        xmlNode* copy = xmlNewDocNode(document, nullptr, xmlText(nameOf(element).c_str()), nullptr);
        for (unsigned index = 0; index < std::min(element.attributes.length, mostAttributes); ++index) {
            const auto* attribute = static_cast<const GumboAttribute*>(element.attributes.data[index]);
            xmlNewProp(copy, xmlText(attribute->name), xmlText(attribute->value));
        }
        return copy;
    }
    case GUMBO_NODE_TEXT:
    case GUMBO_NODE_CDATA:
    case GUMBO_NODE_WHITESPACE:
        return xmlNewDocText(document, xmlText(node.v.text.text));
    default:
        // Comments, for example, get no copy, and copyTree() passes over them.
        return nullptr;
    }
}

/// Without recursion, since a page may be deeper than any stack.
XmlDocument copyTree(const GumboNode& root) {
    static const bool isReady = (xmlInitParser(), true);
    Q_UNUSED(isReady)
    XmlDocument document(xmlNewDoc(xmlText("1.0")));
    xmlNode* top = copyOf(document.get(), root);
    xmlDocSetRootElement(document.get(), top);

    struct Level {
        const GumboVector* children;
        unsigned next;
        xmlNode* copy;
    };
    std::vector<Level> levels{{&root.v.element.children, 0, top}};
    while (!levels.empty()) {
        // This reference is used only before push_back() below, which may move the levels and
        // leave it dangling.
        Level& level = levels.back();
        if (level.next == level.children->length) {
            levels.pop_back();
            continue;
        }
        const auto* child = static_cast<const GumboNode*>(level.children->data[level.next++]);
        xmlNode* copy = copyOf(document.get(), *child);
        if (!copy)
            continue;
        // A text that follows another text is merged into it and freed, so only the returned node
        // may be used from here on. "a<!-- -->b" becomes one text "ab" this way.
        copy = xmlAddChild(level.copy, copy);
        if (copy->type == XML_ELEMENT_NODE)
            levels.push_back({&child->v.element.children, 0, copy});
    }
    numberNodes(document.get());
    return document;
}

} // namespace

void FreeXmlDocument::operator()(_xmlDoc* document) const { xmlFreeDoc(document); }

XmlDocument parseHtml(const QString& html) {
    const QByteArray text = html.toUtf8();
    Allowance allowance;
    // Measured in UTF-8 bytes, not in letters: a Chinese letter mostly takes three.
    const GumboOutput* page =
        text.size() > mostText ? nullptr : parse(allowance, text.constData(), size_t(text.size()));
    if (!page)
        throw Failure(QStringLiteral("网页太大，无法解析"));
    return copyTree(*page->root);
}
