/*
 * Runs the shell's screens against a test service with a signed-in user. A test changes the
 * service's configuration or its next reply, has the client fetch it, and then checks the screen's
 * properties, the top route of the navigator or the number of requests the service got.
 * Destinations appear only for known pages, so tests register further page names as they need
 * them. What happens in the background is waited for with waitUntil(), and longer delays are
 * passed by moving the client's own clock.
 */
#include "app/core/home_tabs.h"
#include "app/me/check_in.h"
#include "app/me/me.h"
#include "app/server_content/announcements/announcements.h"
#include "app/server_content/surveys/surveys.h"
#include "app/settings/home_appearance.h"
#include "app/settings/home_settings_provider.h"
#include "app/shell/home_shell_page.h"
#include "app/shell/me_page.h"
#include "app/shell/me_tab.h"
#include "app/shell/navigation_rail_shell.h"
#include "app/shell/shell.h"
#include "app/shell/tools_center_page.h"
#include "app/social/social.h"
#include "app/update/app_update.h"
#include "app/update/update.h"
#include "service/test_service.h"
#include "tests/support/test_client.h"
#include "tests/support/wait_for.h"

#include <QQuickItem>
#include <QQuickWindow>
#include <gtest/gtest.h>

namespace {

/// A client of the real service in which somebody is signed in.
struct ShellTest : testing::Test {
    // Declared before the client, which needs its origin, and therefore destroyed after it. The
    // references below point into the client and have to follow it.
    TestService service;
    TestClient client{service.origin(), {addSocial, addAnnouncements, addSurveys, addShell}};
    AuthSession& session = client.session;
    AppConfigProvider& config = client.context.get<AppConfigProvider>();
    HomeSettingsProvider& wishes = client.context.get<HomeSettingsProvider>();
    HomeAppearance& values = client.context.get<HomeAppearance>();
    HomeTabs& requests = client.context.get<HomeTabs>();

    // The account has to exist before the login, and each step is waited for, so every test starts
    // with the login finished.
    ShellTest() {
        service.addUser("li", "li@example.com", "secret1");
        waitFor(session.loadFromPreferences());
        waitFor(session.login("li", "secret1"));
    }
    // Closes what a test left open while the client and the service still exist.
    ~ShellTest() override { client.navigator.closeAll(); }

    template <class Screen> std::unique_ptr<Screen> create() { return client.create<Screen>("Kivora.Shell"); }
    // Registers the names with one and the same view, since it matters here only that the
    // navigator knows them. A destination on offer needs no more than that and its condition.
    void addPages(std::initializer_list<const char*> names) {
        for (const char* name : names)
            client.navigator.add(name, QUrl("qrc:/qt/qml/Kivora/Shell/ToolsCenterPageView.qml"));
    }
    // Empty when nothing is open, so that tests can compare without looking for null.
    QString topName() const {
        const Route* top = client.navigator.top();
        return top ? top->name() : QString();
    }
    bool comes(const QString& name) {
        return waitUntil([&] { return topName() == name; });
    }
};

// Keeps the order, so comparing the result checks the places of the tabs too.
QStringList pagesOf(const HomeShellPage& page) {
    QStringList pages;
    for (const ShellDestination& tab : page.tabs())
        pages.append(tab.page);
    return pages;
}

} // namespace

// Follows the tabs through all that can change them: newly known pages, the person's wishes and
// the service's features. The selection has to stick to the page and not to its number.
TEST_F(ShellTest, ClassicTabsFollowThePersonTheServiceAndThePagesThatExist) {
    const auto page = create<HomeShellPage>();
    ASSERT_TRUE(waitUntil([&] { return page->isInitialized(); }));
    // Of the six tabs only these two have pages that addShell() registers.
    EXPECT_EQ(pagesOf(*page), QStringList({"ToolsCenterPage", "MePage"}));
    EXPECT_EQ(page->groups().size(), 1) << "nothing to browse yet";

    addPages({"CmsSourcePage", "AnimeTabPage", "RoomListPage", "EmbyHomePage"});
    wishes.setShowResourceHall(true);
    EXPECT_EQ(pagesOf(*page), QStringList({"CmsSourcePage", "AnimeTabPage", "RoomListPage", "EmbyHomePage",
                                           "ToolsCenterPage", "MePage"}));
    EXPECT_EQ(page->groups().size(), 2);

    // Index 2 is the room list, after resources and anime.
    page->selectTab(2);
    page->selectTab(2);
    EXPECT_EQ(requests.roomTabSelectToken(), 2) << "a second tap loads the rooms anew";
    // Removing anime at index 1 moves the room list from 2 to 1, and the selected number has to
    // move along.
    wishes.setShowAnime(false);
    EXPECT_EQ(page->selectedPage(), "RoomListPage") << "the person stays where they are";
    EXPECT_EQ(page->selectedTab(), 1);

    // Sections of the new home are numbered differently from the tabs, so each request has to be
    // translated to the tab with the matching page.
    const std::pair<HomeTabs::Tab, const char*> sections[] = {
        {HomeTabs::Me, "MePage"}, {HomeTabs::Sources, "CmsSourcePage"}, {HomeTabs::Room, "RoomListPage"}};
    for (const auto& [section, tab] : sections) {
        requests.selectHomeTab(section);
        EXPECT_EQ(page->selectedPage(), tab);
    }

    // Without anime the tabs are resources, rooms, Emby, tools and profile, so 4 is the last. Once
    // the service turns the profile off, that index no longer exists and the selection falls back
    // to 0.
    page->selectTab(4);
    service.changeConfiguration({{"features", QJsonObject{{"android", QJsonObject{{"profile", false}}}}}});
    waitFor(config.fetchFromServer(true));
    EXPECT_EQ(page->selectedTab(), 0) << "the last tab is gone";
}

