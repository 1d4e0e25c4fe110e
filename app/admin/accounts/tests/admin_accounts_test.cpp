#include "app/admin/accounts/admin_accounts.h"
#include "app/admin/accounts/admin_users_page.h"
#include "app/admin/accounts/device_ban_form.h"
#include "app/admin/accounts/device_bans_admin_page.h"
#include "app/admin/accounts/title_admin_page.h"
#include "app/admin/accounts/user_activity.h"
#include "app/core/notices.h"
#include "app/core/process_settings.h"
#include "service/test_service.h"
#include "tests/support/test_client.h"
#include "tests/support/wait_for.h"

#include <QQuickWindow>
#include <QTest>
#include <gtest/gtest.h>

namespace {

const QByteArray module = "Kivora.AdminAccounts";

/// An administrator at work.
struct AdminAccounts : testing::Test {
    TestService service{{"--demo", "--reset-password", "246810"}};
    TestClient client{service.origin(), {addAdminAccounts}};

    void SetUp() override { waitFor(client.session.login("demo", "kivora-demo")); }

    bool waitForRows(PagedListModel* rows) {
        rows->loadMore();
        return waitUntil([&] { return !rows->isLoading(); });
    }
    /// What the client says next, however long a message before it stays.
    QString nextNews() {
        EXPECT_TRUE(waitUntil([&] { return client.notices.isShown(); }));
        const QString text = client.notices.text();
        client.notices.dismiss();
        return text;
    }
    template <class Item> static Item itemAt(PagedListModel* rows, int row) {
        return rows->data(rows->index(row), Qt::UserRole).template value<Item>();
    }
};

} // namespace

TEST(AdminUser, IsReadAsTheServiceSendsIt) {
    const struct {
        Json active;
        bool isActive;
    } cases[] = {{true, true}, {1, true}, {"1", false}, {0, false}, {nullptr, false}};
    for (const auto& one : cases)
        EXPECT_EQ(readAdminUser({{"is_active", one.active}}).isActive, one.isActive) << one.active;
    const AdminUser user = readAdminUser({{"created_at", "2024-03-05T10:20:30Z"}, {"room_count", "3"}});
    EXPECT_EQ(user.registeredOn, "2024-03-05");
    EXPECT_EQ(user.roomCount, 3);
    EXPECT_EQ(user.name(), "未知用户");
    EXPECT_EQ(readSentMessage({{"message", "hi"}}).details, "房间: 未知 (N/A)");
    EXPECT_EQ(readSentMessage({{"created_at", "2024-03-05"}}).figures, "2024-03-05");
    EXPECT_EQ(readDeviceBan({{"banned_at", "2025-03-01T08:05:00Z"}}).bannedAt, "2025-03-01 08:05");
    EXPECT_EQ(readDeviceBan({{"banned_at", "昨天"}}).bannedAt, "昨天");
    EXPECT_EQ(readDeviceBan({{"device_id", "a"}}).bannedAt, "未知");
}

TEST_F(AdminAccounts, TheNewestSearchWinsAndThePagerNamesWhatIsShown) {
    const auto page = client.create<AdminUsersPage>(module);
    PagedListModel* users = page->users();
    PageTurner* pager = page->pager();
    ASSERT_TRUE(waitForRows(users));
    ASSERT_GT(pager->pageCount(), 2);
    EXPECT_EQ(users->count(), 10);

    pager->turnTo(2);
    ASSERT_TRUE(waitUntil([&] { return pager->page() == 2; }));
    service.breakNext({.path = "/admin/users", .status = 500});
    pager->turnTo(3);
    ASSERT_TRUE(waitUntil([&] { return !users->isLoading(); }));
    EXPECT_EQ(users->errorText(), "加载用户列表失败: 500");
    EXPECT_EQ(pager->page(), 2);
    EXPECT_EQ(users->count(), 10);

    service.breakNext({.path = "/admin/users", .delayMs = 600});
    page->search("x");
    runFor(50);
    page->search("xiaoyu");
    runFor(1000);
    ASSERT_EQ(users->count(), 1);
    EXPECT_EQ(itemAt<AdminUser>(users, 0).username, "xiaoyu");
    EXPECT_EQ(pager->page(), 1);
    EXPECT_EQ(pager->pageCount(), 1);
}

