#pragma once

#include "platform/html/html_parser.h"
#include "platform/html/selector_effort.h"

#include <vector>

struct _xmlNode;

/// An element, an attribute or a text of an HtmlPage; only valid as long as that.
class HtmlNode {
public:
    bool isElement() const;
    /// All text inside, as it stands.
    QString text() const;
    /// Empty when it has none of that name.
    QString attribute(const char* name) const;

    /// What the selector finds inside this element, in the order of the page. Paths that begin with "/" begin
    /// here.
    std::vector<HtmlNode> select(const QString& selector) const;

private:
    friend class HtmlPage;
    HtmlNode(_xmlNode* node, SelectorEffort& effort)
        : node_(node)
        , effort_(&effort) {}

    _xmlNode* node_;
    SelectorEffort* effort_; ///< of the whole page
};

/// A web page, to be asked with selectors: XPath when they begin with "//" or "(//", else CSS. Both page and
/// selectors may come from strangers: what is invalid throws a Failure, and so does everything once the page
/// has cost 3 s of processor time. For workers, since a big page takes a while; asked on the thread that made
/// it.
///
///     const HtmlPage page(html);
///     for (const HtmlNode& link : page.select("ul.films a"))
///         titles << link.text();
class HtmlPage {
public:
    explicit HtmlPage(const QString& html)
        : document_(parseHtml(html)) {}

    std::vector<HtmlNode> select(const QString& selector) const;

private:
    friend class HtmlNode;
    static std::vector<HtmlNode> selectFrom(_xmlNode* start, const QString& selector, SelectorEffort& effort);

    mutable SelectorEffort effort_; ///< begins before the page is read
    XmlDocument document_;
};

bool isXPathSelector(const QString& selector);