// A login can succeed without a name when the request for the user fails. The page then has to ask
// by itself, and again after another failure.
TEST_F(ShellTest, LearnsWhoSignedInWhenTheServiceCouldNotSay) {
    service.breakNext({.path = "/users/me", .times = 2, .status = 500});
    waitFor(session.login("li", "secret1"));
    EXPECT_EQ(session.username(), "");
    const auto page = create<HomeShellPage>();
    ASSERT_TRUE(waitUntil([&] { return service.requestCount("/users/me") == 3; }));
    // Each look moves the client's clock on by two seconds, so the next attempt comes due without
    // a real wait.
    EXPECT_TRUE(waitUntil([&] {
        client.clock.advance(2s);
        return session.username() == "li";
    }));
}

TEST_F(ShellTest, ReportsItsUseAndShowsUnreadAnnouncementsOneByOne) {
    // Used here to supply a reply of the test's own, with status 200, and not a failure. The
    // second announcement has no type and must still come up.
    service.breakNext({.path = "/announcements/popup",
                       .status = 200,
                       .body = R"([{"id": 7, "title": "A", "type": "feature"}, {"id": 8, "title": "B"}])"});
    const auto page = create<HomeShellPage>();
    ASSERT_TRUE(comes("AnnouncementSheet"));
    EXPECT_EQ(service.requestCount("/api/usage/record"), 1);

    // The sheet is created by hand and given the announcement from the route's arguments; its done
    // signal closes the route, which lets the next announcement follow.
    const auto sheet = client.create<AnnouncementSheet>("Kivora.Announcements");
    QObject::connect(sheet.get(), &AnnouncementSheet::done, [&] { client.navigator.top()->close(); });
    sheet->setProperty("announcement", client.navigator.top()->arguments()["announcement"]);
    EXPECT_EQ(sheet->title(), "A");
    // It is none that the service knows, which keeps nobody from going on.
    waitFor(sheet->markAnnouncementRead());
    EXPECT_EQ(service.requestCount("/announcements/7/read"), 1);

    ASSERT_TRUE(waitUntil([&] {
        const Route* top = client.navigator.top();
        return top && top->arguments()["announcement"].toMap()["title"] == "B";
    }));
    // Going back dismisses the sheet without marking it as read. The short run afterwards gives a
    // mistaken request or a third sheet time to show itself.
    client.navigator.back();
    runFor(50);
    EXPECT_EQ(client.navigator.top(), nullptr);
    EXPECT_EQ(service.requestCount("/announcements/8/read"), 0) << "only dismissed";
}

// Covers three cases: a notice from an outdated configuration, a closure that begins and ends
// while another page is on top, and one that the home page sees begin and end.
TEST_F(ShellTest, SaysThatTheServiceIsClosedUntilItIsBack) {
    // The client fetches the closed state first and the service opens again only afterwards, so
    // the page starts with a configuration that is no longer true. The notice has to appear at
    // once and go when the page has asked anew.
    service.changeConfiguration({{"maintenance_mode", true}, {"maintenance_message", "今晚十点回来"}});
    waitFor(config.ensureInitialized());
    service.changeConfiguration({{"maintenance_mode", false}});
    const auto page = create<HomeShellPage>();
    ASSERT_EQ(topName(), "MaintenanceDialog");
    EXPECT_EQ(client.navigator.top()->arguments()["message"], "今晚十点回来");
    EXPECT_TRUE(waitUntil([&] { return topName() != "MaintenanceDialog"; }))
        << "the configuration of a minute ago must not lock anybody out for an hour";

    // It closes while somebody watches, and is back before they have noticed.
    addPages({"RoomPage"});
    // With a room open the notice must not cover it. By the time the room is closed the service is
    // back, so no notice may follow, although the client last fetched the closed state.
    client.navigator.show("RoomPage");
    service.changeConfiguration({{"maintenance_mode", true}});
    waitFor(config.fetchFromServer(true));
    EXPECT_EQ(topName(), "RoomPage");
    service.changeConfiguration({{"maintenance_mode", false}});
    client.navigator.closeAll();
    runFor(200);
    EXPECT_EQ(topName(), "");

    service.changeConfiguration({{"maintenance_mode", true}});
    waitFor(config.fetchFromServer(true));
    EXPECT_EQ(topName(), "MaintenanceDialog");
    service.changeConfiguration({{"maintenance_mode", false}});
    // The notice looks again after a while; moving the clock a minute makes that look due at once.
    client.clock.advance(1min);
    EXPECT_TRUE(waitUntil([&] { return topName() != "MaintenanceDialog"; }));
}

