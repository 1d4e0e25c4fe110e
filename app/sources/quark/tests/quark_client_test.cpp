/*
 * Runs the drive client over HTTP against a test service, with a profile in a temporary folder.
 * Each test has a service and a profile of its own, and `start()` puts a new client on the same
 * profile, which shows what outlives a restart. Calls are tasks, so they go through `waitFor`, or
 * through `failureOf` where the kind of failure matters. `breakNext` spoils one coming answer on a
 * path, so it has to stand right before the call that it is meant for.
 */
#include "app/sources/quark/quark.h"
#include "app/sources/quark/quark_drive_client.h"
#include "service/test_service.h"
#include "tests/support/core_client.h"
#include "tests/support/wait_for.h"

#include <gtest/gtest.h>

namespace {

// The service and the folder are declared before the client, so they are destroyed after it and it
// never outlives what it uses.
struct QuarkClientTest : testing::Test {
    TestService service;
    QTemporaryDir folder;
    std::unique_ptr<CoreClient> core;
    const QString cookie = "__pus=demo-1; __puus=first";

    QuarkClientTest() { start(); }
    /// Again on the same profile: the client after a restart.
    void start() {
        // The old client has to go first. Assigning the new one alone would build it while the old
        // one still had the profile open.
        core.reset();
        core = std::make_unique<CoreClient>(service.origin(), folder.path());
        waitFor(core->config.fetchFromServer());
        addQuark(core->context);
    }
    QuarkDriveClient& drive() { return core->context.get<QuarkDriveClient>(); }
    void signIn() { waitFor(drive().signInWithCookie(cookie)); }
    // Takes the first hit of the search, or an empty string when there is none, so tests need no
    // fixed ids.
    QString fileNamed(const QString& name) {
        const auto found = waitFor(drive().search(name, 1));
        return found.items.empty() ? QString() : quarkFileId(found.items.front());
    }
    QString drivePath(const char* path) { return QStringLiteral("/quark/1/clouddrive/") + path; }
};

/// The kind of failure as a number, −1 for none.
template <class T> int failureOf(Task<T> task) {
    // Only the drive's own failures become numbers. Any other exception passes through and fails
    // the test.
    try {
        waitFor(std::move(task));
    } catch (const QuarkFailure& failure) {
        return int(failure.kind());
    }
    return -1;
}
constexpr int signInNeeded = int(QuarkFailure::Kind::signInNeeded);
constexpr int refused = int(QuarkFailure::Kind::refused);
constexpr int unreachable = int(QuarkFailure::Kind::unreachable);

} // namespace

TEST_F(QuarkClientTest, OnlyTheDriveEndsASignIn) {
    // A new profile has no cookie, and one without `__pus` is no sign-in either.
    EXPECT_EQ(failureOf(drive().initialize()), signInNeeded);
    EXPECT_EQ(failureOf(drive().signInWithCookie("a=1")), signInNeeded);
    // A pasted cookie may have blanks and line breaks in it.
    waitFor(drive().signInWithCookie(" __pus=demo-1;\r\n __puus=first\n"));
    EXPECT_EQ(drive().session().userName(), "湖边的人");
    EXPECT_TRUE(drive().session().isVip());

    // Neither a wrong cookie nor one that could not be checked takes the place of a good one.
    EXPECT_EQ(failureOf(drive().signInWithCookie("__pus=wrong")), signInNeeded);
    // A 502 tells nothing about the cookie, so the failure is "unreachable" and not "sign-in
    // needed".
    service.breakNext({.path = drivePath("member"), .status = 502});
    EXPECT_EQ(failureOf(drive().signInWithCookie("__pus=demo-1")), unreachable);
    // Works with the cookie from before the two failed attempts, and the answer renews a part of
    // it.
    waitFor(drive().memberInfo());
    EXPECT_TRUE(drive().session().cookie().contains("__puus=renewed"));

    // The restart falls into an outage: the sign-in has to come from the profile, with the renewed
    // part and not the first one.
    service.breakNext({.path = drivePath("member"), .status = 502});
    start();
    EXPECT_TRUE(waitFor(drive().restoreFromCache())) << "the drive may be back in a minute";
    EXPECT_TRUE(drive().session().cookie().contains("__puus=renewed"));
    // Writing goes on in the background; read too early, the file would prove nothing.
    waitFor(core->preferences.saved());
    QFile stored(folder.filePath("preferences.json"));
    ASSERT_TRUE(stored.open(QIODevice::ReadOnly));
    EXPECT_FALSE(stored.readAll().contains("__pus")) << "a cookie is a secret";

    waitFor(drive().initialize());
    // This time the drive itself says that the sign-in is over. The cookie then has to leave the
    // store as well as memory, which is why it is asked for once more after a restart.
    service.send("POST", "/quark/expire");
    EXPECT_EQ(failureOf(drive().listFolder("0")), signInNeeded);
    EXPECT_FALSE(waitFor(drive().restoreFromCache()));
    start();
    EXPECT_EQ(waitFor(drive().currentCookie()), "");
}

