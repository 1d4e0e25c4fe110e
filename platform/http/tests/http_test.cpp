#include "platform/http/http_client.h"
#include "platform/http/http_redirect.h"
#include "platform/http/tests/raw_server.h"
#include "tests/support/wait_for.h"

#include <QProcess>
#include <QSslKey>
#include <QTemporaryDir>
#include <gtest/gtest.h>

namespace {

QByteArray contentOf(const QString& path) {
    QFile file(path);
    return file.open(QFile::ReadOnly) ? file.readAll() : "(none)";
}

QStringList filesIn(const QTemporaryDir& folder) {
    return QDir(folder.path()).entryList(QDir::Files | QDir::Hidden);
}

} // namespace

class Http : public testing::Test {
protected:
    HttpReply get(const QString& url) { return waitFor(http.send({.url = url})); }

    TestClock clock;
    HttpClient http{clock};
    QTemporaryDir folder;
};

TEST(HttpHeaders, KeepOrderIgnoreCaseAndRefuseLineBreaks) {
    HttpHeaders headers{{"Set-Cookie", "a"}, {"X", "1"}, {"set-cookie", "b"}};
    EXPECT_EQ(headers.value("SET-COOKIE"), "a");
    headers.set("set-cookie", "c");
    EXPECT_EQ(std::distance(headers.begin(), headers.end()), 2);
    EXPECT_EQ(headers.begin()->second, "c");
    EXPECT_THROW(headers.set("X", "1\r\nCookie: stolen"), Failure);
    EXPECT_THROW(headers.add("X: 1\nY", "2"), Failure);
}

TEST(HttpReply, DecodesItsTextByCharset) {
    const struct {
        QString type;
        QByteArray body;
        QString text;
    } cases[] = {
        {"text/html; charset=gbk", "\xc4\xe3\xba\xc3", "你好"},
        {"text/plain; Charset=\"utf-8\"", "你好", "你好"},
        {"application/json", "\"你好\"", "\"你好\""},
        {"text/plain", "caf\xe9", "café"},
        {"text/plain; charset=unheard-of", "caf\xe9", "café"},
        {"", "caf\xe9", "café"},
    };
    for (const auto& [type, body, text] : cases)
        EXPECT_EQ((HttpReply{200, {{"Content-Type", type}}, body, {}}.text()), text) << qPrintable(type);
}

TEST_F(Http, GivesEveryStatusWithItsBodyAndEveryBreakAsAnError) {
    RawServer server([](const QByteArray& request) -> RawAnswer {
        if (request.startsWith("GET /cut-short"))
            return {"HTTP/1.1 200 OK\r\nContent-Length: 10\r\n\r\nhalf"};
        if (request.startsWith("GET /cut-chunk"))
            return {"HTTP/1.1 200 OK\r\nTransfer-Encoding: chunked\r\n\r\n4\r\nhalf\r\n"};
        if (request.startsWith("GET /silence"))
            return {};
        return answer(503, R"({"detail": "busy"})", "Retry-After: 3\r\nbroken line: x\r\n");
    });
    const HttpReply reply = get(server.url());
    EXPECT_EQ(reply.status, 503);
    EXPECT_EQ(reply.headers.value("retry-after"), "3");
    EXPECT_EQ(textAt(*reply.json(), "detail"), "busy");
    for (const char* path : {"/cut-short", "/cut-chunk", "/silence"})
        EXPECT_THROW(get(server.url(path)), HttpConnectionError) << path;
    EXPECT_THROW(get("http://127.0.0.1:1/"), HttpConnectionError);
    for (const char* url : {"", "file:///etc/passwd", "ftp://127.0.0.1/", "example.org"})
        EXPECT_THROW(get(url), HttpRefusedUrlError) << url;
    HttpRequest large{.url = server.url(), .maxBytes = 5};
    EXPECT_THROW(waitFor(http.send(large)), Failure);
}

TEST_F(Http, KeepsNoSmallAnswerThatUnpacksToAHugeOne) {
    RawServer server([](const QByteArray&) {
        return answer(200, qCompress(QByteArray(20 << 20, ' ')).mid(4), "Content-Encoding: deflate\r\n");
    });
    EXPECT_THROW(get(server.url()), Failure);
    EXPECT_EQ(waitFor(http.send({.url = server.url(), .maxBytes = 32 << 20})).body.size(), 20 << 20);
    qint64 received = 0;
    const HttpSink count = [&](const HttpReply&, QByteArrayView piece) { received += piece.size(); };
    waitFor(http.receive({.url = server.url()}, count));
    EXPECT_EQ(received, 20 << 20);
}

