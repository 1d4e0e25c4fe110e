#include "app/social/people/discover_users_page.h"
#include "app/social/people/user_profile.h"

#include <gtest/gtest.h>

TEST(UserProfile, ReadsWhatIsThereAndOpensWhatIsNotClosed) {
    const auto read = [](const char* text) { return readUserProfile(parseJson(QByteArray(text)).value()); };
    const UserProfile bare = read(R"({"username": "li", "background_url": "https://a/b.jpg"})");
    EXPECT_EQ(bare.backgroundUrl, "https://a/b.jpg");
    EXPECT_TRUE(bare.allowsPrivateChat && bare.showsFollowers && bare.showsFollowing);
    const UserProfile closed =
        read(R"({"background_url": "https://a/b.jpg", "config": {"show_background": false,
        "allow_private_chat": false, "show_followers_list": false, "tags": ["a", 1, "b"]}})");
    EXPECT_EQ(closed.backgroundUrl, "");
    EXPECT_FALSE(closed.allowsPrivateChat || closed.showsFollowers);
    EXPECT_EQ(closed.tags, QStringList({"a", "b"}));

    UserProfile counted = read(R"({"stats": {}})");
    counted.setFollowed(false);
    EXPECT_EQ(counted.followersCount, 0) << "nobody has fewer than none";
    counted.setFollowed(true);
    EXPECT_EQ(counted.followersCount, 1);
    UserProfile uncounted = bare;
    uncounted.setFollowed(true);
    EXPECT_EQ(uncounted.followersCount, 0);
    EXPECT_TRUE(uncounted.isFollowing);
}

TEST(UserProfile, TellsHowLongAgo) {
    const QDateTime now(QDate(2026, 3, 15), QTime(12, 0), Qt::UTC);
    const struct {
        qint64 secondsAgo;
        const char* active;
        const char* followed;
    } cases[] = {{-60, "刚刚", "刚刚关注"},
                 {30, "刚刚", "刚刚关注"},
                 {3 * 3600, "3小时前", "3小时前关注"},
                 {8 * 86400 - 3600, "7天前", "7天前关注"},
                 {8 * 86400, "3/7", "3/7关注"}};
    for (const auto& [secondsAgo, active, followed] : cases) {
        const QString time = now.addSecs(-secondsAgo).toString(Qt::ISODate);
        EXPECT_EQ(formatLastActive(time, now), active);
        EXPECT_EQ(formatFollowedAt(time, now), followed);
    }
    EXPECT_EQ(formatFollowedAt("gestern", now), "");
}

TEST(DiscoverUsers, KnowsAnEmailAddress) {
    for (const char* good : {"li@example.com", "li.wei-2@mail.example.cn", "a@b.info"})
        EXPECT_TRUE(isValidEmailAddress(good)) << good;
    for (const char* bad :
         {"li", "li@example", "li@example.c", "li@example.museum", "a b@c.de", "a@b.cn\n", "a&b@c.de"})
        EXPECT_FALSE(isValidEmailAddress(bad)) << bad;
}
