/*
 * Drives the state objects of the people pages against a test service with demo data. Each test
 * has its own service and a client signed in as demo; a further PersonsClient on the same service
 * plays somebody else. breakNext() makes the service fail, delay or replace its next answer to a
 * path. The pages work asynchronously, so a test waits for a task with waitFor() or for a state
 * with waitUntil() before it checks anything.
 */
#include "app/library/library.h"
#include "app/room/lobby/room_lobby.h"
#include "app/room/record/room_record.h"
#include "app/social/block_record.h"
#include "app/social/people/blacklist_page.h"
#include "app/social/people/discover_users_page.h"
#include "app/social/people/follow_list_page.h"
#include "app/social/people/people.h"
#include "app/social/people/profile_edit_page.h"
#include "app/social/people/user_leaderboard_page.h"
#include "app/social/people/user_profile_page.h"
#include "app/social/reviews/reviews.h"
#include "app/social/social.h"
#include "service/test_service.h"
#include "tests/support/test_client.h"
#include "tests/support/wait_for.h"

#include <QJsonArray>
#include <gtest/gtest.h>

namespace {

constexpr qint64 demo = 1;
constexpr qint64 xiaoyu = 2;

struct PersonsClient : TestClient {
    // Waits for the login, so that pages made afterwards already have a session.
    PersonsClient(const TestService& service, const char* name)
        : TestClient(service.origin(),
                     {addLibrary, addSocial, addRoomRecord, addRoomLobby, addReviews, addPeople}) {
        waitFor(session.login(name, "kivora-demo"));
    }

    // Writes a small QML document from the class's name, such as "FollowListPage {userId: 1}", so
    // that properties are set the way a view sets them. release() hands the object to the returned
    // pointer, and the test destroys the page by dropping it.
    template <class Page> std::unique_ptr<Page> open(const QByteArray& properties = {}) {
        const QByteArray type = Page::staticMetaObject.className();
        return std::unique_ptr<Page>(
            qobject_cast<Page*>(create("import Kivora.People\n" + type + " {" + properties + "}").release()));
    }
    // Returns after a failed load as well; the caller tells the cases apart by errorText().
    std::unique_ptr<UserProfilePage> openProfile(qint64 userId) {
        auto page = open<UserProfilePage>("userId: " + QByteArray::number(userId));
        waitUntil([&] { return !page->loading()->isLoading(); });
        return page;
    }
    /// Answers the question that is open, or about to be.
    void answer(const QVariant& answer) {
        ASSERT_TRUE(waitUntil([this] { return navigator.top(); }));
        navigator.top()->close(answer);
    }
    // Waits for exactly this text; if it does not come, the check prints the notice that is there
    // instead. Dismissing it keeps an old notice from satisfying the next call.
    bool says(const char* text) {
        const bool isSaid = waitUntil([&] { return notices.text() == text; }, 5000);
        EXPECT_EQ(notices.text(), text);
        notices.dismiss();
        return isSaid;
    }
};

struct PeopleTest : testing::Test {
    // Declared before the client, so it is made first and destroyed last, and the client has a
    // service for its whole life.
    TestService service{{"--demo"}};
    PersonsClient client{service, "demo"};

    // Asks for the next page of rows and waits for the loading to end. True does not mean success:
    // a refused list ends its loading too, with errorText() set.
    static bool isLoaded(PagedListModel* rows) {
        rows->loadMore();
        return waitUntil([rows] { return !rows->isLoading(); });
    }
    template <class Item> static Item at(PagedListModel* rows, int row) {
        return rows->data(rows->index(row), Qt::UserRole).template value<Item>();
    }
};

} // namespace

