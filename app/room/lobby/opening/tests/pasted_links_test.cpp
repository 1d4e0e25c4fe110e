#include "app/room/lobby/opening/invitation.h"
#include "app/room/lobby/opening/pasted_links.h"

#include <gtest/gtest.h>

TEST(PastedLinks, AreFoundInWhateverWasSent) {
    const struct {
        const char *text, *url, *passcode;
    } cases[] = {
        {"看这个 https://quark.example/s/1a2b，提取码：x7y9 快来", "https://quark.example/s/1a2b", "x7y9"},
        {"PWD=abcdefghij 【https://a.example/v.mp4?t=1】", "https://a.example/v.mp4?t=1", "abcdefgh"},
        {"(http://a.example/x#) 密码 abc", "http://a.example/x", ""},
        {"HTTPS://a.example ftp://b.example", nullptr, nullptr},
    };
    for (const auto& [text, url, passcode] : cases)
        EXPECT_EQ(extractShareLink(text), url ? std::optional(PastedLinkTarget{url, passcode}) : std::nullopt)
            << text;
}

TEST(PastedLinks, AreOfOneKind) {
    DriveShares drives;
    drives.add([](const QString& link) { return link.contains("/s/"); }, "SharePage");
    const struct {
        const char* link;
        VideoLinkKind kind;
    } cases[] = {{"https://drive.example/s/1.mp4", VideoLinkKind::netdisk},
                 {"https://live.bilibili.example/12", VideoLinkKind::live},
                 {"https://www.bilibili.example/v.m3u8", VideoLinkKind::bilibili},
                 {"https://a.example/V.MP4", VideoLinkKind::direct},
                 {"https://a.example/v.m3u8?token=1", VideoLinkKind::direct},
                 {"https://a.example/v.mp4/page", VideoLinkKind::video}};
    for (const auto& [link, kind] : cases)
        EXPECT_EQ(classifyVideoLink(link, drives), kind) << link;
}

TEST(PastedLinks, TheClassicFormWarnsOfPages) {
    const struct {
        const char* link;
        bool isDirect;
        const char* label;
    } cases[] = {{"https://a.example/v.mp4?t=1", true, "视频平台"},
                 {"https://a.example/v.MP4", false, "视频平台"},
                 {"https://www.bilibili.example/v.mp4", false, "哔哩哔哩"},
                 {"https://v.kuaishou.example/x", false, "快手"}};
    for (const auto& [link, isDirect, label] : cases) {
        EXPECT_EQ(isDirectVideoLink(link), isDirect) << link;
        EXPECT_EQ(videoPlatformLabel(link, true), label) << link;
    }
}

TEST(Invitation, NamesWhatIsKnown) {
    EXPECT_EQ(composeInviteText("123456", "KV01", "https://kivora.example/app"),
              "我在 Kivora 开了个放映厅等你 🎬\n房间码：123456\n下载 App 后输入房间码即可一起看："
              "https://kivora.example/app\n注册时填我的邀请码 KV01");
    EXPECT_EQ(composeInviteText("123456", "", ""),
              "我在 Kivora 开了个放映厅等你 🎬\n房间码：123456\n打开 Kivora 输入房间码即可一起看");
}
