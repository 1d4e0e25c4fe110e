#include "app/library/library.h"
#include "app/library/watch_history_store.h"
#include "app/room/making/room_making.h"
#include "app/room/making/source_room_form.h"
#include "app/room/record/room_record.h"
#include "app/sources/webdav/tests/file_servers.h"
#include "app/sources/webdav/webdav.h"
#include "app/sources/webdav/webdav_account_editor_page.h"
#include "app/sources/webdav/webdav_browser_page.h"
#include "app/sources/webdav/webdav_player_page.h"
#include "service/test_service.h"
#include "tests/support/test_client.h"
#include "tests/support/wait_for.h"

#include <gtest/gtest.h>

namespace {

struct WebDavTest : testing::Test {
    TestService service;
    TestClient client{service.origin(), {addLibrary, addRoomRecord, addRoomMaking, addWebDav}};
    WebDavService& webdav = client.context.get<WebDavService>();

    static WebDavAccount account(const QString& server, const QString& password = "secret") {
        return {.name = "nas", .server = server, .username = "li", .password = password};
    }
    std::unique_ptr<WebDavBrowserPage> browse() { return client.create<WebDavBrowserPage>("Kivora.Webdav"); }
    static QStringList namesIn(WebDavBrowserPage& page) {
        QStringList names;
        for (int row = 0; row < page.files()->count(); ++row)
            names.append(page.files()->at(row).name);
        return names;
    }
    static bool shows(WebDavBrowserPage& page, const QStringList& names) {
        return waitUntil([&] { return page.state() == WebDavBrowserPage::Folder && namesIn(page) == names; },
                         5000);
    }
    QVariantMap topArguments(const char* page) {
        const auto isOpen = [&] {
            return client.navigator.top() && client.navigator.top()->name() == QLatin1String(page);
        };
        EXPECT_TRUE(waitUntil(isOpen, 5000)) << page << client.notices.text().toStdString();
        return isOpen() ? client.navigator.top()->arguments() : QVariantMap();
    }
};

} // namespace

TEST_F(WebDavTest, BrowsesARealServerAndMakesARoomOfItsFilms) {
    const RealFileServer nas("li", "p@:#");
    nas.add("电影/Ep #1 100%.mkv", "the film");
    nas.add("电影/笔记.txt");
    nas.add("readme.txt");
    EXPECT_FALSE(waitFor(webdav.connect(account(nas.address, "wrong"))));
    EXPECT_EQ(webdav.lastError(), "无法连接到WebDAV服务器: 认证失败，请检查用户名和密码");
    EXPECT_FALSE(waitFor(webdav.connect(account(nas.address + "/nowhere", "p@:#"))));
    EXPECT_EQ(webdav.lastError(), "无法连接到WebDAV服务器: 服务器上没有这个路径 (404)");
    EXPECT_TRUE(webdav.accounts().empty());
    ASSERT_TRUE(waitFor(webdav.connect(account(nas.address, "p@:#"))));

    const auto page = browse();
    ASSERT_TRUE(shows(*page, {"电影", "readme.txt"}));
    int rowBack = -2;
    QObject::connect(page.get(), &WebDavBrowserPage::folderShown, [&rowBack](int row) { rowBack = row; });
    page->open(0);
    ASSERT_TRUE(shows(*page, {"Ep #1 100%.mkv", "笔记.txt"}));
    EXPECT_EQ(rowBack, -1);
    page->goUp();
    ASSERT_TRUE(shows(*page, {"电影", "readme.txt"}));
    EXPECT_EQ(rowBack, 0);
    page->open(0);
    ASSERT_TRUE(shows(*page, {"Ep #1 100%.mkv", "笔记.txt"}));
    EXPECT_EQ(page->crumbs(), QStringList({"根目录", "电影"}));
    page->search("EP");
    EXPECT_EQ(page->files()->count(), 1);
    page->open(0);
    const QString address = topArguments("WebDavPlayerPage")["url"].toString();
    EXPECT_EQ(waitFor(client.http.send({.url = address})).body, "the film") << address.toStdString();
    client.navigator.closeAll();

    service.addUser("li", "li@example.com", "secret1");
    waitFor(client.session.login("li", "secret1"));
    page->createRoomFromCurrentFolder();
    auto* form = topArguments("DetailCreateRoomDialog")["form"].value<SourceRoomForm*>();
    ASSERT_TRUE(form);
    EXPECT_EQ(form->name(), "电影");
    QVariantMap room;
    QObject::connect(form, &SourceRoomForm::created, [&room](const QVariantMap& made) { room = made; });
    waitFor(form->create());
    EXPECT_EQ(room["tag"], "webdav");
    EXPECT_EQ(room["video_url"], address);
}

