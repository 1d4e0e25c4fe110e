/*
 * Turns a server's XML answer about a folder into a list of entries. The stream is read forward
 * once: readMultistatus walks the responses, readResponse takes one, and readPropertyGroup and
 * readProperty fill its DavEntry. Each reader has to leave the stream at the end of the element it
 * was called on, because its caller's loop goes on from there. Names and paths are made only after
 * all responses are read, from the last decoded segment and the caller's folder, since the
 * folder's own response can stand anywhere.
 */
#include "platform/webdav/multistatus.h"

#include "platform/text/date_text.h"

#include <QUrl>
#include <QXmlStreamReader>

#include <algorithm>

namespace {

// Compared with the root element only; below it the local names decide, whatever their prefix.
const QLatin1String dav("DAV:");

struct Response {
    /// Each decoded by itself: a name may hold what separates names.
    QStringList segments;
    DavEntry entry;
};

QStringList segmentsOf(const QString& href) {
    // Some servers give whole addresses.
    const qsizetype scheme = href.indexOf(QLatin1String("://"));
    // With "://" at 4, the search for "/" starts at 7, behind the slashes of the scheme. An
    // address that ends with its host gives -1 and so no segments.
    const qsizetype start = scheme < 0 ? 0 : href.indexOf('/', scheme + 3);
    QStringList segments;
    // Split first, decode after: "%2E%2E%2Fb" stays one segment, "../b", which isName can then
    // refuse.
    if (start >= 0)
        for (const QString& segment : href.mid(start).split('/', Qt::SkipEmptyParts))
            segments.append(QUrl::fromPercentEncoding(segment.toUtf8()));
    return segments;
}

void readProperty(QXmlStreamReader& xml, DavEntry& entry) {
    const QString name = xml.name().toString();
    if (name == QLatin1String("resourcetype")) {
        // A resource can have several types, so a later one must not clear the flag that
        // "collection" has set.
        while (xml.readNextStartElement()) {
            entry.isFolder |= xml.name() == QLatin1String("collection");
            xml.skipCurrentElement();
        }
        return;
    }
    const QString text = xml.readElementText(QXmlStreamReader::SkipChildElements).trimmed();
    if (name == QLatin1String("getcontentlength")) {
        bool isNumber = false;
        const qint64 size = text.toLongLong(&isNumber);
        // Without a usable number the size stays empty, which is not the same as a file of 0
        // bytes.
        if (isNumber && size >= 0)
            entry.size = size;
    } else if (name == QLatin1String("getcontenttype")) {
        entry.contentType = text;
    } else if (name == QLatin1String("getetag")) {
        entry.eTag = text;
    } else if (name == QLatin1String("getlastmodified")) {
        entry.modified = timeInHeader(text);
    }
}

/// Properties that the server does not have come in a group of their own, with another status.
void readPropertyGroup(QXmlStreamReader& xml, DavEntry& entry) {
    // The status can follow the properties, so they go into a copy first. A 404 group with an
    // empty getetag would otherwise wipe the tag that a 200 group gave.
    DavEntry read = entry;
    bool isFound = true;
    while (xml.readNextStartElement()) {
        if (xml.name() == QLatin1String("prop")) {
            while (xml.readNextStartElement())
                readProperty(xml, read);
        } else if (xml.name() == QLatin1String("status")) {
            // The space keeps the match to the code in "HTTP/1.1 200 OK". A group without a status
            // counts as found.
            isFound = xml.readElementText().contains(QLatin1String(" 200"));
        } else {
            xml.skipCurrentElement();
        }
    }
    if (isFound)
        entry = read;
}

Response readResponse(QXmlStreamReader& xml) {
    Response response;
    while (xml.readNextStartElement()) {
        if (xml.name() == QLatin1String("href"))
            response.segments = segmentsOf(xml.readElementText().trimmed());
        else if (xml.name() == QLatin1String("propstat"))
            readPropertyGroup(xml, response.entry);
        else
            xml.skipCurrentElement();
    }
    return response;
}

// The name is appended to the caller's folder, so it must not lead out of it or add a level.
bool isName(const QString& text) {
    return text != QLatin1String(".") && text != QLatin1String("..") && !text.contains('/');
}

} // namespace

std::vector<DavEntry> readMultistatus(const QByteArray& text, const QString& folder) {
    QXmlStreamReader xml(text);
    if (!xml.readNextStartElement() || xml.namespaceUri() != dav ||
        xml.name() != QLatin1String("multistatus"))
        throw MultistatusError(QStringLiteral("服务器响应格式不正确，可能不是标准的WebDAV服务器"));
    std::vector<Response> responses;
    while (xml.readNextStartElement()) {
        if (xml.name() == QLatin1String("response"))
            responses.push_back(readResponse(xml));
        else
            xml.skipCurrentElement();
    }
    // The loop above ends at a parse error just as at the root's end. Without this check a cut
    // answer would pass for a shorter folder.
    if (xml.hasError())
        throw MultistatusError(QStringLiteral("服务器响应不完整"));

    // The folder stands among its entries; it is the one that all others lie in.
    const auto depth = [](const Response& response) { return response.segments.size(); };
    const auto own = std::ranges::min_element(responses, {}, depth);
    // Two shallowest responses, or a shallowest one that is a file, mean that the folder is not
    // listed, and nothing is dropped.
    const bool isListed = own != responses.end() && own->entry.isFolder &&
                          std::ranges::count(responses, depth(*own), depth) == 1;
    // No response has depth -1, so the comparison below then never matches.
    const qsizetype ownDepth = isListed ? depth(*own) : -1;
    const QString parent = folder.endsWith('/') ? folder : folder + '/';
    std::vector<DavEntry> entries;
    for (Response& response : responses) {
        // The check for no segments has to come before back(), which needs at least one.
        if (depth(response) == ownDepth || response.segments.isEmpty() || !isName(response.segments.back()))
            continue;
        DavEntry& entry = response.entry;
        entry.name = response.segments.back();
        // "/dav/a/x" read for the folder "/a" becomes "/a/x": the server's own prefix is dropped.
        entry.path = parent + entry.name;
        entries.push_back(std::move(entry));
    }
    return entries;
}
