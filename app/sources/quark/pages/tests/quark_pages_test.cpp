#include "app/library/favorites_store.h"
#include "app/library/library.h"
#include "app/library/watch_history_store.h"
#include "app/player/page/tests/fake_core.h"
#include "app/player/page/vantelo_video_player_state.h"
#include "app/sources/quark/pages/quark_login_page.h"
#include "app/sources/quark/pages/quark_pages.h"
#include "app/sources/quark/pages/quark_subtitle_picker.h"
#include "app/sources/quark/pages/quark_video_page.h"
#include "app/sources/quark/pages/video_facts.h"
#include "app/sources/quark/quark.h"
#include "service/test_service.h"
#include "tests/support/test_client.h"
#include "tests/support/wait_for.h"

#include <gtest/gtest.h>

namespace {

struct QuarkPagesTest : testing::Test {
    TestService service;
    TestClient client{service.origin(), {addLibrary, addQuark, addQuarkPages}};
    QuarkDriveClient& drive = client.context.get<QuarkDriveClient>();

    QuarkPagesTest() { waitFor(client.context.get<AppConfigProvider>().fetchFromServer()); }
    void signIn() { waitFor(drive.signInWithCookie("__pus=demo-1; __puus=first")); }
    QString fileNamed(const QString& name) {
        return quarkFileId(waitFor(drive.search(name, 1)).items.front());
    }
    bool isOnTop(const char* page) const {
        return client.navigator.top() && client.navigator.top()->name() == QLatin1String(page);
    }
    template <class Page> std::unique_ptr<Page> create(const QString& properties = {}) {
        const QString type = Page::staticMetaObject.className();
        return std::unique_ptr<Page>(qobject_cast<Page*>(
            client.create(("import Kivora.QuarkPages\n" + type + " {" + properties + "}").toUtf8())
                .release()));
    }
};

Json json(const char* text) { return parseJson(QByteArray(text)).value(); }

} // namespace

TEST_F(QuarkPagesTest, ACodeSignsInOnceAPhoneHasConfirmedIt) {
    const auto page = create<QuarkLoginPage>();
    bool isSignedIn = false;
    QObject::connect(page.get(), &QuarkLoginPage::signedIn, [&] { isSignedIn = true; });
    const auto shows = [&](const char* status) {
        return waitUntil([&] { return page->qr()->status() == status; });
    };
    EXPECT_TRUE(shows("等待扫码"));
    EXPECT_TRUE(page->qr()->code().startsWith(service.origin() + "/quark/4_eMHBJ?"));

    // An answer that gets lost, and a code that has run out.
    const QString asking = "/quark/cas/ajax/getServiceTicketByQrcodeToken";
    service.breakNext({.path = asking, .status = 502});
    client.clock.advance(3s);
    EXPECT_TRUE(waitUntil([&] { return service.requestCount(asking) == 1; }));
    service.breakNext({.path = asking, .status = 200, .body = R"({"status":50004002})"});
    runFor(50);
    client.clock.advance(3s);
    EXPECT_TRUE(shows("二维码已过期，请刷新"));

    page->qr()->refresh();
    EXPECT_TRUE(shows("等待扫码"));
    client.clock.advance(3s);
    EXPECT_TRUE(waitUntil([&] { return service.requestCount(asking) == 3; }));
    runFor(50);
    EXPECT_FALSE(isSignedIn);
    client.clock.advance(3s);
    EXPECT_TRUE(waitUntil([&] { return isSignedIn; }));
    EXPECT_EQ(drive.session().userName(), "湖边的人");
}

TEST_F(QuarkPagesTest, APastedCookieIsCheckedFirst) {
    const auto page = create<QuarkLoginPage>();
    page->loginWithCookie(" ");
    EXPECT_EQ(page->cookieProblem(), "Cookie不能为空");
    for (const auto& [cookie, problem] : {std::pair("a=1", "登录失败: Cookie中缺少关键值，请确保已登录"),
                                          std::pair("__pus=wrong", "登录失败: 登录状态已失效，请重新登录")}) {
        page->loginWithCookie(cookie);
        EXPECT_TRUE(waitUntil([&] { return !page->isCheckingCookie(); }));
        EXPECT_EQ(page->cookieProblem(), problem);
        EXPECT_FALSE(drive.isSignedIn());
    }
    page->loginWithCookie("__pus=demo-1");
    EXPECT_TRUE(waitUntil([&] { return drive.isSignedIn(); }));
}