TEST_F(QuarkClientTest, TakesOverThePlainFileOfOlderVersions) {
    const QString path = folder.filePath("quark");
    QFile file(path);
    ASSERT_TRUE(file.open(QIODevice::WriteOnly));
    file.write(R"({"user":{"cookie":"__pus=old"}})");
    // Closing writes out what is still buffered, so that the cache finds the whole file.
    file.close();
    // Reading also moves: the cookie under "user" is returned, and the plain file is gone
    // afterwards.
    QuarkCookieCache cache(core->secrets, path);
    EXPECT_EQ(waitFor(cache.readCookie()), "__pus=old");
    EXPECT_FALSE(file.exists());
}

TEST_F(QuarkClientTest, AListIsCompleteOrAFailure) {
    signIn();
    const std::vector<Json> root = waitFor(drive().listFolder("0"));
    EXPECT_TRUE(isQuarkFolder(root.front()));
    // All 5000 have to arrive; a list cut short would look like a complete one to the caller.
    EXPECT_EQ(waitFor(drive().listFolder(fileNamed("五千集"))).size(), 5000u);
    EXPECT_EQ(waitFor(drive().search("雪国特快", 1)).total, 25);
    EXPECT_EQ(quarkFileName(waitFor(drive().recentPlays()).front()), "雪国特快.S01E03.1080p.WEB-DL.mp4");
    EXPECT_EQ(waitFor(drive().videoLibraryPage(2, "file_type:asc,size:desc")).items.size(), 50u);

    // The drive did answer, with an error in the body, so this is a refusal and not an outage. A
    // folder that does not exist is refused too.
    service.breakNext({.path = drivePath("file/sort"), .status = 500, .body = R"({"status":500,"code":1})"});
    EXPECT_EQ(failureOf(drive().listFolder("0")), refused);
    EXPECT_EQ(failureOf(drive().listFolder("none")), refused);

    const auto stats = waitFor(drive().folderStats().get(fileNamed("雪国特快 全12集")));
    EXPECT_EQ(stats.summary(), "12 集 · 9 小时 · 13.2 GB");
    EXPECT_EQ(stats.lastWatched(), "雪国特快 S01E03");
    // This folder counts no videos of its own and still has a cover.
    const auto above = waitFor(drive().folderStats().get(fileNamed("霓虹侦探")));
    EXPECT_EQ(above.cover.name(), "霓虹侦探 第1季 第1集.mkv");
    EXPECT_EQ(above.videoCount, 0);
}