// The failed request leaves the login without knowledge of the person, so the notice appears even
// for an administrator. The reply prepared next says is_admin, and the notice has to go as soon as
// the page has learnt it.
TEST_F(ShellTest, AdministratorsGoOnWhileTheServiceIsClosed) {
    service.changeConfiguration({{"maintenance_mode", true}});
    service.breakNext({.path = "/users/me", .status = 500});
    waitFor(session.login("li", "secret1"));
    waitFor(config.ensureInitialized());
    service.breakNext(
        {.path = "/users/me",
         .status = 200,
         .body = R"({"id": 1, "username": "li", "email": "li@example.com", "is_admin": true})"});
    const auto page = create<HomeShellPage>();
    EXPECT_EQ(topName(), "MaintenanceDialog") << "nobody knows yet who this is";
    EXPECT_TRUE(waitUntil([&] { return topName() != "MaintenanceDialog"; }));
    // A second page starts with the administrator already known, so it has to get through its
    // start without the notice.
    const auto next = create<HomeShellPage>();
    EXPECT_TRUE(waitUntil([&] { return next->isInitialized(); }));
    EXPECT_NE(topName(), "MaintenanceDialog");
}

// Without a starter playlist the first start leaves the selection alone and does not use up the
// single time. Once there is one, the guide moves to the rooms, and a second call has to respect
// the person's return to index 0.
TEST_F(ShellTest, BringsNewcomersToTheRoomTabOnce) {
    addPages({"AnimeTabPage", "RoomListPage"});
    const auto page = create<HomeShellPage>();
    ASSERT_TRUE(waitUntil([&] { return page->isInitialized(); }));
    EXPECT_EQ(page->selectedPage(), "AnimeTabPage") << "there is no film to begin with";
    service.changeConfiguration({{"starter_playlist", QJsonArray{QJsonObject{{"name", "湖"}}}}});
    waitFor(config.fetchFromServer(true));
    page->checkStarterGuide();
    EXPECT_EQ(page->selectedPage(), "RoomListPage");
    page->selectTab(0);
    page->checkStarterGuide();
    EXPECT_EQ(page->selectedPage(), "AnimeTabPage");
}

// Goes through the settings of the promotion, then the update row, then the profile actions. The
// labels are joined by spaces, so each comparison checks content and order.
TEST_F(ShellTest, TheProfileTabOffersWhatTheServiceDoes) {
    addMe(client.context);
    addUpdate(client.context);
    addPages({"UserProfilePage", "ProfileEditPage", "ViewingArchivePage"});
    const auto page = create<MePage>();
    const auto labels = [](const QVariantList& destinations) {
        QStringList texts;
        for (const QVariant& destination : destinations)
            texts.append(destination.value<ShellDestination>().label);
        return texts.join(' ');
    };
    const struct {
        QJsonValue promotion;
        const char* rows;
        // "soon" is a word the client does not know and has to act like "normal". With true the
        // invitation moves from the rows to the highlights, and with false it is in neither.
        const char* highlights;
    } cases[] = {{"normal", "年度报告 每日签到 观影档案 推广大厅", ""},
                 {"soon", "年度报告 每日签到 观影档案 推广大厅", ""},
                 {true, "年度报告 每日签到 观影档案", "推广大厅"},
                 {false, "年度报告 每日签到 观影档案", ""}};
    for (const auto& [promotion, rows, highlights] : cases) {
        service.changeConfiguration({{"features", QJsonObject{{"promotion", promotion}}}});
        waitFor(config.fetchFromServer(true));
        EXPECT_EQ(labels(page->rows()), rows);
        EXPECT_EQ(labels(page->highlights()), highlights);
    }
    // A version this high counts as newer, and the update row takes its place from the table,
    // between check-in and archive. The promotion is still false from the last case, so the
    // invitation stays away.
    service.changeManifest({{"version", "99.0"}});
    waitFor(client.context.get<AppUpdate>().lookForNewer());
    EXPECT_EQ(labels(page->rows()), "年度报告 每日签到 检查更新 观影档案");

    EXPECT_TRUE(page->hasProfile());
    // Turning the social feature off makes hasProfile() false, so openOwnProfile() opens nothing
    // even though its page is known.
    service.changeConfiguration({{"features", QJsonObject{{"android", QJsonObject{{"social", false}}}}}});
    waitFor(config.fetchFromServer(true));
    page->openOwnProfile();
    EXPECT_EQ(topName(), "");
    // The first attempt fails and shows the error text; the second gets a proper reply and opens
    // the editor with the social feature still off.
    service.breakNext({.path = "/api/social/", .status = 500});
    waitFor(page->editProfile());
    EXPECT_EQ(client.notices.text(), "加载个人资料失败");
    waitFor(page->editProfile());
    EXPECT_EQ(topName(), "ProfileEditPage") << "one may change what nobody can open";
}

