#include "app/sources/netdisk/netdisk.h"
#include "app/sources/netdisk/netdisk_sources.h"
#include "app/sources/netdisk/pan123_client.h"
#include "app/sources/netdisk/pan_search.h"
#include "app/sources/netdisk/parse_history.h"
#include "app/sources/netdisk/share_drives.h"
#include "service/test_service.h"
#include "tests/support/core_client.h"
#include "tests/support/wait_for.h"

#include <gtest/gtest.h>

namespace {

struct NetdiskTest : testing::Test {
    TestService service;
    QTemporaryDir folder;
    CoreClient core{service.origin(), folder.path()};
    DriveCredentials* credentials = nullptr;

    void SetUp() override {
        service.addUser("li", "li@example.com", "secret1");
        waitFor(core.session.login("li", "secret1"));
        waitFor(core.config.fetchFromServer());
        addNetdisk(core.context);
        credentials = &core.context.get<DriveCredentials>();
    }
    DriveShareListing list(const char* drive, const char* link, const char* passcode = "k1v0") {
        return waitFor(findShareDrive(drive)->listShare(core.context, core.context, link, passcode));
    }
    NetdiskPlaySource play(const char* drive, const ShareFileEntry& file) {
        return waitFor(findShareDrive(drive)->findPlaySource(core.context, file));
    }
};

/// What the person reads when it fails.
template <class Work> QString problemOf(Work work) {
    try {
        work();
    } catch (const Failure& failure) {
        return failure.message();
    }
    return {};
}

constexpr std::tuple<const char*, const char*, const char*> drives[] = {
    {"pan123", "https://www.123pan.com/s/demo", "提取码错误"},
    {"tianyi", "https://cloud.189.cn/t/demo", "访问码错误"},
    {"pan115", "https://115cdn.com/s/demo", "访问码错误"},
};

} // namespace

TEST_F(NetdiskTest, EveryDriveListsItsVideosAndPlaysThem) {
    credentials->saveAccount("pan123", {" me ", "kivora-demo"});
    credentials->saveAccount("tianyi", {"13800000000", "kivora-demo"});
    credentials->savePan115Cookie(" UID=1；\nSEID=2 ");
    EXPECT_EQ(waitFor(credentials->pan115Cookie()), "UID=1;SEID=2");
    for (const auto& [drive, link, refusal] : drives) {
        EXPECT_EQ(problemOf([&, drive = drive, link = link] { list(drive, link, "nope"); }), refusal)
            << "in the drive's own words";
        const DriveShareListing share = list(drive, link);
        ASSERT_EQ(share.files.size(), 13u) << drive;
        const NetdiskPlaySource source = play(drive, share.files.front());
        EXPECT_TRUE(source.url.startsWith(service.origin() + "/shared-files/")) << source.url.toStdString();
        EXPECT_EQ(source.variants.size(), drive == std::string_view("pan123") ? 3u : 0u);
    }
    EXPECT_EQ(list("pan123", "https://123pan.com/s/demo").files[2].fileName, "雪国特快 第2集.mp4");
}