TEST_F(PeopleTest, FollowingCountsAndFailuresSayWhy) {
    const auto page = client.openProfile(3);
    const qint64 followers = page->profile().followersCount;
    ASSERT_FALSE(page->profile().isFollowing);
    EXPECT_FALSE(page->canChat());
    // A body that is no JSON leaves only the status to name, a detail is shown word for word, and
    // an empty object gives the plain text.
    const struct {
        int status;
        const char* body;
        const char* said;
    } refusals[] = {{500, "oops", "关注失败: 状态码 500"},
                    {400, R"({"detail":"太快了"})", "太快了"},
                    {400, "{}", "关注失败"}};
    for (const auto& [status, body, said] : refusals) {
        service.breakNext({.path = "/api/social/users/3/follow", .status = status, .body = body});
        waitFor(page->toggleFollow());
        client.says(said);
    }
    EXPECT_EQ(page->profile().followersCount, followers);

    const int asked = service.requestCount("/api/social/users/3/follow");
    const Task<> first = page->toggleFollow();
    // Called while the first request is still on its way, so it must end without sending another
    // or taking the follow back.
    waitFor(page->toggleFollow());
    waitFor(first);
    EXPECT_EQ(service.requestCount("/api/social/users/3/follow"), asked + 1) << "one press, one request";
    EXPECT_EQ(page->profile().followersCount, followers + 1);
    EXPECT_TRUE(page->canChat());
    // A page opened anew shows that the service has counted the follower, and not just the page
    // that was pressed.
    EXPECT_EQ(client.openProfile(3)->profile().followersCount, followers + 1);

    service.breakNext({.path = "/api/social/chat/create", .status = 403});
    waitFor(page->startChat());
    client.says("该用户暂时不接受私聊");
}

TEST_F(PeopleTest, WhoFollowsReadsWhatIsForFriends) {
    PersonsClient other(service, "ahang");
    const auto page = other.openProfile(xiaoyu);
    ASSERT_TRUE(waitUntil([&] { return page->reviews()->isAtEnd(); }));
    const int before = page->reviews()->count();
    waitFor(page->toggleFollow());
    // One of the reviews is readable only for followers. The open page must load its reviews again
    // after each toggle, which gives one more and then one fewer.
    EXPECT_TRUE(waitUntil([&] { return page->reviews()->count() == before + 1; }));
    waitFor(page->toggleFollow());
    EXPECT_TRUE(waitUntil([&] { return page->reviews()->count() == before; }));
}

TEST_F(PeopleTest, ABlockShowsInEveryPageAndOnBothSides) {
    const auto page = client.openProfile(xiaoyu);
    const auto list = client.open<BlacklistPage>();
    ASSERT_TRUE(isLoaded(list->users()));
    const int before = list->users()->count();
    ASSERT_TRUE(page->canFollow());
    // Only asks the question; nothing is blocked until answer(true) closes the dialog.
    page->block();
    client.answer(true);
    ASSERT_TRUE(waitUntil([&] { return page->iBlockedThem(); }));
    // False only when none of the three is allowed, so one line checks them all.
    EXPECT_FALSE(page->canFollow() || page->canChat() || page->canBlock());
    // The blacklist was loaded before the block and is refreshed here to get the new row. The
    // removal further down must show without that.
    list->users()->refresh();
    ASSERT_TRUE(waitUntil([&] { return list->users()->count() == before + 1; }));
    EXPECT_EQ(at<BlockedUser>(list->users(), 0).reason, "用户主页拉黑");

    PersonsClient other(service, "xiaoyu");
    const auto theirs = other.openProfile(demo);
    EXPECT_TRUE(waitUntil([&] { return !theirs->canFollow(); }));
    // The other side may not follow either, but the block is not theirs, so their page must not
    // offer to lift it.
    EXPECT_FALSE(theirs->iBlockedThem());

    list->remove(xiaoyu, "xiaoyu");
    client.answer(true);
    ASSERT_TRUE(waitUntil([&] { return list->users()->count() == before; }));
    // The block was lifted in the list, and the profile page that was open all along must follow.
    EXPECT_TRUE(page->canFollow());
}

TEST_F(PeopleTest, NobodyIsSkippedWhenOthersLeaveTheBlacklist) {
    const QString token =
        service.postForm("/token", "username=demo&password=kivora-demo").json()["access_token"].toString();
    // Blocks users 4 to 35, which makes 32 and so more than the 20 rows of one page.
    for (qint64 userId = 4; userId < 36; ++userId)
        service.send("POST", "/api/social/blacklist/block", {{"user_id", userId}}, token);
    const auto page = client.open<BlacklistPage>();
    ASSERT_TRUE(isLoaded(page->users()));
    ASSERT_EQ(page->users()->count(), 20);
    // Each removal moves the later entries up on the service. After three of them, asking simply
    // for page two would begin at the old entry 24 and skip 21 to 23, so the final count would be
    // three short.
    for (const int row : {2, 7, 11}) {
        const qint64 userId = at<BlockedUser>(page->users(), row).user.userId;
        // The row goes only after the question is answered and the service has replied, so each
        // round waits until the id is no longer found.
        page->remove(userId, "x");
        client.answer(true);
        ASSERT_TRUE(waitUntil([&] { return page->users()->rowOf(QString::number(userId)) < 0; }));
    }
    // The service's own count, taken in one answer of up to 100 entries, is what the paged list
    // has to reach.
    const int total = int(
        service.get("/api/social/blacklist?page_size=100", token).json()["blocked_users"].toArray().size());
    while (!page->users()->isAtEnd())
        ASSERT_TRUE(isLoaded(page->users()));
    EXPECT_EQ(page->users()->count(), total);
}