// The delayed reply keeps the tab's refresh under way while a second request for the check-in
// replaces the first. The tab must still stop showing that it is loading.
TEST_F(ShellTest, LoadingAnewEndsAlsoWhenAnotherPageAsksForTheSame) {
    addMe(client.context);
    addUpdate(client.context);
    const auto tab = create<MeTab>();
    service.breakNext({.path = "/api/check_in/status", .delayMs = 300});
    tab->refresh();
    EXPECT_TRUE(tab->isRefreshing());
    client.context.get<CheckIn>().refresh();
    EXPECT_TRUE(waitUntil([&] { return !tab->isRefreshing(); }));
}

// The steps build on each other. Asking for 0 at the start changes nothing and leaves the token at
// 0, 3 and -1 name no section, and the return from 1 to 0 is the first real switch to the rooms,
// so only there the token becomes 1.
TEST_F(ShellTest, SwitchesItsSectionsForOthers) {
    const auto shell = create<NavigationRailShell>();
    const struct {
        int asked;
        int current;
        int previous;
        int roomListToken;
    } steps[] = {{0, 0, 0, 0}, {2, 2, 0, 0}, {3, 2, 0, 0}, {-1, 2, 0, 0}, {1, 1, 2, 0}, {0, 0, 1, 1}};
    for (const auto& step : steps) {
        requests.selectHomeTab(step.asked);
        EXPECT_EQ(shell->current(), step.current) << step.asked;
        EXPECT_EQ(shell->previous(), step.previous) << step.asked;
        EXPECT_EQ(requests.roomListRefreshToken(), step.roomListToken) << step.asked;
    }
}

// The cases lie close to the limits: 601 by 600 has the panel, a height of 599 does not, and
// neither does a window that is square or taller than wide, however large.
TEST_F(ShellTest, HasItsPanelWhereThereIsRoomBesideThePages) {
    const auto root = client.create(
        "import Kivora.Shell\nWindow { visible: true; HomeFrame { anchors.fill: parent; groups: []; "
        "selectedIndex: 0; bottomBar: Item {} } }");
    auto* window = qobject_cast<QQuickWindow*>(root.get());
    ASSERT_TRUE(window);
    const struct {
        QSize size;
        bool hasPanel;
    } cases[] = {{{1280, 820}, true},
                 {{601, 600}, true},
                 {{1000, 599}, false},
                 {{1000, 1000}, false},
                 {{700, 1200}, false}};
    const QQuickItem* frame = window->contentItem()->childItems().first();
    for (const auto& [size, hasPanel] : cases) {
        window->resize(size);
        // The frame follows the window only after events have run, so the property is read once
        // the new size has arrived.
        ASSERT_TRUE(waitUntil([&, size = size] { return frame->size().toSize() == size; }));
        EXPECT_EQ(frame->property("hasSidePanel").toBool(), hasPanel)
            << size.width() << " x " << size.height();
    }
}

// A tool counts when its page is known and its feature is on, and a category without tools is left
// out.
TEST_F(ShellTest, ListsTheToolsThatLeadSomewhere) {
    const auto center = create<ToolsCenterPage>();
    EXPECT_EQ(center->toolCount(), 0);
    addPages({"EmbyHomePage", "PanSearchPage", "NetdiskParsePage", "BangumiSchedulePage"});
    waitFor(config.ensureInitialized());
    // Emby, search and parsing belong to cloud storage and the schedule to resources, which makes
    // four tools in two categories.
    EXPECT_EQ(center->toolCount(), 4);
    EXPECT_EQ(center->categories().size(), 2);
    service.changeConfiguration(
        {{"features",
          QJsonObject{{"android", QJsonObject{{"pan_search", false}, {"bangumi_schedule", false}}}}}});
    // Search and parsing share the pan_search feature, so turning off two features removes three
    // tools and empties the resources category.
    waitFor(config.fetchFromServer(true));
    EXPECT_EQ(center->toolCount(), 1) << "Emby is always there";
    EXPECT_EQ(center->categories().size(), 1);
}
