/*
 * Checks the reading of WebDAV answers on XML made by hand, and the client's request against a
 * RawServer on this machine. The helpers response and multistatus build an answer from hrefs and
 * properties, and pathsOf cuts the result down to what the table compares. The client test keeps
 * the first line of the request that arrived and answers 401, so it covers both the encoding of
 * the path and the way a status becomes an error.
 */
#include "platform/http/tests/raw_server.h"
#include "platform/webdav/webdav_client.h"
#include "tests/support/wait_for.h"

#include <gtest/gtest.h>

namespace {

// By default an empty resourcetype, which makes a file. The href goes in as it is, so it must
// already be valid in XML.
QByteArray response(const QByteArray& href, const QByteArray& properties = "<D:resourcetype/>") {
    return "<D:response><D:href>" + href + "</D:href><D:propstat><D:prop>" + properties +
           "</D:prop><D:status>HTTP/1.1 200 OK</D:status></D:propstat></D:response>";
}

QByteArray multistatus(const QByteArray& responses) {
    return R"(<?xml version="1.0"?><D:multistatus xmlns:D="DAV:">)" + responses + "</D:multistatus>";
}

QStringList pathsOf(const std::vector<DavEntry>& entries) {
    QStringList paths;
    for (const DavEntry& entry : entries)
        paths.append(entry.path);
    return paths;
}

} // namespace

TEST(Multistatus, ReadsWhatServersDifferIn) {
    const QByteArray folder = "<D:resourcetype><D:collection/></D:resourcetype>";
    const struct {
        const char* what;
        QByteArray responses;
        QString folder;
        QStringList paths;
    } cases[] = {
        {"encoded paths below the server's own",
         response("/dav/a/", folder) + response("/dav/a/Ep%20%231%25.mkv") +
             response("/dav/a/%E7%94%B5/", folder),
         "/a",
         {"/a/Ep #1%.mkv", "/a/电"}},
        {"whole addresses, the folder last",
         response("http://h.example/x.mkv") + response("http://h.example/", folder),
         "/",
         {"/x.mkv"}},
        {"another prefix behind a proxy",
         response("/internal/", folder) + response("/internal/x"),
         "/a",
         {"/a/x"}},
        {"nothing in it", response("/dav/a/", folder), "/a", {}},
        {"names that lead elsewhere",
         response("/a/", folder) + response("/a/..") + response("/a/%2E%2E%2Fb") + response("/a/b"),
         "/a",
         {"/a/b"}},
    };
    // The name of the case is printed on failure, as all cases share this one line.
    for (const auto& [what, responses, path, paths] : cases)
        EXPECT_EQ(pathsOf(readMultistatus(multistatus(responses), path)), paths) << what;
    // Well-formed, but with another root element.
    EXPECT_THROW(readMultistatus("<html><body>Sign in</body></html>", "/"), MultistatusError);
    // The two last closing tags have 13 and 16 characters, so cutting 30 also breaks the one
    // before them. The XML ends inside a response.
    EXPECT_THROW(readMultistatus(multistatus(response("/a")).chopped(30), "/"), MultistatusError);
}

TEST(Multistatus, KnowsWhatTheServerKnows) {
    // The default namespace and the prefix x both stand for "DAV:". The 404 group comes after the
    // good one, with an empty length that must not replace 1536.
    const QByteArray file = R"(<?xml version="1.0"?><multistatus xmlns="DAV:" xmlns:x="DAV:">
      <x:response><href>/</href><propstat><prop><resourcetype><collection/></resourcetype></prop>
        <status>HTTP/1.1 200 OK</status></propstat></x:response>
      <response><href>/a.mkv</href>
        <propstat><prop><x:getcontentlength>1536</x:getcontentlength>
          <getlastmodified>Fri, 06 Mar 2026 20:05:09 GMT</getlastmodified></prop>
          <status>HTTP/1.1 200 OK</status></propstat>
        <propstat><prop><getcontentlength/><getetag/></prop><status>HTTP/1.1 404 Not Found</status></propstat>
      </response></multistatus>)";
    const std::vector<DavEntry> entries = readMultistatus(file, "/");
    // The folder "/" has no segments, so its depth is 0 and only the file at depth 1 is left.
    ASSERT_EQ(entries.size(), 1u);
    EXPECT_EQ(entries[0].size, 1536);
    EXPECT_FALSE(entries[0].isFolder);
    EXPECT_EQ(entries[0].modified.toString("yyyy-MM-dd HH:mm"), "2026-03-06 20:05");
}

TEST(WebDavClient, AsksForAFolderByItsEncodedPath) {
    TestClock clock;
    HttpClient http(clock);
    // Declared before the server, whose handler writes to it by reference, so that it is destroyed
    // after the server.
    QByteArray asked;
    RawServer server([&asked](const QByteArray& request) -> RawAnswer {
        asked = request.left(request.indexOf("\r\n"));
        return {"HTTP/1.1 401 Unauthorized\r\nContent-Length: 0\r\n\r\n"};
    });
    const WebDavServer files{server.url("/dav"), {"li", "secret"}};
    try {
        waitFor(listWebDavFolder(http, files, "/100% #1"));
        // Reached only when the 401 has not been thrown as an error.
        FAIL();
    } catch (const WebDavError& error) {
        EXPECT_EQ(error.status(), 401);
    }
    // "%" becomes %25, the space %20 and "#" %23; the "/" at the end is added for a folder.
    EXPECT_EQ(asked, "PROPFIND /dav/100%25%20%231/ HTTP/1.1");
    // A ".." must be refused instead of sent, since it would name a place above the one asked for.
    EXPECT_THROW(files.addressOf("/a/../b"), Failure);
}
