#include "app/library/library.h"
#include "app/library/library_openers.h"
#include "app/library/playback_progress_store.h"
#include "app/library/watch_history_store.h"
#include "app/player/page/player_parameters.h"
#include "app/room/making/room_making.h"
#include "app/room/record/room_record.h"
#include "app/sources/netdisk/drive_credentials.h"
#include "app/sources/netdisk/netdisk.h"
#include "app/sources/netdisk/pages/drive_credentials_sheet.h"
#include "app/sources/netdisk/pages/netdisk_pages.h"
#include "app/sources/netdisk/pages/netdisk_parse_page.h"
#include "app/sources/netdisk/pages/netdisk_share_page.h"
#include "app/sources/netdisk/pages/pan115_login_page.h"
#include "app/sources/netdisk/pages/pan_search_page.h"
#include "app/sources/netdisk/pages/share_file_player_page.h"
#include "app/sources/netdisk/share_drives.h"
#include "app/sources/quark/quark.h"
#include "service/test_service.h"
#include "tests/support/test_client.h"
#include "tests/support/wait_for.h"

#include <QQmlContext>
#include <QQuickItem>
#include <gtest/gtest.h>

namespace {

struct NetdiskPagesTest : testing::Test {
    TestService service;
    TestClient client{service.origin(),
                      {addLibrary, addRoomRecord, addRoomMaking, addQuark, addNetdisk, addNetdiskPages}};
    DriveCredentials& credentials = client.context.get<DriveCredentials>();

    NetdiskPagesTest() {
        service.addUser("li", "li@example.com", "secret1");
        waitFor(client.session.login("li", "secret1"));
        waitFor(client.context.get<AppConfigProvider>().fetchFromServer());
    }
    QString top() const { return client.navigator.top() ? client.navigator.top()->name() : QString(); }
    template <class Page> std::unique_ptr<Page> create(const QString& properties = {}) {
        const QString type = Page::staticMetaObject.className();
        return std::unique_ptr<Page>(qobject_cast<Page*>(
            client.create(("import Kivora.NetdiskPages\n" + type + " {" + properties + "}").toUtf8())
                .release()));
    }
};

} // namespace

TEST_F(NetdiskPagesTest, AFileAsksForTheAccountOnceAndOpensOnePlayer) {
    const auto page = create<NetdiskSharePage>(
        "drive: 'tianyi'; link: 'https://cloud.189.cn/t/demo'; passcode: 'k1v0'; titleHint: ' '");
    EXPECT_TRUE(waitUntil([&] { return !page->loading()->isLoading(); }));
    EXPECT_EQ(page->title(), "周五晚上看");
    ASSERT_EQ(page->files().size(), 13);

    page->openFile(0);
    EXPECT_TRUE(waitUntil([&] { return top() == "DriveCredentialsSheet"; }));
    client.navigator.top()->close();
    runFor(50);
    EXPECT_EQ(service.requestCount("/api/netdisk/resolve"), 0);

    credentials.saveAccount("tianyi", {"me", "kivora-demo"});
    page->openFile(0);
    page->openFile(1);
    EXPECT_TRUE(waitUntil([&] { return top() == "ShareFilePlayerPage"; }));
    runFor(50);
    EXPECT_EQ(service.requestCount("/api/netdisk/resolve"), 1);
    EXPECT_FALSE(page->isFetching());
}

TEST_F(NetdiskPagesTest, AnAccountIsKeptOnceTheDriveTakesIt) {
    const auto sheet = create<DriveCredentialsSheet>("drive: 'pan123'");
    bool isSaved = false;
    QObject::connect(sheet.get(), &DriveCredentialsSheet::saved, [&] { isSaved = true; });
    waitFor(sheet->verify("me", " "));
    EXPECT_EQ(sheet->problem(), "请填写完整");
    waitFor(sheet->verify("me", "wrong"));
    EXPECT_EQ(sheet->problem(), "账号或密码无效，请检查后重试。");
    EXPECT_FALSE(waitFor(credentials.isConfigured("pan123")));
    waitFor(sheet->verify(" me ", "kivora-demo"));
    EXPECT_TRUE(isSaved);
    EXPECT_EQ(waitFor(credentials.account("pan123")).account, "me");
    EXPECT_FALSE(jsonText(client.preferences.value("netdisk_pan123_password")).contains("kivora-demo"));
}