TEST_F(QuarkPagesTest, AFilmPlaysWithWhatWasChosenTheLastTime) {
    signIn();
    const QString film = fileNamed("听见森林.2018.1080p");
    const QString subtitle = fileNamed("听见森林.2018.zh");
    const QString properties = "fid: '" + film + "'; folderId: '0'";
    {
        const auto page = create<QuarkVideoPage>(properties);
        EXPECT_TRUE(waitUntil([&] { return !page->isLoading(); }));
        EXPECT_EQ(page->problem(), "");
        EXPECT_EQ(page->factLine(), "超清 · 1小时32分00秒 · 2.2 GB");
        EXPECT_EQ(page->film()->qualities().front().toMap()["label"], "原画");
        waitFor(page->watched()->toggleFavorite());
        EXPECT_TRUE(page->watched()->isFavorite());
        const LibraryItem watched = client.context.get<WatchHistoryStore>().load().front();
        EXPECT_EQ(watched.videoUrl(), "quark://personal/" + film);
        EXPECT_EQ(watched.subtitle(), "夸克网盘 · 1280x720 · MP4");

        page->film()->chooseQuality("low");
        EXPECT_TRUE(waitUntil([&] { return !page->film()->isBusy(); }));
        EXPECT_TRUE(page->film()->url().contains("quality=low"));
        service.breakNext({.path = "/quark/1/clouddrive/file/v2/play", .status = 502});
        page->film()->chooseQuality("high");
        EXPECT_TRUE(waitUntil([&] { return !page->film()->isBusy(); }));
        EXPECT_EQ(page->film()->quality(), "low");
        EXPECT_TRUE(client.notices.text().startsWith("切换画质失败: "));

        page->pickDriveSubtitle();
        EXPECT_TRUE(isOnTop("QuarkSubtitlePicker"));
        client.navigator.top()->close(
            QVariantMap{{"url", "http://a/b"}, {"title", "b.srt"}, {"fid", subtitle}});
        EXPECT_TRUE(waitUntil([&] { return page->subtitles()->currentText("name") == "b.srt"; }));
    }
    const auto page = create<QuarkVideoPage>(
        properties + "; found: [{url: 'http://a/c', name: 'c.ass', fid: 'c', type: 'ass'}]");
    EXPECT_TRUE(waitUntil([&] { return !page->isLoading(); }));
    const QVariantList subtitles = page->playerSubtitles();
    ASSERT_EQ(subtitles.size(), 2);
    EXPECT_EQ(subtitles.back().toMap()["title"], "b.srt") << "the player shows the last one";
    EXPECT_EQ(textAt(page->subtitles()->forRooms().back(), "name"), "b.srt") << "in a room, too";
    EXPECT_TRUE(subtitles.back().toMap()["url"].toString().contains("/quark/file/")) << "at a new address";
    EXPECT_FALSE(subtitles.front().toMap()["headers"].toString().contains("__pus")) << "not in the clear";
}

TEST_F(QuarkPagesTest, AFilmWaitsOnlyALittleForWhatItCanDoWithout) {
    signIn();
    const QString film = fileNamed("听见森林.2018.1080p");
    client.preferences.setRecord("quark_subtitle_pick_" + film, {{"fid", "slow"}, {"name", "a.srt"}});
    service.breakNext({.path = "/quark/1/clouddrive/file/download", .times = 3, .delayMs = 500});
    const auto page = create<QuarkVideoPage>("hasLooked: true; fid: '" + film + "'");
    const auto best = [&] { return page->film()->qualities().front().toMap()["label"].toString(); };
    runFor(200);
    EXPECT_TRUE(page->isLoading());
    client.clock.advance(5s);
    EXPECT_FALSE(page->isLoading());
    EXPECT_EQ(page->problem(), "");
    EXPECT_EQ(best(), "超清");
    EXPECT_EQ(page->subtitles()->entries().size(), 0);
    page->film()->refreshQualities();
    runFor(100);
    client.clock.advance(2s);
    EXPECT_TRUE(waitUntil([&] { return !page->film()->isBusy(); }));
    EXPECT_EQ(best(), "原画") << "who looks at the list wants all of it";
}

