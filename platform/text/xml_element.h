#pragma once

#include <QByteArray>
#include <QString>

#include <vector>

/// A small XML document as a tree. Names are the tags as they stand there, prefix included. Entities that a
/// document declares itself are not expanded: such a document is refused.
struct XmlElement {
    /// Throws a Failure when the text is not XML.
    static XmlElement parse(const QByteArray& xml);

    /// The text of the first child of that name; empty when there is none.
    QString textOf(const char* name) const;
    /// All elements of that name below this one, in the order of the document.
    std::vector<const XmlElement*> all(const char* name) const;
    /// With that of everything inside it.
    QString allText() const;

    QString name;
    QString text;
    std::vector<XmlElement> children;
};
