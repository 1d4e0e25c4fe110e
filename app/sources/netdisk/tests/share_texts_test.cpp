#include "app/sources/netdisk/drive_share_links.h"
#include "app/sources/netdisk/netdisk_sources.h"
#include "app/sources/netdisk/pan123_client.h"
#include "app/sources/netdisk/pan_search.h"

#include <gtest/gtest.h>

/// What is read from texts and written into them, without asking anybody.

namespace {

template <class Ref>
std::optional<Ref> parsed(Ref (*parse)(const QString&, const QString&), const char* text) {
    try {
        return parse(QString::fromUtf8(text), {});
    } catch (const Failure&) {
        return std::nullopt;
    }
}

Json json(const char* text) { return parseJson(QByteArray(text)).value(); }

} // namespace

TEST(DriveShareLinks, Pan115) {
    const std::tuple<const char*, const char*, const char*> cases[] = {
        {"https://115.com/s/swabc123。", "swabc123", ""},
        {"https://115cdn.com/s/swabc123?password=ab12&#/", "swabc123", "ab12"},
        {"看这个 https://ANXIA.com/s/swabc123/#", "swabc123", ""},
        {"https%3A%2F%2F115.com%2Fs%2Fswabc123", "swabc123", ""},
        {"https://115.com/s/swabc123 %2", "swabc123", ""},
        {"http://115.com/s/swabc123", nullptr, ""},
        {"https://115xcom/s/swabc123", nullptr, ""},
    };
    for (const auto& [text, share, code] : cases)
        EXPECT_EQ(parsed(parsePan115ShareLink, text),
                  share ? std::optional(Pan115ShareRef{share, code}) : std::nullopt)
            << text;
    EXPECT_EQ(parsePan115ShareLink("https://115.com/s/a1?password=ab12", " cd34 ").receiveCode, "cd34");
}

TEST(DriveShareLinks, Tianyi) {
    const std::tuple<const char*, const char*, const char*> cases[] = {
        {"https://cloud.189.cn/t/AbC123（访问码：x9y8）", "AbC123", "x9y8"},
        {"https://cloud.189.cn/t/AbC123 访问码:x9y8", "AbC123", "x9y8"},
        {"https://cloud.189.cn/web/share?code=AbC123&pwd=q1w2（访问码：x9y8）", "AbC123", "q1w2"},
        {"https://h5.cloud.189.cn/share.html#/t/AbC123", "AbC123", ""},
        {"https://cloud.189.cn/t/", nullptr, ""},
        {"http://cloud.189.cn/t/AbC123", nullptr, ""},
    };
    for (const auto& [text, share, code] : cases)
        EXPECT_EQ(parsed(parseTianyiShareLink, text),
                  share ? std::optional(TianyiShareRef{share, code}) : std::nullopt)
            << text;
}

TEST(DriveShareLinks, Pan123) {
    const std::tuple<const char*, const char*, const char*> cases[] = {
        {"https://www.123pan.com/s/Ab-12 提取码：k1v0。", "Ab-12", "k1v0"},
        {"来看 https://www.123684.com/s/Ab-12, k1v0 好看", "Ab-12", "k1v0"},
        {"https://123pan.cn/123pan/Ab-12?pwd=zz99", "Ab-12", "zz99"},
        {"https://example.com/s/x https://123pan.com/s/One https://123pan.com/s/Two", "One", ""},
        {"http%3A%2F%2F http://x.cn/%68 https://www.123pan.com%2Fs%2FAb-12", "Ab-12", ""},
        {"https://123pan.com/s/Ab-12/more", nullptr, ""},
        {"https://123pan.com:8080/s/Ab-12", nullptr, ""},
        {"https://me@123pan.com/s/Ab-12", nullptr, ""},
        {"https://123pan.com/s/Ab_12", nullptr, ""},
        {"https://not123pan.com/s/Ab-12", nullptr, ""},
    };
    for (const auto& [text, share, code] : cases)
        EXPECT_EQ(parsed(parsePan123ShareLink, text),
                  share ? std::optional(Pan123ShareRef{share, code}) : std::nullopt)
            << text;
}

TEST(ShareFiles, TellTheirSize) {
    ShareFileEntry file;
    for (const auto& [size, label] : {std::pair(0, ""), {512, "512B"}, {1536, "1.5KB"}, {15 << 20, "15MB"}}) {
        file.size = size;
        EXPECT_EQ(file.sizeLabel(), label);
    }
}

TEST(NetdiskSource, NamesTheFileAndNoSecret) {
    ShareFileEntry file;
    file.fileId = "7 7";
    file.shareKey = "key";
    file.size = 12;
    file.etag = "e&t";
    NetdiskPlaySource playing;
    playing.url = "http://a/2";
    playing.variants = {{"原画", "http://a/1", 0, {}}, {"", "http://a/2", 1080, {}}};
    const auto address = [&](const char* drive, const QString& credential) {
        return buildNetdiskResolveSource({credential, "c1"}, file, playing, drive);
    };
    EXPECT_EQ(address(" Pan123 ", "pan123"),
              "netdisk://pan123/7%207?credential_id=c1&share_key=key&s3_key_flag="
              "&size=12&etag=e%26t&quality=1080");
    EXPECT_EQ(address("pan115", "pan115"), "netdisk://pan115/7%207?credential_id=c1&share_key=key");
    file.receiveCode = "k1v0";
    EXPECT_TRUE(address("pan115", "pan115").endsWith("&receive_code=k1v0"));
    playing = {};
    playing.source = "netdisk://tianyi/1?quality=%E5%8E%9F+%E7%94%BB";
    EXPECT_EQ(address("tianyi", "tianyi"),
              "netdisk://tianyi/7%207?credential_id=c1&share_id=key&quality=%E5%8E%9F+%E7%94%BB");
    EXPECT_THROW(address("tianyi", "pan123"), NetdiskError);
    EXPECT_THROW(address("uc", "uc"), NetdiskError);
}

TEST(Pan123Download, LeadsOnlyToWebAddresses) {
    const QString wrapped = "https://123.example/go?params=";
    const auto packed = [&](const char* text) {
        return wrapped + QByteArray(text).toBase64(QByteArray::Base64UrlEncoding);
    };
    EXPECT_EQ(unwrapPan123Download(packed("https://cdn.example/a?b=1")), "https://cdn.example/a?b=1");
    EXPECT_EQ(unwrapPan123Download(packed("file:///etc/passwd")), packed("file:///etc/passwd"));
    EXPECT_EQ(unwrapPan123Download(wrapped + "!!"), wrapped + "!!");
    EXPECT_EQ(unwrapPan123Download("https://cdn.example/a"), "https://cdn.example/a");
}

TEST(PanSearchItem, SaysWhatTheServiceCounted) {
    const std::pair<const char*, const char*> cases[] = {
        {R"({"size": " 共 12 个文件 3.2GB", "views": 345})", "3.2GB · 12 个文件 · 345 浏览"},
        {R"({"size": "-", "views": 0})", ""},
        {R"({"size": "1.1GB", "views": "7", "updatetime": "2026-01-02 10:00"})", "1.1GB · 7 浏览"},
    };
    for (const auto& [record, line] : cases)
        EXPECT_EQ(PanSearchItem::fromJson(json(record)).metaLine(), line);
    EXPECT_EQ(PanSearchItem::fromJson(json(cases[2].first)).metaLine(true), "1.1GB · 7 浏览 · 2026-01-02");
    EXPECT_THROW(PanSearchItem::fromJson(json(R"({"id": "x"})")), Failure);
}