TEST_F(NetdiskPagesTest, APastedMessageOpensTheDrivesOwnPage) {
    const auto page = create<NetdiskParsePage>();
    page->parse();
    EXPECT_EQ(client.notices.text(), "请粘贴网盘分享链接");
    page->setLinkText("https://example.com/s/1");
    page->parse();
    EXPECT_TRUE(client.notices.text().startsWith("暂不支持这个链接"));
    EXPECT_EQ(page->historyCount(), 0);

    page->setLinkText("周五看这个 https://115cdn.com/s/demo 提取码：k1v0");
    page->parse();
    EXPECT_EQ(top(), "Pan115SharePage");
    EXPECT_EQ(client.navigator.top()->arguments()["passcode"], "k1v0");
    const auto record = page->history()->index(0, 0).data(Qt::UserRole).value<ParsedShare>();
    EXPECT_EQ(record.badge, "115");
    EXPECT_EQ(record.passcode, "k1v0");
}

TEST_F(NetdiskPagesTest, APassCodeIsForTheShareThatItWasOpenedWith) {
    const auto page = create<NetdiskParsePage>();
    const QString first = "https://115cdn.com/s/first";
    page->setLinkText(first);
    page->setPasscode("aaaa");
    page->parse();
    page->setLinkText("");
    page->setLinkText(first + " ");
    EXPECT_EQ(page->passcode(), "aaaa") << "the same share once more";
    page->setLinkText("https://115cdn.com/s/second");
    EXPECT_EQ(page->passcode(), "");

    page->openRecord(0);
    EXPECT_EQ(page->passcode(), "aaaa");
    page->setPasscode("bbbb");
    page->setLinkText("https://115cdn.com/s/second");
    EXPECT_EQ(page->passcode(), "bbbb") << "typed before the link came";
}

TEST_F(NetdiskPagesTest, AFilmWhoseAddressHasRunOutGetsANewOneInItsQuality) {
    credentials.saveAccount("pan123", {"me", "kivora-demo"});
    ShareFileEntry file;
    file.fileId = "101";
    file.etag = "etag-101";
    NetdiskPlaySource source = waitFor(findShareDrive("pan123")->findPlaySource(client.context, file));
    source.play(source.variants.back());
    const QVariantMap given{{"file", QVariant::fromValue(file)}, {"source", QVariant::fromValue(source)}};
    client.engine.rootContext()->setContextProperty("given", given);
    const auto view = client.create(R"(
        import Kivora.NetdiskPages
        ShareFilePlayerPageView { drive: 'pan123'; file: given.file; source: given.source })");
    auto* player = view->property("player").value<PlayerParameters*>();
    ASSERT_TRUE(player);
    EXPECT_EQ(player->videoUrl, source.url);

    emit player->failed("403");
    runFor(50);
    EXPECT_EQ(player->videoUrl, source.url) << "a new address is no cure";
    client.clock.advance(2min);
    emit player->failed("403");
    EXPECT_TRUE(waitUntil([&] { return player->videoUrl != source.url; }));
    EXPECT_TRUE(player->videoUrl.endsWith("quality=720"));
}