TEST_F(Http, AsksOnlyOnceForWhatChangesSomething) {
    RawServer server([](const QByteArray& request) -> RawAnswer {
        return request.startsWith("GET") ? RawAnswer{answer(200).bytes, false} : RawAnswer();
    });
    get(server.url());
    for (const char* method : {"POST", "PUT", "DELETE"}) {
        HttpRequest request{.method = method, .url = server.url()};
        EXPECT_THROW(waitFor(http.send(request)), HttpConnectionError) << method;
    }
    EXPECT_EQ(server.requests().size(), 4) << "although a connection was kept";
}

TEST_F(Http, LeavesAConnectionThatDiedWithoutAWord) {
    RawServer server([](const QByteArray&) { return RawAnswer{answer(200).bytes, false}; });
    get(server.url());
    server.strand();
    const auto reply = http.send({.url = server.url()});
    EXPECT_EQ(waitFor(reply).status, 200);
    EXPECT_EQ(server.requests().size(), 2);
}

TEST_F(Http, WaitsOnlyOnceForConnectionsThatNeverAnswer) {
    RawServer server([](const QByteArray&) { return RawAnswer{answer(200).bytes, false}; });
    for (int time = 0; time < 3; ++time) {
        std::vector<Task<HttpReply>> together;
        for (int request = 0; request < 3; ++request)
            together.push_back(http.send({.url = server.url()}));
        for (const Task<HttpReply>& reply : together)
            EXPECT_EQ(waitFor(reply, 5000).status, 200);
        server.ignore();
        const auto unanswered = http.send({.url = server.url(), .timeout = 15s});
        waitFor(SystemClock().wait(100ms));
        clock.advance(15s);
        EXPECT_THROW(waitFor(unanswered), HttpTimeoutError);
    }
}

TEST_F(Http, SendsEachKindOfBody) {
    RawServer server([](const QByteArray&) { return answer(200); });
    const QByteArray large(3'000'000, 'x');
    const QString path = folder.filePath("视频.bin");
    QFile file(path);
    ASSERT_TRUE(file.open(QFile::WriteOnly) && file.write(large) == large.size());
    file.close();

    const struct {
        QString method;
        decltype(HttpRequest::body) body;
        QByteArrayList parts;
        bool hasType;
    } cases[] = {
        {"POST", QByteArray("{}"), {"POST / ", "Content-Length: 2\r\n", "\r\n\r\n{}"}, false},
        {"PUT", {}, {"PUT / ", "Content-Length: 0\r\n"}, false},
        {"DELETE", {}, {"DELETE / "}, false},
        {"POST",
         FormFields{{"a b", "1+1=2&"}, {"名", "~*"}},
         {"\r\n\r\na+b=1%2B1%3D2%26&%E5%90%8D=%7E*"},
         true},
        {"POST",
         Multipart{{.name = "kind", .data = "picture"}, {.name = "file", .filePath = path}},
         {"name=\"kind\"", "filename=\"视频.bin\"", large},
         true},
    };
    for (const auto& [method, body, parts, hasType] : cases) {
        waitFor(http.send({.method = method, .url = server.url(), .body = body}));
        const QByteArray sent = server.requests().back();
        for (const QByteArray& part : parts)
            EXPECT_TRUE(sent.contains(part)) << sent.left(600).constData();
        EXPECT_EQ(sent.left(sent.indexOf("\r\n\r\n")).contains("Content-Type"), hasType);
    }
    HttpRequest missing{.method = "POST", .url = server.url(), .body = Multipart{{.filePath = "/no/file"}}};
    EXPECT_THROW(waitFor(http.send(missing)), Failure);
}

