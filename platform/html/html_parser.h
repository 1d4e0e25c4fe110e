#pragma once

#include <QString>

#include <memory>

struct _xmlDoc;

struct FreeXmlDocument {
    void operator()(_xmlDoc* document) const;
};
using XmlDocument = std::unique_ptr<_xmlDoc, FreeXmlDocument>;

/// The tree that a browser makes of a page. Throws a Failure for one that would cost too much time or memory:
/// a small page is enough for that when its elements are never closed.
XmlDocument parseHtml(const QString& html);