TEST_F(QuarkClientTest, PlaysInTheQualityThatThereIs) {
    signIn();
    const QString film = fileNamed("最后一班轮渡");
    constexpr auto soon = QuarkPlayWish::Original::soon;
    // The film has 4k and super but no 2k, and the lower of the two neighbours is given.
    const QuarkPlayInfo play = waitFor(drive().getPlayInfo(film, {.quality = "2k", .original = soon}));
    EXPECT_EQ(play.quality, "super");
    EXPECT_EQ(play.streams.front().quality, "original");
    EXPECT_EQ(waitFor(drive().probeQuarkResolutions(film)).join(' '), "4k super high normal low");

    // The stream is asked for with the headers made for its address, as a player would do it. A
    // foreign address gets no cookie.
    const HttpHeaders headers = drive().mediaHeaders(play.url);
    HttpRequest request{.url = play.url, .headers = headers};
    EXPECT_EQ(waitFor(core->http.send(request)).status, 200);
    EXPECT_FALSE(drive().mediaHeaders("http://elsewhere.example/a").contains("Cookie")) << "not in the clear";

    // The earlier answer holds every quality, so a wish for another one is met without asking the
    // drive again.
    const int asked = service.requestCount(drivePath("file/v2/play"));
    waitFor(drive().getPlayInfo(film, {.quality = "low", .mayBeCached = true}));
    EXPECT_EQ(service.requestCount(drivePath("file/v2/play")), asked);

    // The file's own address is no more than an offer, unless there is nothing else.
    service.breakNext({.path = drivePath("file/download"), .status = 502});
    EXPECT_EQ(waitFor(drive().getPlayInfo(film, {.original = soon})).streams.front().quality, "4k");
    // The HTTP status is 200 and the refusal stands in the body. The file's own address is then
    // all there is, and it is enough; for an unknown file there is not even that.
    service.breakNext(
        {.path = drivePath("file/v2/play"), .status = 200, .body = R"({"status":500,"code":1})"});
    EXPECT_EQ(waitFor(drive().getPlayInfo(film)).fileName, "最后一班轮渡 2021 4K.mp4");
    EXPECT_EQ(failureOf(drive().getPlayInfo("none")), refused);
}

TEST_F(QuarkClientTest, SavesWhatOthersShare) {
    signIn();
    const QString link = service.origin() + "/quark/s/1a2b";
    // A wrong pass code is refused. Below, the right one comes from the link, since none is given
    // beside it.
    EXPECT_EQ(failureOf(drive().shareContents(link, "wrong")), refused);
    const QuarkShareContents share = waitFor(drive().shareContents(link + "?pwd=k1v0", {}));
    EXPECT_EQ(share.videos.size(), 20u);
    EXPECT_EQ(share.subtitles.size(), 12u);
    const auto episode = std::find_if(share.items.begin(), share.items.end(), [](const Json& item) {
        return quarkFileName(item) == QString("雪国特快.S01E02.1080p.WEB-DL.mp4");
    });
    // Stops the test here, before the iterator is read in the next lines.
    ASSERT_NE(episode, share.items.end());
    EXPECT_EQ(textAt(*episode, "subtitle"), "雪国特快.S01E02.1080p.WEB-DL.chs.ass");
    EXPECT_EQ(textAt(*episode, "folder_path"), "雪国特快 全12集 1080P 国语");

    // The share's token has run out, and an answer about the task gets lost.
    service.send("POST", "/quark/expire?what=shares");
    service.breakNext({.path = drivePath("task"), .status = 502});
    // The same item twice is saved once. To get there the client has to get over the expired token
    // and the lost answer by itself.
    const QuarkBatchSaveResult one =
        waitFor(drive().saveShareFiles({share.items.front(), share.items.front()}));
    EXPECT_EQ(one.savedCount, 1);
    EXPECT_EQ(one.folderPath, "kivora/" + quarkFileName(share.items.front()));
    // `folderId` is the saved folder itself and not the one above it, hence its 24 entries.
    EXPECT_EQ(waitFor(drive().listFolder(one.folderId)).size(), 24u) << "the folder that was saved";

    // A single file lands in a folder named after the one that it had in the share.
    const auto played = waitFor(drive().saveShareAndPlay(QuarkShareFileRecord::fromEntry(*episode)));
    EXPECT_EQ(played.play.quality, "super");
    EXPECT_EQ(quarkFileName(waitFor(drive().fileInfo(played.saved.folderId))), "雪国特快 全12集 1080P 国语");
    const std::vector<Json> top = waitFor(drive().listFolder("0"));
    // Both saves have to use the same top folder: the second finds the one that the first made.
    EXPECT_EQ(
        std::count_if(top.begin(), top.end(),
                      [](const Json& entry) { return quarkFileName(entry) == QLatin1String("kivora"); }),
        1);
}