TEST_F(NetdiskTest, ASilentDriveIsNotAskedTheSameAgain) {
    const QTemporaryDir another;
    CoreClient client(service.origin(), another.path(), std::make_unique<TestClock>());
    waitFor(client.config.fetchFromServer());
    addNetdisk(client.context);
    const QString code = "/tianyi/api/open/share/checkAccessCode.action";
    const QString share = "/tianyi/api/open/share/getShareInfoByCodeV2.action";
    for (const QString& path : {code, share})
        service.breakNext({.path = path, .times = 3, .delayMs = 60'000});
    const auto listing = findShareDrive("tianyi")->listShare(client.context, client.context,
                                                             "https://cloud.189.cn/t/demo", "k1v0");
    for (const QString& path : {code, share}) {
        ASSERT_TRUE(waitUntil([&] { return service.requestCount(path) == 1; }));
        static_cast<TestClock&>(client.clock).advance(15s);
    }
    EXPECT_EQ(problemOf([&] { waitFor(listing); }), "请求超时");
}

TEST_F(NetdiskTest, SaysWhatIsMissingBeforeItAsksTheService) {
    ShareFileEntry file;
    file.fileId = "1";
    EXPECT_EQ(problemOf([&] { play("pan115", file); }), "请先配置115 Cookie。");
    EXPECT_EQ(problemOf([&] { play("tianyi", file); }), "请先配置天翼云盘账号和密码。");
    EXPECT_EQ(problemOf([&] { play("pan123", file); }), "请先填写123网盘账号和密码");
    EXPECT_EQ(service.requestCount("/api/netdisk/credentials"), 0);

    auto& sources = core.context.get<NetdiskSourceService>();
    EXPECT_EQ(problemOf([&] {
                  waitFor(sources.verifyCredentials({"me", "wrong"}, "tianyi"));
              }),
              "账号或密码无效，请检查后重试。");
    credentials->saveAccount("tianyi", {"me", "kivora-demo"});
    file.fileId = "999";
    EXPECT_EQ(problemOf([&] { play("tianyi", file); }), "未获取到播放地址。");
    const std::tuple<const char*, int, const char*, const char*> answers[] = {
        {"/api/netdisk/resolve", 402, "{}", "网盘解析失败（HTTP 402）。"},
        {"/api/netdisk/resolve", 200, "[]", "后端未返回播放地址。"},
        {"/api/netdisk/resolve", 200, "?", "播放地址响应格式异常。"},
        {"/api/netdisk/credentials", 201, R"({"data": {"credential_id": " "}})",
         "后端未返回有效的凭证引用。"},
        {"/api/netdisk/credentials", 404, "", "后端网盘凭证服务尚未更新，请更新后端后再创建或导入房间。"},
    };
    for (const auto& [path, status, body, problem] : answers) {
        service.breakNext({.path = path, .status = status, .body = body});
        EXPECT_EQ(problemOf([&] { play("tianyi", file); }), problem);
    }
}

TEST_F(NetdiskTest, Drive123IsSignedInToOnceAndAgainWhenItForgets) {
    const QString signIn = "/pan123/api/user/sign_in";
    credentials->saveAccount("pan123", {"me", "kivora-demo"});
    const ShareFileEntry file = list("pan123", "https://123pan.com/s/demo").files.front();
    const auto find = findShareDrive("pan123")->findPlaySource;
    const Task<NetdiskPlaySource> one = find(core.context, file);
    const Task<NetdiskPlaySource> other = find(core.context, file);
    waitFor(one);
    EXPECT_EQ(waitFor(other).variants.front().label, "原画");
    EXPECT_EQ(service.requestCount(signIn), 1);

    service.breakNext({.path = "/pan123/b/api/share/download", .status = 401, .body = "?"});
    service.breakNext({.path = "/pan123/b/api/video", .status = 200, .body = "{}"});
    EXPECT_EQ(play("pan123", file).variants.size(), 3u);
    EXPECT_EQ(service.requestCount(signIn), 2);
    service.breakNext({.path = "/pan123/b/api/share/download", .status = 500, .body = "{}"});
    EXPECT_EQ(play("pan123", file).variants.front().label, "1080P");

    credentials->saveAccount("pan123", {"me", "wrong"});
    EXPECT_EQ(problemOf([&] { play("pan123", file); }), "账号或密码错误");
}

TEST_F(NetdiskTest, TheSearchTellsARefusalFromAnError) {
    const PanSearchRequest wanted{.keyword = "湖"};
    const PanSearchReply reply = waitFor(searchShareLinks(core.context, wanted));
    EXPECT_EQ(reply.items.size(), 10u);
    EXPECT_EQ(reply.total, 23);
    const auto problem = [&] { return problemOf([&] { waitFor(searchShareLinks(core.context, wanted)); }); };
    const std::tuple<int, const char*, const char*> answers[] = {
        {503, "", "搜索失败，服务器返回 503"},
        {200, R"({"code": 500, "msg": "歇一会儿"})", "歇一会儿"},
        {200, R"({"code": 200})", "返回数据格式不正确"},
    };
    for (const auto& [status, body, text] : answers) {
        service.breakNext({.path = "/share-search", .status = status, .body = body});
        EXPECT_EQ(problem(), text);
    }
    service.changeConfiguration({{"hosts", QJsonObject{{"share_search", ""}}}});
    const QTemporaryDir otherFolder;
    CoreClient other(service.origin(), otherFolder.path());
    EXPECT_EQ(problemOf([&] { waitFor(searchShareLinks(other.context, wanted)); }),
              "服务端还没有配置网盘搜索的地址");
}

TEST_F(NetdiskTest, EachUserFindsTheirOwnSharesOnce) {
    const QString key = "netdisk_parse_history_v1";
    core.preferences.set(key, Json(R"([{"url": "from an older version"}])"));
    const NetdiskParseHistoryStore store(core.preferences, core.session);
    const QDateTime now = QDateTime::currentDateTime();
    EXPECT_EQ(store.load(now).size(), 1u);
    for (int number = 0; number < 31; ++number)
        store.add({QString::number(number), "", "pan123", now});
    store.add({"5", "", "pan123", now.addSecs(9)});
    const auto records = store.add({"5", "code", "pan123", now});
    EXPECT_EQ(records.size(), 30u);
    EXPECT_EQ(records[0].passcode, "code");
    EXPECT_EQ(records[1].createdAt, now.addSecs(9));
    EXPECT_EQ(store.remove(records[0]).size(), 29u);

    service.addUser("wang", "wang@example.com", "secret1");
    waitFor(core.session.login("wang", "secret1"));
    EXPECT_TRUE(store.load(now).empty());
    core.preferences.set(key, Json(R"([1, {"url": ""}, {"url": "a", "created_at": "?"}])"));
    ASSERT_EQ(store.load(now).size(), 1u);
    EXPECT_EQ(store.load(now)[0].createdAt, now);
}