TEST_F(PeopleTest, AProfileThatIsNotThereSaysWhyAndCanBeTriedAgain) {
    EXPECT_EQ(client.openProfile(9999)->loading()->errorText(), "用户不存在");
    // Five dropped connections instead of one, so that a repeated request does not get through.
    service.breakNext({.path = "/api/social/users/2/profile", .times = 5, .drop = true});
    service.breakNext({.path = "/api/social/users/2/rooms", .status = 500});
    const auto page = client.openProfile(xiaoyu);
    EXPECT_EQ(page->loading()->errorText(), "网络错误，请检查网络连接");
    // Clears the drops that were not used up, which would otherwise hit the next request for the
    // profile.
    service.forgetFaults();
    // The status is 200 but the profile is empty; this must be named as incomplete and not shown
    // as a blank person.
    service.breakNext({.path = "/api/social/users/2/profile", .status = 200, .body = "{}"});
    EXPECT_EQ(client.openProfile(xiaoyu)->loading()->errorText(), "用户资料不完整");
    // Now the profile loads and only the rooms fail, so the page must stand while its list of
    // rooms carries an error of its own.
    service.breakNext({.path = "/api/social/users/2/rooms", .status = 500});
    page->loadProfile();
    ASSERT_TRUE(waitUntil([&] { return !page->loading()->isLoading(); }));
    ASSERT_TRUE(waitUntil([&] { return !page->rooms()->errorText().isEmpty(); }))
        << "no rooms is another thing";
    page->rooms()->retry();
    EXPECT_TRUE(waitUntil([&] { return page->rooms()->count() == 1; }));
    // The room is xiaoyu's and demo is looking at it, so it must not be offered for deletion.
    EXPECT_FALSE(at<ProfileRoom>(page->rooms(), 0).isOwn);
}

TEST_F(PeopleTest, FollowListsComePageByPageUnlessTheyAreClosed) {
    const auto page = client.open<FollowListPage>(R"(userId: 1; username: "demo"; kind: "followers")");
    ASSERT_TRUE(isLoaded(page->users()));
    EXPECT_EQ(page->users()->count(), 20);
    while (!page->users()->isAtEnd())
        ASSERT_TRUE(isLoaded(page->users()));
    // The length in the summary must agree with the number of rows once the last page is in.
    EXPECT_EQ(page->summary(), QStringLiteral("demo · %1 人").arg(page->users()->count()));
    const int last = page->users()->count() - 1;
    const qint64 follower = at<FollowedUser>(page->users(), last).user.userId;
    // The follower's profile is opened from the list and the follow is made on a separate page.
    // Once the profile is closed, the row must show the new relation in its old place.
    page->open(follower, "x");
    waitFor(client.openProfile(follower)->toggleFollow());
    client.navigator.closeAll();
    EXPECT_TRUE(waitUntil([&] { return at<FollowedUser>(page->users(), last).relation == "互相关注"; }));
    client.notices.dismiss();

    PersonsClient other(service, "xiaoyu");
    // Sent with xiaoyu's token, since the setting is xiaoyu's; demo then meets the closed list.
    const QJsonObject closed{{"show_followers_list", false}};
    const QString token = other.context.get<ApiClient>().accessToken();
    service.send("PUT", "/api/social/users/config", closed, token);
    // The refusal shows in two places: the button on the profile gives a notice, and a list page
    // opened all the same carries the text as its error.
    client.openProfile(xiaoyu)->openFollowers();
    client.says("该用户的粉丝列表不公开");
    const auto theirs = client.open<FollowListPage>(R"(userId: 2; username: "xiaoyu"; kind: "followers")");
    ASSERT_TRUE(isLoaded(theirs->users()));
    EXPECT_EQ(theirs->users()->errorText(), "该用户的粉丝列表不公开");
}