TEST_F(Http, FollowsRedirectsWithoutTellingStrangersWhoAsks) {
    RawServer stranger([](const QByteArray&) { return answer(200, "found"); });
    const QByteArray away = "Location: " + stranger.url("/x").toUtf8() + "\r\n";
    RawServer server([away](const QByteArray& request) {
        if (request.contains(" /a/here "))
            return answer(302, {}, "Location: ../away?q=1\r\n");
        if (request.contains(" /file "))
            return answer(302, {}, "Location: file:///etc/passwd\r\n");
        if (request.contains(" /circle "))
            return answer(307, {}, "Location: /circle\r\n");
        return answer(request.contains(" /keep ") ? 307 : 301, "moved", away);
    });
    HttpRequest request{.method = "POST",
                        .url = server.url("/a/here"),
                        .headers = {{"Authorization", "Bearer t"}, {"X-Token", "t"}, {"Accept", "text/*"}},
                        .body = QByteArray("secret")};
    const HttpReply reply = waitFor(http.send(request));
    EXPECT_EQ(reply.body, "found");
    EXPECT_EQ(reply.url, stranger.url("/x"));
    EXPECT_TRUE(server.requests().back().startsWith("GET /away?q=1 "));
    EXPECT_TRUE(server.requests().back().contains("Bearer t"));
    const QByteArray seen = stranger.requests().back();
    EXPECT_TRUE(seen.startsWith("GET /x ") && seen.contains("Accept: text/*"));
    EXPECT_FALSE(seen.contains("Bearer") || seen.contains("X-Token") || seen.contains("secret"));

    request.url = server.url("/keep");
    request.headersFor = [](const QString& url) { return HttpHeaders{{"X-For", url}}; };
    waitFor(http.send(request));
    EXPECT_TRUE(stranger.requests().back().startsWith("POST /x "));
    EXPECT_TRUE(stranger.requests().back().contains("X-For: " + stranger.url("/x").toUtf8()));

    request.maxRedirects = 0;
    EXPECT_EQ(waitFor(http.send(request)).body, "moved");
    EXPECT_THROW(get(server.url("/file")), HttpRefusedUrlError);
    EXPECT_THROW(get(server.url("/circle")), HttpConnectionError);
}

TEST_F(Http, SignsInWhereItIsAskedAndNowhereElse) {
    const auto md5 = [](const QByteArray& text) {
        return QCryptographicHash::hash(text, QCryptographicHash::Md5).toHex();
    };
    RawServer stranger([](const QByteArray&) { return answer(401, "who?", "WWW-Authenticate: Basic\r\n"); });
    const QByteArray away = "Location: " + stranger.url().replace("127.0.0.1", "localhost").toUtf8() + "\r\n";
    RawServer server([&](const QByteArray& request) {
        if (request.contains(" /away "))
            return answer(302, {}, away);
        const bool isDigest = request.contains(" /digest ");
        const QByteArray expected =
            isDigest ? "response=\"" + md5(md5("li:files:pä:1") + ":abc:" + md5("PROPFIND:/digest")) + '"'
                     : "Authorization: Basic " + QByteArray("li:pä:1").toBase64() + "\r\n";
        if (request.contains(expected))
            return answer(207, "files");
        return answer(401, "who?",
                      isDigest ? "WWW-Authenticate: Basic realm=\"files\"\r\n"
                                 "WWW-Authenticate: Digest realm=\"files\", nonce=\"abc\"\r\n"
                               : "WWW-Authenticate: Basic realm=\"files\"\r\n");
    });
    HttpRequest request{
        .method = "PROPFIND", .body = QByteArray("<all/>"), .signIn = HttpSignIn{"li", "pä:1"}};
    for (const char* path : {"/basic", "/digest"}) {
        request.url = server.url(path);
        EXPECT_EQ(waitFor(http.send(request)).body, "files") << path;
        EXPECT_TRUE(server.requests().back().endsWith("<all/>"));
    }
    request.signIn->password = "wrong";
    EXPECT_EQ(waitFor(http.send(request)).status, 401);
    EXPECT_FALSE(server.requests().front().contains("Authorization"));
    request.url = server.url("/away");
    EXPECT_EQ(waitFor(http.send(request)).status, 401);
    ASSERT_FALSE(stranger.requests().isEmpty());
    for (const QByteArray& seen : stranger.requests())
        EXPECT_FALSE(seen.contains("Authorization"));
    EXPECT_TRUE(isSameHost("http://nas.example/a", "https://NAS.example:5006/b"));
    EXPECT_FALSE(isSameHost("https://nas.example", "http://nas.example"));
    EXPECT_FALSE(isSameHost("https://nas.example", "https://example"));
}

