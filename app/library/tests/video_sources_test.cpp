#include "app/library/video_sites.h"
#include "app/library/video_sources.h"

#include <gtest/gtest.h>

TEST(VideoSources, TellWhoseALinkIs) {
    VideoSources sources;
    VideoSource greedy{.id = "quark", .domains = {"drive.example"}};
    greedy.links = {.page = "QuarkSharePage", .isAskedLast = true};
    sources.add(greedy);
    VideoSource shares{.id = "shares"};
    shares.links = {.isOwn = [](const QString& link) { return link.contains("/s/"); }, .page = "SharePage"};
    sources.add(shares);
    const struct {
        const char *link, *id;
    } cases[] = {{"https://drive.example/s/1.mp4", "shares"},
                 {"https://drive.example/1.mp4", "quark"},
                 {"https://a.example/v.mp4", ""}};
    for (const auto& [link, id] : cases) {
        const VideoSource* source = sources.ofLink(link);
        EXPECT_EQ(source ? source->id : QString(), id) << link;
    }
}

TEST(VideoSources, TakeNoneWhoseCookiesWouldReachOthers) {
    EXPECT_DEATH(VideoSources().add({.id = "cloud", .scheme = "drive://"}), "cookies of cloud");
}

TEST(VideoSources, TellWhereARoomsAddressesAreRenewed) {
    const VideoSources sources;
    const struct {
        const char *room, *kind;
    } cases[] = {{R"({"tag": "Quark"})", "quark"},
                 {R"({"base_url": ["", "netdisk://tianyi/1"]})", "netdisk"},
                 {R"({"tag": "pan123", "base_url": "[\"quark://personal/1\"]"})", "quark"},
                 {R"({"tag": "emby"})", ""}};
    for (const auto& [room, kind] : cases) {
        const VideoSource* source = sources.renewableOf(*parseJson(QByteArray(room)));
        EXPECT_EQ(source ? source->renewal.kind : QString(), kind) << room;
    }
}

TEST(VideoSources, HaveTheNamesThatPeopleCallThem) {
    const VideoSources sources;
    EXPECT_EQ(sources.roomSourceLabel("pan123"), "123云盘");
    EXPECT_EQ(sources.roomSourceLabel("Quark"), "Quark");
    EXPECT_EQ(sources.roomSourceLabel(""), "视频链接");
    const struct {
        const char* link;
        bool isDirect;
        const char *badge, *name;
    } cases[] = {{"https://a.example/v.mp4?t=1", true, "直链", "视频平台"},
                 {"https://a.example/v.MP4", false, "直链", "视频平台"},
                 {"https://www.bilibili.com/v.mp4", false, "B站", "哔哩哔哩"},
                 {"https://www.iqiyi.com/v_1", false, "爱奇艺", "视频平台"},
                 {"https://v.kuaishou.com/x", false, "", "快手"}};
    for (const auto& [link, isDirect, badge, name] : cases) {
        EXPECT_EQ(isDirectVideoLink(link), isDirect) << link;
        EXPECT_EQ(platformLabelForUrl(link), badge) << link;
        EXPECT_EQ(videoPlatformLabel(link, true), name) << link;
    }
}