TEST_F(PeopleTest, ANewFaceAndNameShowEverywhereAtOnce) {
    const QString photo = client.folder.filePath("photo.png");
    QImage red(800, 600, QImage::Format_RGB32);
    red.fill(Qt::red);
    ASSERT_TRUE(red.save(photo));
    const auto page = client.open<ProfileEditPage>();
    // A blank name fails the check of the field, so save() returns before it sends anything and
    // the problem stays at the field.
    page->username()->setText(" ");
    waitFor(page->save());
    EXPECT_FALSE(page->username()->problem().chinese.isEmpty());

    page->username()->setText("demo2");
    // " a " is trimmed to the "a" that is already there and refused without a notice, so six calls
    // leave five tags.
    for (const char* tag : {"a", "b", " a ", "c", "d", "e"})
        page->addTag(tag);
    // With 21 characters the tag is also too long, but the full list is reported first.
    EXPECT_FALSE(page->addTag(QString(21, 'x')));
    client.says("最多只能设置5个标签");
    // A file that does not exist gives a notice and leaves the page usable for the next choice.
    waitFor(page->useImage(client.folder.filePath("none.png"), true));
    EXPECT_TRUE(client.notices.text().startsWith("选择图片失败: ")) << client.notices.text().toStdString();
    client.notices.dismiss();
    waitFor(page->useImage(photo, true));
    // The settings are sent last, so the picture and the name are saved by the time this failure
    // comes.
    service.breakNext({.path = "/api/social/users/config", .status = 500, .body = R"({"detail":"忙"})"});
    waitFor(page->save());
    client.says("保存失败: 忙");
    EXPECT_EQ(client.session.username(), "demo2") << "that much is saved";
    // The same page can save again after a failure, because save() resets isSaving_ when it
    // catches one.
    waitFor(page->save());
    client.says("设置保存成功");
    EXPECT_TRUE(client.session.avatarUrl().endsWith("/pictures/user1_icon.jpg"));
    const auto profile = client.openProfile(demo);
    EXPECT_EQ(profile->profile().username, "demo2");
    EXPECT_EQ(profile->profile().tags, QStringList({"a", "b", "c", "d", "e"}));
}

TEST_F(PeopleTest, TheEditorAsksBeforeItDropsWhatWasChanged) {
    const auto page = client.open<ProfileEditPage>();
    // The question is open by the time leave() returns, so top() is read without waiting.
    // closeAll() then takes it away, so that each call starts without a dialog.
    const auto asks = [&](const QString& newTag = {}) {
        page->leave(newTag);
        const bool isAsked = client.navigator.top();
        client.navigator.closeAll();
        return isAsked;
    };
    EXPECT_FALSE(asks());
    EXPECT_TRUE(asks("begun"));
    // The tag was never added, so submit() must hold everything back.
    page->submit("begun");
    EXPECT_FALSE(page->isSaving()) << "nor is it sent without it";
    page->addTag("new");
    EXPECT_TRUE(asks());
    // Edits are found by comparing values, so adding a tag and removing it again leaves nothing to
    // ask about.
    page->removeTag("new");
    EXPECT_FALSE(asks()) << "all is as it was";
    page->setProperty("allowsSearch", !page->property("allowsSearch").toBool());
    EXPECT_TRUE(asks());
}

TEST_F(PeopleTest, WhoChangesOnlyTheSignatureStaysAsHiddenAsBefore) {
    // The flags come as the numbers 0 and 1. They must be read as false and true, and the 0 must
    // not turn into the default true when only the signature is changed.
    const auto page =
        client.open<ProfileEditPage>(R"(profile: ({config: {allow_search: 0, allow_private_chat: 1}}))");
    page->signature()->setText("new");
    waitFor(page->save());
    const QString path = "/api/social/users/1/profile";
    const QJsonObject saved =
        service.get(path, client.context.get<ApiClient>().accessToken()).json()["config"].toObject();
    EXPECT_EQ(saved["signature"], "new");
    EXPECT_EQ(saved["allow_search"], false);
    EXPECT_EQ(saved["allow_private_chat"], true);
}

