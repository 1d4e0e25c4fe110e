#include "platform/async/failure.h"
#include "platform/text/url_text.h"

#include <gtest/gtest.h>

TEST(UrlText, TellsWhichServerAnAddressReaches) {
    const struct {
        const char* url;
        QString origin;
        QString host;
    } cases[] = {
        {"HTTPS://Example.org/a", "https://example.org:443", "example.org"},
        {"http://example.org:8096", "http://example.org:8096", "example.org"},
        {"http://good.org@evil.org/", "http://evil.org:80", "evil.org"},
        {"http://good.org\\@evil.org/", "http://evil.org:80", "evil.org"},
        {"http://[::1]:80/x", "http://[::1]:80", "::1"},
        {"file:///etc/passwd", "", ""},
        {"example.org/a", "", ""},
        {"", "", ""},
    };
    for (const auto& [url, origin, host] : cases) {
        EXPECT_EQ(urlOrigin(url), origin) << url;
        EXPECT_EQ(urlHost(url), host) << url;
    }
    EXPECT_TRUE(isSameOrigin("https://a.org", "https://A.org:443/x"));
    EXPECT_FALSE(isSameOrigin("http://a.org", "https://a.org"));
    EXPECT_FALSE(isSameOrigin("", "")) << "two broken addresses reach nothing together";

    for (const char* host : {"localhost", "127.0.0.1", "127.9.9.9", "::1"})
        EXPECT_TRUE(isLoopbackHost(host)) << host;
    for (const char* host : {"127.evil.org", "localhost.evil.org", "10.0.0.1", ""})
        EXPECT_FALSE(isLoopbackHost(host)) << host;
    for (const char* host : {"example.org", "www.example.org"})
        EXPECT_TRUE(hostMatchesDomain(host, "example.org")) << host;
    for (const char* host : {"badexample.org", "example.org.evil.com", "org", ""})
        EXPECT_FALSE(hostMatchesDomain(host, "example.org")) << host;
}

TEST(UrlText, ResolvesLinks) {
    const QString base = "https://a.org/films/list?page=2";
    EXPECT_EQ(resolveUrl(base, "../x y"), "https://a.org/x%20y");
    EXPECT_EQ(resolveUrl(base, "//b.org/%7Ez"), "https://b.org/%7Ez") << "a signed address stays as it is";
    EXPECT_EQ(resolveUrl(base, "file:///etc/passwd"), "");
    EXPECT_EQ(resolveUrl({}, "x"), "");
}

TEST(UrlText, EncodesWhatItIsGiven) {
    EXPECT_EQ(pathSegment("../a b+c"), "..%2Fa%20b%2Bc");
    for (const char* text : {"", ".", ".."})
        EXPECT_THROW(pathSegment(text), Failure) << text;
    EXPECT_EQ(queryComponent("1+1=2 & 好"), "1%2B1%3D2%20%26%20%E5%A5%BD");
    EXPECT_EQ(formValue("1+1 ~*"), "1%2B1+%7E*");
}

TEST(UrlText, KeepsSecretsOutOfTheLog) {
    EXPECT_EQ(redactTokens("wss://h/ws?a=1&token=abc#x and ?token=d'"),
              "wss://h/ws?a=1&token=***#x and ?token=***'");
    EXPECT_EQ(redactTokens("?mytoken=abc"), "?mytoken=abc");
    EXPECT_EQ(redactAddress("http://me:pa@ss@nas/a.mkv?api_key=1&X-Amz-Signature=2&keyword=3&Password=4"),
              "http://***@nas/a.mkv?api_key=***&X-Amz-Signature=***&keyword=3&Password=***");
}