TEST_F(WebDavTest, AFilmGoesOnWhereItWasLeft) {
    const auto open = [this](const char* password) {
        const QByteArray address = "http://li:" + QByteArray(password) + "@nas/film.mkv";
        auto page = client.create("import Kivora.Webdav\nWebDavPlayerPage { url: '" + address + "' }");
        return std::unique_ptr<WebDavPlayerPage>(qobject_cast<WebDavPlayerPage*>(page.release()));
    };
    open("old")->watched()->notePosition(95'000, 0);
    EXPECT_EQ(open("new")->watched()->startPosition(), 95'000);
    EXPECT_TRUE(client.context.get<WatchHistoryStore>().load().empty());
}

TEST_F(WebDavTest, NothingOfOneAccountReachesTheOther) {
    SmallFileServer home("home");
    SmallFileServer work("work");
    ASSERT_TRUE(waitFor(webdav.connect(account(home.address(), "home-secret"))));
    ASSERT_TRUE(waitFor(webdav.addAccount(account(work.address(), "work-secret"))));
    const QString first = webdav.currentAccountId();
    EXPECT_EQ(webdav.currentAccount()->server, home.address())
        << "a further account waits until it is chosen";
    const auto page = browse();
    ASSERT_TRUE(shows(*page, {"home.mkv"}));

    home.isSilent = true;
    page->refresh();
    EXPECT_TRUE(waitFor(webdav.switchAccount(webdav.accounts().back().id)));
    EXPECT_TRUE(shows(*page, {"work.mkv"}));
    work.isSilent = true;
    home.isSilent = false;
    const Task<bool> slow = webdav.connect(account(work.address(), "changed"));
    EXPECT_TRUE(waitFor(webdav.switchAccount(first)));
    client.clock.advance(11s);
    EXPECT_THROW(waitFor(slow), Cancelled) << "the newest wins";
    EXPECT_TRUE(shows(*page, {"home.mkv"}));
    const auto sent = [](const char* password) { return QByteArray("li:").append(password).toBase64(); };
    EXPECT_TRUE(home.asked().contains(sent("home-secret")));
    EXPECT_FALSE(home.asked().contains(sent("work-secret")));
    EXPECT_FALSE(work.asked().contains(sent("home-secret")));

    webdav.deleteAccount(first);
    work.isSilent = false;
    EXPECT_TRUE(shows(*page, {"work.mkv"}));
    webdav.deleteAccount(webdav.currentAccountId());
    EXPECT_TRUE(waitUntil([&] { return page->state() == WebDavBrowserPage::NoServer; }));
}

TEST_F(WebDavTest, AListGivesDirectAddressesToWhomItKnows) {
    SmallFileServer alist("film");
    WebDavAccount user = account(alist.address());
    user.serverType = ServerType::alist;
    ASSERT_TRUE(waitFor(webdav.connect(user)));
    EXPECT_EQ(webdav.currentAccount()->alistToken, "t1");
    alist.rawUrl = "https://direct.example/film.mkv";
    const auto addressOfFilm = [&] {
        return waitFor(webdav.playAddress(*webdav.currentAccount(), "/film.mkv"));
    };
    EXPECT_EQ(addressOfFilm(), "https://direct.example/film.mkv");
    EXPECT_TRUE(alist.asked().contains("Authorization: t1"));
    EXPECT_TRUE(alist.asked().contains(R"("path":"/film.mkv")"));
    alist.rawUrl.clear();
    EXPECT_EQ(addressOfFilm(), QString(alist.address()).replace("://", "://li:secret@") + "/film.mkv");

    const auto page = browse();
    ASSERT_TRUE(shows(*page, {"film.mkv"}));
    alist.isSilent = true;
    page->open(0);
    EXPECT_TRUE(page->isOpening());
    page->openAccounts();
    client.clock.advance(11s);
    runFor(100);
    EXPECT_EQ(client.navigator.top()->name(), "WebDavAccountsPage") << "the film no longer comes";
}

TEST_F(WebDavTest, KeepsTheAddressToWhichAServerLeads) {
    const SmallFileServer nas("film");
    QByteArray target = nas.address().toUtf8();
    const RawServer gate([&target](const QByteArray& request) {
        const QByteArray folder = request.mid(request.indexOf("/old") + 4).split(' ').first();
        return answer(301, {}, "Location: " + target + folder + "\r\n");
    });
    ASSERT_TRUE(waitFor(webdav.connect(account(gate.url("/old"))))) << webdav.lastError().toStdString();
    EXPECT_EQ(webdav.currentAccount()->server, nas.address()) << "a film would not be played from the other";
    ASSERT_TRUE(waitFor(webdav.connect(account(gate.url("/old")))));
    EXPECT_EQ(webdav.accounts().size(), 1u);

    target.replace("127.0.0.1", "localhost");
    EXPECT_FALSE(waitFor(webdav.connect(account(gate.url("/old")))));
    EXPECT_TRUE(webdav.lastError().endsWith("请直接填写：" + target)) << webdav.lastError().toStdString();
}

TEST_F(WebDavTest, TheFormStaysOpenUntilTheServerAgrees) {
    SmallFileServer nas("film");
    ASSERT_TRUE(waitFor(webdav.connect(account(nas.address()))));
    const QString id = webdav.currentAccountId();
    const auto form = std::unique_ptr<WebDavAccountEditorPage>(qobject_cast<WebDavAccountEditorPage*>(
        client.create("import Kivora.Webdav\nWebDavAccountEditorPage { accountId: '" + id.toUtf8() + "' }")
            .release()));
    EXPECT_EQ(form->path()->text(), "/dav");
    EXPECT_EQ(form->password()->text(), "secret");
    int saved = 0;
    QObject::connect(form.get(), &WebDavAccountEditorPage::saved, [&saved] { ++saved; });
    form->path()->setText("/nowhere");
    form->password()->setText(" ");
    waitFor(form->save());
    EXPECT_EQ(form->password()->problem().chinese, "请输入密码");
    form->password()->setText("new");
    form->server()->setText("http://127.0.0.1:9");
    waitFor(form->save());
    EXPECT_TRUE(form->problem().startsWith("无法连接到WebDAV服务器: ")) << form->problem().toStdString();
    EXPECT_EQ(webdav.find(id)->password, "secret");
    form->server()->setText(nas.address());
    form->chooseServerType("alist");
    waitFor(form->save());
    EXPECT_EQ(saved, 1);
    EXPECT_EQ(webdav.find(id)->server, nas.address());
    EXPECT_EQ(webdav.find(id)->password, "new");
}

TEST_F(WebDavTest, TakesOverWhatOlderVersionsKept) {
    const SmallFileServer nas("film");
    client.preferences.set("webdav_server", nas.address());
    client.preferences.set("webdav_username", "li");
    client.preferences.set("webdav_password", "secret");
    waitFor(webdav.open());
    ASSERT_TRUE(waitFor(webdav.connect(account(nas.address())))) << "it is the same, and keeps its name";
    ASSERT_EQ(webdav.accounts().size(), 1u);
    EXPECT_EQ(webdav.currentAccount()->name, "默认账号");
    EXPECT_FALSE(client.preferences.contains("webdav_password"));

    // One record that cannot be read costs only itself.
    Json list = Json::array({Json{{"id", 1}}});
    list.push_back(webdav.accounts().front().toMap());
    client.preferences.set("webdav_accounts", jsonText(list));
    client.preferences.set("webdav_last_account_id", "unknown");
    WebDavAccountStore store(client.preferences, client.context.get<Secrets>());
    const SavedWebDavAccounts saved = store.load();
    ASSERT_EQ(saved.accounts.size(), 1u);
    EXPECT_EQ(saved.currentId, saved.accounts.front().id);
}