TEST_F(QuarkPagesTest, AFilmFromTheHistoryFindsItsSubtitles) {
    signIn();
    const Json film = waitFor(drive.search(QStringLiteral("听见森林.2018.1080p"), 1)).items.front();
    const auto page = create<QuarkVideoPage>(
        QStringLiteral("fid: '%1'; folderId: '%2'").arg(quarkFileId(film), textAt(film, "pdir_fid")));
    EXPECT_TRUE(waitUntil([&] { return !page->isLoading(); }));
    EXPECT_TRUE(page->subtitles()->currentText("name").startsWith("听见森林.2018.zh"));
    EXPECT_EQ(page->playerSubtitles().size(), page->subtitles()->entries().size());
}

TEST_F(QuarkPagesTest, AFilmGoesOnAtItsPlaceWithEachNewAddress) {
    signIn();
    const auto page = create<QuarkVideoPage>("fid: '" + fileNamed("雪国特快.S01E03.1080p.WEB-DL.mp4") + "'");
    EXPECT_TRUE(waitUntil([&] { return !page->isLoading(); }));
    QuarkFilm& film = *page->film();

    FakeCore* core = nullptr;
    VanteloVideoPlayerState player;
    player.build(client.context, [&core](PlayerCore, Clock&, const PlayerCoreSettings&) {
        auto created = std::make_unique<FakeCore>();
        created->slow = "quality=super";
        core = created.get();
        return created;
    });
    const auto bind = [&] {
        player.setProperty("autoPlay", film.isPlayingNext());
        player.setProperty("startPosition", film.startPosition());
        player.setProperty("videoUrl", film.url());
    };
    bind();
    QObject::connect(&film, &QuarkFilm::changed, &player, bind);
    QObject::connect(&player, &PlayerParameters::playerCreated, page.get(), &QuarkVideoPage::setPlayer);
    QObject::connect(&player, &PlayerParameters::initialized, &film, &QuarkFilm::noteOpened);
    QObject::connect(&player, &PlayerParameters::failed, &film, &ContinuedFilm::noteFailure);
    player.start();
    const auto opens = [&](const char* quality, int seconds) {
        return waitUntil([&] {
            client.clock.advance(100ms);
            const QString last = core->calls.isEmpty() ? QString() : core->calls.last();
            return last.contains(quality) && last.endsWith(' ' + QString::number(seconds));
        });
    };
    EXPECT_TRUE(opens("quality=super", 9 * 60)) << "where a phone has stopped";

    // It takes too long for the person, who chooses a smaller one.
    film.chooseQuality("low");
    EXPECT_TRUE(opens("quality=low", 9 * 60));
    EXPECT_TRUE(waitUntil([&] { return core->state().playing; }));

    core->reach(700s);
    core->setPlaying(false);
    film.chooseQuality("high");
    EXPECT_TRUE(opens("quality=high", 700));
    EXPECT_FALSE(core->state().playing);

    const auto asked = [&] { return service.requestCount("/quark/1/clouddrive/file/v2/play"); };
    const int before = asked();
    client.clock.advance(5h);
    service.breakNext({.path = "/quark/file", .status = 503});
    emit core->failed("503");
    runFor(50);
    EXPECT_EQ(asked(), before) << "the player waits for its host";

    core->setPlaying(true);
    service.send("POST", "/quark/expire?what=addresses");
    core->reach(800s);
    emit core->failed("403");
    EXPECT_TRUE(opens("auth_key=2", 800));
    EXPECT_TRUE(waitUntil([&] { return core->state().playing; }));
    emit core->failed("broken");
    runFor(50);
    EXPECT_EQ(asked(), before + 1) << "a new address is no cure";

    service.send("POST", "/quark/expire");
    client.clock.advance(5h);
    emit core->failed("403");
    EXPECT_TRUE(waitUntil([&] { return isOnTop("QuarkLoginPage"); }));
}

