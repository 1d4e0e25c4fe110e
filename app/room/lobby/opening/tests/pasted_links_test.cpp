/*
 * Checks what is read out of pasted text and what is written into an invitation, by comparing
 * whole results.
 */
#include "app/room/lobby/opening/pasted_links.h"
#include "app/room/making/invitation.h"

#include <gtest/gtest.h>

TEST(PastedLinks, AreFoundInWhateverWasSent) {
    // A passcode is cut to eight characters and one of three is ignored. The fragment of a link is
    // dropped, and neither an upper-case scheme nor ftp counts as a link.
    const struct {
        const char *text, *url, *passcode;
    } cases[] = {
        {"看这个 https://quark.example/s/1a2b，提取码：x7y9 快来", "https://quark.example/s/1a2b", "x7y9"},
        {"https://quark.example/s/1a2b提取码:x7y9", "https://quark.example/s/1a2b", "x7y9"},
        {"PWD=abcdefghij 【https://a.example/v.mp4?t=1】", "https://a.example/v.mp4?t=1", "abcdefgh"},
        {"(http://a.example/x#) 密码 abc", "http://a.example/x", ""},
        {"HTTPS://a.example ftp://b.example", nullptr, nullptr},
    };
    // A null url in a case means that nothing may be found.
    for (const auto& [text, url, passcode] : cases)
        EXPECT_EQ(extractShareLink(text), url ? std::optional(PastedLinkTarget{url, passcode}) : std::nullopt)
            << text;
}

// Without an address the download line gives way to a plainer one, and without a code the last
// line is left out.
TEST(Invitation, NamesWhatIsKnown) {
    EXPECT_EQ(composeInviteText("123456", "KV01", "https://kivora.example/app"),
              "我在 Kivora 开了个放映厅等你 🎬\n房间码：123456\n下载 App 后输入房间码即可一起看："
              "https://kivora.example/app\n注册时填我的邀请码 KV01");
    EXPECT_EQ(composeInviteText("123456", "", ""),
              "我在 Kivora 开了个放映厅等你 🎬\n房间码：123456\n打开 Kivora 输入房间码即可一起看");
}