TEST_F(AdminAccounts, WhoeverIsDisabledIsSignedOutAndComesBackWhenEnabled) {
    TestClient guest{service.origin(), {}};
    waitFor(guest.session.login("xiaoyu", "kivora-demo"));
    const auto host = client.create("Window { width: 900; height: 700; visible: true\n"
                                    "NavigationHost { anchors.fill: parent; focus: true; root: Item {} } }");
    auto* window = qobject_cast<QQuickWindow*>(host.get());
    const auto page = client.create<AdminUsersPage>(module);
    page->search("xiaoyu");
    ASSERT_TRUE(waitForRows(page->users()));
    const auto shown = [&] { return itemAt<AdminUser>(page->users(), 0); };

    page->disable(shown());
    EXPECT_EQ(client.navigator.top()->name(), "DisableUserDialog");
    // From "取消" on to "确认禁用".
    QTest::keyClick(window, Qt::Key_Tab);
    service.breakNext({.path = "/admin/users/", .status = 403, .body = R"({"detail": "需要管理员权限"})"});
    QTest::keyClick(window, Qt::Key_Return);
    EXPECT_EQ(nextNews(), "错误: 需要管理员权限");
    EXPECT_EQ(client.navigator.top()->name(), "DisableUserDialog") << "what was typed is still there";
    QTest::keyClick(window, Qt::Key_Return);
    EXPECT_EQ(nextNews(), "已禁用用户");
    EXPECT_FALSE(shown().isActive);

    EXPECT_THROW(waitFor(guest.session.sendAuthorized("/rooms/")), Failure);
    EXPECT_FALSE(guest.session.isSignedIn());
    EXPECT_THROW(waitFor(guest.session.login("xiaoyu", "kivora-demo")), Failure);

    service.breakNext({.path = "/admin/users/", .status = 500});
    page->enable(shown());
    EXPECT_TRUE(shown().isActive);
    EXPECT_EQ(nextNews(), "错误: 操作失败");
    EXPECT_FALSE(shown().isActive);
    page->enable(shown());
    EXPECT_EQ(nextNews(), "已启用用户");
    page->resetPassword(shown());
    EXPECT_EQ(nextNews(), "密码已重置");
    client.context.get<ProcessSettings>().resetPassword = "246810";
    page->resetPassword(shown());
    EXPECT_EQ(nextNews(), "密码已重置为: 246810");
    waitFor(guest.session.login("xiaoyu", "246810"));
    EXPECT_TRUE(guest.session.isSignedIn());
}

TEST_F(AdminAccounts, ABannedDeviceStaysInTheFormUntilTheServiceHasIt) {
    const auto page = client.create<DeviceBansAdminPage>(module);
    const auto form = client.create<DeviceBanForm>(module);
    ASSERT_TRUE(waitForRows(page->bans()));
    const int before = page->bans()->count();
    const auto idInForm = [&] { return form->property("deviceId").toString(); };

    form->submit();
    EXPECT_EQ(form->problem(), "请输入设备ID");
    form->setProperty("deviceId", " laptop ");
    service.breakNext(
        {.path = "/api/admin/device/ban", .status = 200, .body = R"({"success": false, "detail": "忙"})"});
    form->submit();
    EXPECT_EQ(nextNews(), "封禁失败: 忙");
    EXPECT_EQ(idInForm(), " laptop ");
    form->submit();
    EXPECT_EQ(nextNews(), "设备封禁成功！封禁了 0 个用户");
    EXPECT_EQ(idInForm() + form->problem(), "");

    page->reload();
    ASSERT_TRUE(waitUntil([&] { return page->bans()->count() == before + 1; }));
    EXPECT_EQ(itemAt<DeviceBan>(page->bans(), 0).reason, "违规行为");
    page->lift("laptop");
    client.navigator.top()->close(true);
    EXPECT_EQ(nextNews(), "设备解封成功！");
    EXPECT_TRUE(waitUntil([&] { return page->bans()->count() == before; }));
}

TEST_F(AdminAccounts, ATitleGoesToWhoeverWasSelectedAndAMissingPageIsAskedForAgain) {
    const auto page = client.create<TitleAdminPage>(module);
    ASSERT_TRUE(waitForRows(page->titledUsers()));
    page->search(" ");
    EXPECT_EQ(nextNews(), "请输入用户邮箱进行搜索");
    page->search("nobody@example.com");
    EXPECT_EQ(nextNews(), "未找到该用户");
    page->assign("影评人");
    EXPECT_EQ(nextNews(), "请先选择用户");

    page->search("ahang@example.com");
    ASSERT_TRUE(waitUntil([&] { return !page->searchResults().isEmpty(); }));
    const auto found = [&] { return page->searchResults()[0].value<AdminUser>(); };
    page->select(found());
    service.breakNext({.path = "/api/social/users/title", .status = 500});
    page->assign(" 影评人 ");
    EXPECT_EQ(nextNews(), "设置头衔失败: 500");
    page->assign(" 影评人 ");
    const AdminUser other = itemAt<AdminUser>(page->titledUsers(), 0);
    page->select(other);
    EXPECT_EQ(nextNews(), "已成功设置 ahang 的头衔");
    EXPECT_EQ(found().title, "影评人");
    EXPECT_EQ(page->selectedUser().title, other.title);

    const QByteArray first = R"({"users": [{"id": 1}], "total_pages": 2})";
    ASSERT_TRUE(waitUntil([&] { return !page->titledUsers()->isLoading(); }));
    service.breakNext({.path = "/api/social/users/titles", .status = 200, .body = first});
    service.breakNext({.path = "/api/social/users/titles", .status = 500});
    service.breakNext({.path = "/api/social/users/titles",
                       .status = 200,
                       .body = R"({"users": [{"id": 2}], "total_pages": 2})"});
    page->refresh();
    ASSERT_TRUE(waitUntil([&] { return page->titledUsers()->count() == 1; }));
    page->loadMore();
    ASSERT_TRUE(waitUntil([&] { return !page->titledUsers()->errorText().isEmpty(); }));
    page->loadMore();
    EXPECT_TRUE(waitUntil([&] { return page->titledUsers()->count() == 2; }));
    EXPECT_TRUE(page->titledUsers()->isAtEnd());
}