TEST_F(Http, EndsAtItsLimitsAndWhenCancelled) {
    RawServer server([](const QByteArray&) -> RawAnswer {
        return {"HTTP/1.1 200 OK\r\nContent-Length: 10\r\n\r\nhalf", false};
    });
    const auto limitOf = [&](HttpRequest request, milliseconds wait) {
        request.url = server.url();
        const qsizetype before = server.requests().size();
        const auto reply = http.send(request);
        EXPECT_TRUE(waitUntil([&] { return server.requests().size() > before; }));
        clock.advance(wait);
        try {
            waitFor(reply, 1000);
        } catch (const HttpTimeoutError& error) {
            return error.limit();
        }
        return 0ms;
    };
    EXPECT_EQ(limitOf({.timeout = 15s}, 15s), 15s);
    EXPECT_EQ(limitOf({.timeout = 15s, .idleTimeout = 5s}, 6s), 5s);

    CancelSource source;
    const auto reply = http.send({.url = server.url(), .cancel = source.token()});
    source.cancel();
    EXPECT_THROW(waitFor(reply), Cancelled);
    EXPECT_THROW(waitFor(http.send({.url = server.url(), .cancel = source.token()})), Cancelled);

    auto passing = std::make_unique<HttpClient>(clock);
    const auto orphan = passing->send({.url = server.url()});
    passing.reset();
    EXPECT_THROW(waitFor(orphan), Cancelled);
}

TEST_F(Http, DownloadsWholeFilesOrNone) {
    const QByteArray film(2'000'000, 'f');
    RawServer server([&film](const QByteArray& request) -> RawAnswer {
        if (request.contains("/film"))
            return answer(200, film);
        if (request.contains("/missing"))
            return answer(404, "no such film");
        const QByteArray head = "HTTP/1.1 200 OK\r\nContent-Length: 3000000\r\n\r\n";
        return {head + film, request.contains("/cut")};
    });
    const QString path = folder.filePath("film.mp4");
    QList<std::pair<qint64, qint64>> progress;
    const auto note = [&progress](qint64 received, qint64 total) { progress += {received, total}; };
    EXPECT_TRUE(waitFor(http.download({.url = server.url("/film")}, path, note)).body.isEmpty());
    EXPECT_EQ(contentOf(path), film);
    ASSERT_FALSE(progress.isEmpty());
    EXPECT_EQ(progress.back(), std::pair(qint64(2'000'000), qint64(2'000'000)));

    const QString other = folder.filePath("other.mp4");
    EXPECT_EQ(waitFor(http.download({.url = server.url("/missing")}, other)).body, "no such film");
    EXPECT_THROW(waitFor(http.download({.url = server.url("/cut")}, path)), HttpConnectionError);
    CancelSource source;
    const auto stop = [&source](qint64, qint64) { source.cancel(); };
    const auto stopped = http.download({.url = server.url("/slow"), .cancel = source.token()}, other, stop);
    EXPECT_THROW(waitFor(stopped), Cancelled);
    EXPECT_EQ(filesIn(folder), QStringList("film.mp4"));
    EXPECT_EQ(contentOf(path), film);

    EXPECT_THROW(waitFor(http.download({.url = server.url("/film")}, "/no/such/folder/x")), Failure);
}

TEST_F(Http, TalksOnlyToServersWhoseCertificateIsTrusted) {
    const QString certificate = folder.filePath("certificate.pem");
    const QString key = folder.filePath("key.pem");
    ASSERT_EQ(QProcess::execute("openssl",
                                {"req", "-x509", "-newkey", "ec", "-pkeyopt", "ec_paramgen_curve:prime256v1",
                                 "-nodes", "-subj", "/CN=test", "-addext", "subjectAltName=IP:127.0.0.1",
                                 "-keyout", key, "-out", certificate}),
              0);
    QSslConfiguration configuration;
    configuration.setLocalCertificate(QSslCertificate(contentOf(certificate)));
    configuration.setPrivateKey(QSslKey(contentOf(key), QSsl::Ec));
    auto* tls = new QSslServer;
    tls->setSslConfiguration(configuration);
    RawServer server([](const QByteArray&) { return answer(200, "private"); }, tls);

    try {
        get(server.url());
        ADD_FAILURE() << "talked to a stranger";
    } catch (const HttpHandshakeError& error) {
        EXPECT_TRUE(error.detail().contains("certificate")) << error.detail().toStdString();
    }
    EXPECT_TRUE(server.requests().isEmpty());
    EXPECT_THROW(http.addTrustedRoots("nothing"), Failure);
    http.addTrustedRoots(contentOf(certificate));
    EXPECT_EQ(get(server.url()).body, "private");
    QSslSocket socket;
    socket.connectToHostEncrypted("127.0.0.1", quint16(QUrl(server.url()).port()));
    EXPECT_TRUE(waitUntil([&] { return socket.isEncrypted(); })) << "sockets trust the same roots";
}
