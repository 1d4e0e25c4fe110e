#include "platform/text/xml_element.h"

#include "platform/async/failure.h"

#include <QXmlStreamReader>

namespace {

constexpr int deepest = 64;

XmlElement readElement(QXmlStreamReader& reader, int depth) {
    if (depth > deepest)
        reader.raiseError(QStringLiteral("too deep"));
    XmlElement element{reader.qualifiedName().toString(), {}, {}};
    while (!reader.hasError() && reader.readNext() != QXmlStreamReader::EndElement) {
        if (reader.isStartElement())
            element.children.push_back(readElement(reader, depth + 1));
        else if (reader.isCharacters())
            element.text += reader.text();
    }
    return element;
}

} // namespace

XmlElement XmlElement::parse(const QByteArray& xml) {
    QXmlStreamReader reader(xml);
    reader.setNamespaceProcessing(false);
    reader.setEntityExpansionLimit(0);
    XmlElement root;
    while (!reader.atEnd())
        if (reader.readNext() == QXmlStreamReader::StartElement)
            root = readElement(reader, 0);
    if (reader.hasError())
        throw Failure(reader.errorString());
    return root;
}

QString XmlElement::textOf(const char* wanted) const {
    for (const XmlElement& child : children)
        if (child.name == QLatin1String(wanted))
            return child.allText();
    return {};
}

std::vector<const XmlElement*> XmlElement::all(const char* wanted) const {
    std::vector<const XmlElement*> found;
    for (const XmlElement& child : children) {
        if (child.name == QLatin1String(wanted))
            found.push_back(&child);
        const auto below = child.all(wanted);
        found.insert(found.end(), below.begin(), below.end());
    }
    return found;
}

QString XmlElement::allText() const {
    QString all = text;
    for (const XmlElement& child : children)
        all += child.allText();
    return all;
}