TEST_F(QuarkPagesTest, AFilmAsksForASignInWhereThatHelps) {
    const auto page = create<QuarkVideoPage>("fid: 'x'");
    bool isClosed = false;
    QObject::connect(page.get(), &QuarkVideoPage::closeRequested, [&] { isClosed = true; });
    EXPECT_TRUE(waitUntil([&] { return !page->isLoading(); }));
    EXPECT_EQ(page->problem(), "您尚未登录，请先登录");
    client.clock.advance(500ms);
    EXPECT_TRUE(isOnTop("QuarkLoginPage"));
    signIn();
    client.navigator.top()->close(true);
    EXPECT_TRUE(
        waitUntil([&] { return page->problem() == "获取视频信息失败: 视频可能正在转码中，请稍后再试"; }));

    page->signInAgain();
    client.navigator.top()->close();
    EXPECT_TRUE(waitUntil([&] { return isClosed; }));
}

TEST_F(QuarkPagesTest, TheSubtitlePickerBeginsBesideTheFilm) {
    signIn();
    const QString series = fileNamed("剧集");
    const QString train = fileNamed("雪国特快 全12集");
    const QString title = "雪国特快.S01E02.1080p.WEB-DL.mp4";
    const auto open = [&] {
        auto picker =
            create<QuarkSubtitlePicker>("videoTitle: '" + title + "'; startFolderId: '" + train + "'");
        EXPECT_TRUE(waitUntil([&] { return !picker->isLoading(); }));
        return picker;
    };
    auto picker = open();
    EXPECT_EQ(picker->path().join('/'), "根目录/当前目录");
    EXPECT_EQ(picker->rows().size(), 12);
    picker->toggleShowAll();
    EXPECT_EQ(picker->rows().size(), 24);

    // Whoever went there step by step finds the way back the next time.
    picker->goToCrumb(0);
    const auto enter = [&](const QString& folder) {
        EXPECT_TRUE(waitUntil([&] { return !picker->isLoading(); }));
        for (int row = 0; row < picker->rows().size(); ++row)
            if (picker->rows()[row].value<SubtitleRow>().fid == folder)
                return picker->choose(row);
        ADD_FAILURE() << "no such folder";
    };
    enter(series);
    enter(train);
    EXPECT_TRUE(waitUntil([&] { return !picker->isLoading(); }));
    picker = open();
    EXPECT_EQ(picker->path().join('/'), "根目录/剧集/雪国特快 全12集 1080P 国语");

    QVariantMap answer;
    QObject::connect(picker.get(), &QuarkSubtitlePicker::closeRequested,
                     [&](const QVariant& picked) { answer = picked.toMap(); });
    picker->choose(0);
    EXPECT_TRUE(waitUntil([&] { return !answer.isEmpty(); }));
    EXPECT_EQ(answer["title"], "雪国特快.S01E02.1080p.WEB-DL.chs.ass");
    EXPECT_TRUE(answer["headers"].toString().contains("VanteloPlayer/1.0"));
}

TEST(SubtitleRowsTest, ThoseNamedLikeTheFilmComeFirst) {
    const Json entries =
        json(R"([{"file_name": "b.srt"}, {"file_name": "Film.mkv"}, {"file_name": "A.ass", "size": 1536},
        {"file_name": "z", "dir": true}, {"file_name": "movie name 2023.chs.SRT"}])");
    const auto names = [&](const char* film, bool showsAll) {
        QStringList names;
        for (const SubtitleRow& row : subtitleRowsOf({entries.begin(), entries.end()}, film, showsAll))
            names.append(row.name + (row.note.isEmpty() ? QString() : " (" + row.note + ')'));
        return names.join(", ");
    };
    EXPECT_EQ(names("Movie.Name.2023.1080p.BluRay.x264.mkv", false),
              "z, movie name 2023.chs.SRT (与视频同名 · SRT), A.ass (ASS · 1.5KB), b.srt (SRT)");
    EXPECT_EQ(names("", true),
              "z, A.ass (ASS · 1.5KB), b.srt (SRT), Film.mkv (MKV), movie name 2023.chs.SRT (SRT)");
}

TEST(VideoFactsTest, AreSaidInWords) {
    EXPECT_EQ(formatQuarkDuration(59), "00分59秒");
    EXPECT_EQ(formatQuarkDuration(3661), "1小时01分01秒");
    EXPECT_EQ(shortFileId("123456789012345"), "123456789012345");
    EXPECT_EQ(shortFileId("1234567890123456"), "12345678…0123456");
}