TEST_F(NetdiskPagesTest, AFileCanBeOpenedAgainFromTheHistoryAndInRooms) {
    const QString record = R"({"title": "a.mkv", "videoUrl": "netdisk://pan115/1", "sourceType": "netdisk",
                               "provider": "pan115", "fileId": "1", "shareKey": "demo", "size": 2048})";
    const LibraryItem item = LibraryItem::fromJson(parseJson(record).value(), client.clock.now());
    client.context.get<PlaybackProgressStore>().saveProgress(item.progressKey(), 90s, "a.mkv");
    const Task<> opening = openLibraryItem(client.context, item);
    EXPECT_TRUE(waitUntil([&] { return top() == "Pan115CookieDialog"; })) << "nobody is signed in";
    credentials.savePan115Cookie("UID=1;SEID=2");
    client.navigator.top()->close();
    EXPECT_TRUE(waitUntil([&] { return top() == "ShareFilePlayerPage"; }));
    const QVariantMap arguments = client.navigator.top()->arguments();

    client.engine.rootContext()->setContextProperty("given", arguments);
    const auto page = create<ShareFilePlayerPage>("drive: 'pan115'; file: given.file; source: given.source");
    EXPECT_EQ(page->title(), "a.mkv");
    EXPECT_EQ(page->film()->startPosition(), 90'000) << "whoever opens it";
    EXPECT_EQ(client.context.get<WatchHistoryStore>().load().front().text("fileId"), "1");
    EXPECT_FALSE(page->canSwitchQuality());

    service.breakNext({.path = "/api/netdisk/credentials", .drop = true});
    waitFor(page->importIntoRoom());
    EXPECT_TRUE(client.notices.text().startsWith("导入失败: ")) << client.notices.text().toStdString();

    page->createRoom();
    EXPECT_EQ(top(), "DetailCreateRoomDialog");
    auto* form = client.navigator.top()->arguments()["form"].value<QObject*>();
    QMetaObject::invokeMethod(form, "submit");
    EXPECT_TRUE(waitUntil([&] { return service.requestCount("/rooms/") == 1; }));
}

TEST_F(NetdiskPagesTest, ACodeSignsInOnceAPhoneHasConfirmedIt) {
    const auto page = create<Pan115LoginPage>();
    bool isSignedIn = false;
    QObject::connect(page.get(), &Pan115LoginPage::signedIn, [&] { isSignedIn = true; });
    EXPECT_TRUE(waitUntil([&] { return page->status() == "等待扫码"; }));
    const QString first = page->code();
    page->refresh();
    EXPECT_TRUE(waitUntil([&] { return page->status() == "等待扫码"; }));
    EXPECT_NE(page->code(), first);
    client.clock.advance(3s);
    EXPECT_TRUE(waitUntil([&] { return page->status() == "已扫码，请在手机上确认"; }));
    EXPECT_EQ(service.requestCount("/pan115/get/status/"), 1) << "nobody asks about the first code";
    client.clock.advance(3s);
    EXPECT_TRUE(waitUntil([&] { return isSignedIn; }));
    EXPECT_TRUE(waitFor(credentials.pan115Cookie()).contains("SEID=demo"));

    page->submitCookie("UID=1");
    EXPECT_EQ(page->problem(), "Cookie 缺少 UID 或 SEID，请重新登录");
}

TEST_F(NetdiskPagesTest, ACodeIsShownAsSoonAsItHasCome) {
    const auto view = client.create("import Kivora.NetdiskPages\nPan115LoginPageView {}");
    const auto isShown = [&] {
        return std::ranges::any_of(view->findChildren<QQuickItem*>(), [](const QQuickItem* item) {
            return item->inherits("QrPicture") && item->isVisible();
        });
    };
    EXPECT_TRUE(waitUntil(isShown, 3000));
}

TEST_F(NetdiskPagesTest, TheNextPageBelongsToTheWordThatWasSearched) {
    const auto page = create<PanSearchPage>();
    PagedListModel* results = page->found()->list();
    page->search("  ");
    EXPECT_EQ(page->found()->keyword(), "");
    const auto isThere = [&](int count) {
        return waitUntil([&] { return !results->isLoading() && results->count() == count; });
    };
    service.breakNext({.path = "/share-search", .delayMs = 300});
    page->search("旧");
    page->search("湖");
    EXPECT_TRUE(isThere(10));
    EXPECT_EQ(page->found()->total(), 23);
    results->loadMore();
    EXPECT_TRUE(isThere(20));
    results->loadMore();
    EXPECT_TRUE(isThere(23));
    EXPECT_TRUE(results->isAtEnd());
    for (int row = 0; row < 23; ++row)
        EXPECT_TRUE(
            results->data(results->index(row), Qt::UserRole).value<PanSearchItem>().title.contains("湖"));
    page->found()->open(1);
    EXPECT_EQ(top(), "Pan123SharePage");
    EXPECT_EQ(page->recent()->words(), (QStringList{"湖", "旧"}));
}