TEST_F(PeopleTest, ASaveEndsWithItsSessionAndNotWithItsPage) {
    // The page lives only inside this function, so it is destroyed while the save it began is
    // still running.
    const auto save = [this](const QString& name) {
        const auto page = client.open<ProfileEditPage>();
        page->username()->setText(name);
        page->signature()->setText("new");
        page->submit();
    };
    const auto profile = client.openProfile(demo);
    // Delays the last step, so the new name is already there while the save still counts as
    // running.
    service.breakNext({.path = "/api/social/users/config", .delayMs = 200});
    save("demo3");
    EXPECT_TRUE(waitUntil([&] { return client.session.username() == "demo3"; }));
    // Whoever comes back at once finds what is being saved.
    const auto again = client.open<ProfileEditPage>();
    // ProfileSaver belongs to the app and not to a page, so a new editor learns of the save that
    // the old one began.
    EXPECT_TRUE(again->isSaving());
    EXPECT_TRUE(waitUntil([&] { return !again->isSaving(); }));
    EXPECT_EQ(again->signature()->text(), "new");
    // This profile page was open before the save and must load the change by itself.
    EXPECT_TRUE(waitUntil([&] { return profile->profile().signature == "new"; }));

    // The answer takes 300 ms, but demo signs out after about 50 and xiaoyu signs in. When it
    // arrives, it must not give xiaoyu's session the name demo4.
    service.breakNext({.path = "/users/me/profile", .delayMs = 300});
    save("demo4");
    runFor(50);
    waitFor(client.session.logout());
    waitFor(client.session.login("xiaoyu", "kivora-demo"));
    // Longer than the delay, so the late answer has had its chance to do harm before the name is
    // checked.
    runFor(500);
    EXPECT_EQ(client.session.username(), "xiaoyu");
}

TEST_F(PeopleTest, FindsPeopleByTheirAddressAndRemembersThemForThisUser) {
    const auto page = client.open<DiscoverUsersPage>();
    EXPECT_TRUE(waitUntil([&] { return !page->recommended().isEmpty(); }));
    const auto search = [&](const char* email) {
        waitFor(page->searchByEmail(email));
        return page->errorText();
    };
    // A blank address, one without the form of an address and one that nobody has each get a text
    // of their own.
    EXPECT_EQ(search("  "), "请输入邮箱地址");
    EXPECT_EQ(search("xiaoyu"), "请输入有效的邮箱地址");
    EXPECT_EQ(search("nobody@kivora.com"), "未找到该邮箱对应的用户");
    const auto rememberedNames = [&] {
        QStringList names;
        for (const QVariant& user : page->history())
            names.append(user.value<UserSummary>().username);
        return names;
    };
    service.addUser("may", "may@example.com", "secret1");
    service.addUser("wei", "wei@example.com", "secret1");
    // "may" is searched for twice and must move to the front instead of appearing twice, which
    // gives "may", "wei".
    for (const char* email : {"may@example.com", "wei@example.com", "may@example.com"})
        EXPECT_EQ(search(email), "");
    EXPECT_EQ(client.navigator.top()->name(), "UserProfilePage");
    EXPECT_EQ(rememberedNames(), QStringList({"may", "wei"}));
    waitFor(client.session.logout());
    waitFor(client.session.login("may", "secret1"));
    // The same page now serves another person, whose history is empty; demo's must not show
    // through.
    EXPECT_EQ(rememberedNames(), QStringList());
}

TEST_F(PeopleTest, TheRankingIsThatOfThePeriodChosenLast) {
    const auto page = client.open<UserLeaderboardPage>();
    ASSERT_TRUE(isLoaded(page->rankings()));
    const int today = page->rankings()->count();
    // Meant for the request of period 1: an empty ranking that arrives 400 ms late, when the
    // answer for period 3 is already shown. If the page took it, the list would end up empty.
    service.breakNext(
        {.path = "/api/social/rankings", .delayMs = 400, .status = 200, .body = R"({"rankings":[]})"});
    page->setPeriod(1);
    // Lets the first request reach the service, so that it and not the one for period 3 takes the
    // delayed answer.
    runFor(50);
    page->setPeriod(3);
    ASSERT_TRUE(waitUntil([&] { return page->rankings()->count() > 0; }));
    // Waits past the 400 ms before the rows are counted again.
    runFor(500);
    EXPECT_GE(page->rankings()->count(), today);
    // Rows count from 0 and ranks from 1, so row 1 holds rank 2.
    EXPECT_EQ(at<RankedUser>(page->rankings(), 1).rank, 2);

    service.breakNext({.path = "/api/social/rankings", .status = 500});
    page->setPeriod(0);
    EXPECT_TRUE(waitUntil([&] { return page->rankings()->errorText() == "获取排行榜失败"; }));
}
