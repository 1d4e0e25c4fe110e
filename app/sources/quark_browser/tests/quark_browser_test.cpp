/*
 * Runs the drive, share, search, library and room pages against a local TestService and checks
 * what a person would meet: rows, texts, notices and the page on top. The fixture starts service
 * and client, and nobody is signed in until a test sees to it. Answers arrive asynchronously, so
 * the tests wait for a state with waitUntil. breakNext makes coming requests to a path slow or
 * failing, and client.clock moves the client's own time on, so that its time limits pass without a
 * real wait.
 */
#include "app/core/app_config_provider.h"
#include "app/library/library.h"
#include "app/room/making/room_making.h"
#include "app/room/making/source_room_form.h"
#include "app/room/record/room_api.h"
#include "app/room/record/room_playlist.h"
#include "app/room/record/room_record.h"
#include "app/room/record/room_sources.h"
#include "app/sources/quark/quark.h"
#include "app/sources/quark/quark_drive_client.h"
#include "app/sources/quark_browser/continue_watching.h"
#include "app/sources/quark_browser/drive_search.h"
#include "app/sources/quark_browser/quality_probe.h"
#include "app/sources/quark_browser/quark_browser.h"
#include "app/sources/quark_browser/quark_drive_page.h"
#include "app/sources/quark_browser/quark_entry_page.h"
#include "app/sources/quark_browser/quark_share_page.h"
#include "app/sources/quark_browser/video_library.h"
#include "service/test_service.h"
#include "tests/support/test_client.h"
#include "tests/support/wait_for.h"

#include <QDeadlineTimer>
#include <QQmlExpression>
#include <gtest/gtest.h>

namespace {

// The order of the members matters: the client is built from the service's origin, and `drive`
// refers into the client's context. They are destroyed in reverse, so the client is gone before
// the service.
struct QuarkBrowserTest : testing::Test {
    TestService service;
    TestClient client{service.origin(),
                      {addLibrary, addRoomRecord, addRoomMaking, addQuark, addQuarkBrowser}};
    QuarkDriveClient& drive = client.context.get<QuarkDriveClient>();

    QuarkBrowserTest() {
        // These names lead to a placeholder address. The tests only look at which page was opened
        // and with what arguments, and close it themselves with the answer it would have given.
        for (const char* page : {"QuarkLoginPage", "QuarkVideoPage", "RoomPage", "/quark_login"})
            client.navigator.add(page, QUrl("qrc:/page"));
        // Waited for here, so that no test begins before the server's configuration has been
        // fetched.
        waitFor(client.context.get<AppConfigProvider>().fetchFromServer());
    }
    void signIn() { waitFor(drive.signInWithCookie("__pus=demo-1; __puus=first")); }
    // Takes the first hit of the first result page. The name must match something, since front()
    // of an empty list is undefined, and somebody must be signed in.
    Json find(const QString& name) { return waitFor(drive.search(name, 1)).items.front(); }
    // There is no top page when nothing is open, so that is checked before its name is read.
    bool isOnTop(const QString& page) const {
        return client.navigator.top() && client.navigator.top()->name() == page;
    }
    // The QML type is found by the name of the C++ class. `properties` is pasted into the QML
    // source, so text values need their own quotes. The created object passes to the caller, who
    // destroys it.
    template <class Page> std::unique_ptr<Page> create(const QString& properties = {}) {
        const QString type = Page::staticMetaObject.className();
        return std::unique_ptr<Page>(qobject_cast<Page*>(
            client.create(("import Kivora.QuarkBrowser\n" + type + " {" + properties + "}").toUtf8())
                .release()));
    }
    std::unique_ptr<QuarkDrivePage> open(const QString& name) {
        const Json folder = find(name);
        auto page = create<QuarkDrivePage>("folderId: '" + quarkFileId(folder) + "'; title: '" +
                                           quarkFileName(folder) + "'");
        // Callers read the contents right after this, so the page is handed over only when its
        // folder has stopped loading.
        EXPECT_TRUE(waitUntil([&] { return !page->folder()->isLoading(); }));
        return page;
    }
    /// Somebody who has no room yet.
    std::unique_ptr<QuarkDrivePage> openAsNewcomer(const QString& name) {
        // Two accounts are involved: the drive's cookie gives the files, and the login of the app
        // gives the rooms. The new user is made on the service first, so that the login can
        // succeed.
        signIn();
        service.addUser("li", "li@example.com", "secret1");
        waitFor(client.session.login("li", "secret1"));
        return open(name);
    }
};

// Gives the section titles in the order in which they first appear, each once. The role is looked
// up by its QML name, so the check sees what a view would see.
QStringList sectionsOf(const DriveRows& rows) {
    const int role = rows.roleNames().key("section");
    QStringList sections;
    for (int row = 0; row < rows.rowCount(); ++row)
        if (const QString section = rows.data(rows.index(row), role).toString(); !sections.contains(section))
            sections.append(section);
    return sections;
}

} // namespace

TEST_F(QuarkBrowserTest, AFolderIsShownByWhatItHolds) {
    signIn();
    const auto page = open("雪国特快 全12集");
    DriveFolder& folder = *page->folder();
    EXPECT_TRUE(folder.areEpisodes());
    EXPECT_EQ(folder.head().status, "上次看到 S01E03 · 还剩 36 分钟");
    EXPECT_EQ(sectionsOf(*folder.rows()), QStringList({"剧集", "其他文件"}));
    // The top folders arrive apart from the folder's own listing, so `open` has not waited for
    // them.
    EXPECT_TRUE(waitUntil([&] { return folder.topFolders().size() == 4; }));

    page->setSelecting(true);
    // While choosing, the episodes stand under an empty title, and the other files keep theirs.
    EXPECT_EQ(sectionsOf(*folder.rows()), QStringList({"", "其他文件"})) << "their numbers";
    EXPECT_EQ(page->selectionSummary(folder.videoIds().mid(0, 2)), "已选 2 个 · 共 1 小时 30 分");

    // An answer that comes when one has gone on is no longer wanted.
    service.breakNext({.path = "/quark/1/clouddrive/file/sort", .delayMs = 300});
    // This asks for the root, whose answer is held back for 300 ms. goToTop leaves again before it
    // comes.
    folder.goUp();
    EXPECT_TRUE(folder.isRoot());
    EXPECT_TRUE(folder.isEmpty());
    folder.goToTop(folder.topFolders().front().value<QuarkEntry>());
    EXPECT_TRUE(waitUntil([&] { return !folder.isLoading(); }));
    const int count = folder.rows()->rowCount();
    // 400 ms are longer than the delay, so the late answer of the root has come by now. It must
    // change neither the folder nor its rows.
    runFor(400);
    EXPECT_FALSE(folder.isRoot());
    EXPECT_EQ(folder.rows()->rowCount(), count);

    // Back where one has left.
    int row = -1;
    // Going up reports the row of the folder one has left. The third top folder is opened below,
    // so row 2 is expected.
    QObject::connect(&folder, &DriveFolder::returned, [&row](int place) { row = place; });
    folder.goToTop(folder.topFolders()[2].value<QuarkEntry>());
    folder.goUp();
    EXPECT_TRUE(waitUntil([&] { return row == 2; }));
}

TEST_F(QuarkBrowserTest, AllOfFiveThousandVideosAreChosenAtOnce) {
    signIn();
    const auto page = open("五千集");
    // The list is spread in QML and not read in C++, since the cost in question arises only when
    // the script engine walks the property element by element.
    QQmlExpression copy(client.engine.rootContext(), page.get(), "[...folder.videoIds].length");
    // This timer runs on real time, not on client.clock, because evaluate keeps the thread busy
    // until it is done.
    const QDeadlineTimer soon(3s);
    EXPECT_EQ(copy.evaluate(), 5000);
    EXPECT_FALSE(soon.hasExpired()) << "a list that is made anew for each element takes a minute";
}

TEST_F(QuarkBrowserTest, ItsPagesComplainOfNothing) {
    signIn();
    const QString train = quarkFileId(find("雪国特快 全12集"));
    QStringList complaints;
    // Connected before the first page is made, so that warnings given during creation are caught
    // as well.
    QObject::connect(&client.engine, &QQmlEngine::warnings, [&](const QList<QQmlError>& errors) {
        for (const QQmlError& error : errors)
            complaints.append(error.toString());
    });
    // Wide and narrow sizes both occur, as a page may lay itself out differently in each. Only the
    // entries with %1 go through arg.
    for (const QString& view :
         {QString("QuarkDrivePageView { width: 1200; height: 800 }"),
          QString("QuarkDrivePageView { width: 420; height: 800; folderId: '%1' }").arg(train),
          QString("QuarkDriveSearchPageView { width: 420; height: 800 }"),
          QString("QuarkVideoLibraryPageView { width: 1200; height: 800 }"),
          QString("QuarkSharePageView { width: 420; height: 800; link: '%1/quark/s/a'; passcode: 'k1v0' }")
              .arg(service.origin()),
          QString("QuarkImageViewerView { width: 420; height: 800 }"),
          QString("QuarkAccountSheetView { width: 420 }"),
          QString("QuarkFolderActionsSheetView { width: 420 }"),
          QString(
              "AppendToRoomSheetView { width: 420; rooms: [{ name: 'a', room_code: '1' }]; fids: ['%1'] }")
              .arg(train)}) {
        const auto page = client.create(("import Kivora.QuarkBrowser\n" + view).toUtf8());
        // Parts that are built only once the answers are in can complain too, so each page stays
        // alive for a moment before the next replaces it.
        runFor(400);
    }
    // Joined into one text, so that a failure prints all the complaints and not just their number.
    EXPECT_EQ(complaints.join('\n').toStdString(), "");
}

TEST_F(QuarkBrowserTest, AFolderThatCannotBeReadSaysSoAndAsksForASignInWhereThatHelps) {
    auto page = create<QuarkDrivePage>();
    EXPECT_TRUE(waitUntil([&] { return isOnTop("QuarkLoginPage"); })) << "nobody is signed in";
    signIn();
    // Closing with true is the login page's way of reporting success. The folder page waits for
    // that and then loads by itself.
    client.navigator.top()->close(true);
    EXPECT_TRUE(waitUntil([&] { return !page->folder()->isEmpty(); }));

    const QString listing = "/quark/1/clouddrive/file/sort";
    // One listing fails with 502 while the page has contents: they stay, and the failure is told
    // in a notice only.
    service.breakNext({.path = listing, .status = 502});
    page->refresh();
    EXPECT_TRUE(waitUntil([&] { return !page->folder()->isLoading(); }));
    EXPECT_FALSE(page->folder()->isEmpty()) << "what was there stays";
    EXPECT_EQ(page->folder()->problem(), "");
    EXPECT_EQ(client.notices.text(), "加载文件失败，可能需要重新登录");

    service.breakNext({.path = listing, .status = 502});
    // The same failure on the way into another folder leaves nothing to show, so the page itself
    // has to carry the text in problem().
    page->open(page->folder()->topFolders().front().value<QuarkEntry>());
    EXPECT_TRUE(waitUntil([&] { return !page->folder()->isLoading(); }));
    EXPECT_EQ(page->folder()->problem(), "加载文件失败，可能需要重新登录");
    EXPECT_TRUE(waitUntil([&] { return !client.navigator.top(); })) << "a sign-in would not help";
}

TEST_F(QuarkBrowserTest, TheWayInDoesNotWaitForTheDrive) {
    // Written straight into the cache, so that the page finds a cookie without a sign-in having
    // been run.
    client.context.get<QuarkCookieCache>().writeCookie("__pus=demo-1; __puus=first");
    // From here on the service gives no answer, so the drive page can come up only if the entry
    // page does not wait for one.
    service.freeze(true);
    const auto page = create<QuarkEntryPage>();
    EXPECT_TRUE(waitUntil([&] { return isOnTop("QuarkDrivePage"); }));
    service.freeze(false);
}

TEST_F(QuarkBrowserTest, AFilmOpensWithTheSubtitlesBesideIt) {
    signIn();
    const auto page = open("雪国特快 全12集");
    // Index 4 is the fifth episode, which is why the first subtitle must carry S01E05.
    page->open(page->folder()->contents().videos[4]);
    ASSERT_TRUE(waitUntil([&] { return isOnTop("QuarkVideoPage"); }));
    const QVariantList subtitles = client.navigator.top()->arguments()["subtitles"].toList();
    ASSERT_FALSE(subtitles.isEmpty());
    EXPECT_TRUE(subtitles[0].toMap()["name"].toString().contains("S01E05"));
    EXPECT_EQ(subtitles[0].toMap()["type"], "ass");
    client.navigator.top()->close();

    // The service holds the link back for five real seconds, while the client's patience is
    // measured on client.clock.
    service.breakNext({.path = "/quark/1/clouddrive/file/download", .delayMs = 5000});
    page->open(page->folder()->contents().videos[5]);
    runFor(50);
    // Still waiting for the subtitles after 50 ms, so the film must not have opened yet.
    EXPECT_FALSE(isOnTop("QuarkVideoPage"));
    // Moves only the client's time, so the film opens with an empty subtitle list long before the
    // service answers.
    client.clock.advance(5s);
    ASSERT_TRUE(waitUntil([&] { return isOnTop("QuarkVideoPage"); })) << "it waits no longer";
    EXPECT_TRUE(client.navigator.top()->arguments()["subtitles"].toList().isEmpty());
}

TEST_F(QuarkBrowserTest, ARoomGetsTheChosenVideosAndKnowsWhereTheyComeFrom) {
    const auto page = openAsNewcomer("雪国特快 全12集");
    bool hasEnded = false;
    QObject::connect(page.get(), &QuarkDrivePage::selectionEnded, [&] { hasEnded = true; });
    // With nobody's room to choose from, the dialog comes up with a form that the test drives
    // directly in place of its view.
    page->createRoomOfChosen(page->folder()->videoIds().mid(0, 3));
    ASSERT_TRUE(isOnTop("DetailCreateRoomDialog"));
    auto& form = *client.navigator.top()->arguments()["form"].value<SourceRoomForm*>();
    EXPECT_EQ(form.name(), "li的房间");
    EXPECT_EQ(form.subtitle(), "将使用 3 个视频");
    Json room;
    // Connected before create() is called, so that the signal cannot be missed.
    QObject::connect(&form, &SourceRoomForm::created,
                     [&](const QVariantMap& created) { room = variantToJson(created); });
    // One of them has no address: the room does without it, and the person is told.
    service.breakNext({.path = "/quark/1/clouddrive/file/v2/play", .status = 502});
    form.create();
    ASSERT_TRUE(waitUntil([&] { return room.is_object(); }));
    // Three were chosen and one play request fails, so two addresses remain and the notice speaks
    // of one video.
    EXPECT_EQ(listAt(room, "video_urls").size(), 2U);
    EXPECT_TRUE(client.notices.text().startsWith("1 个视频没有播放链接"))
        << client.notices.text().toStdString();
    // Stands for the dialog answering with the new room, on which the page goes on to open it.
    client.navigator.top()->close(jsonToVariant(room));
    ASSERT_TRUE(waitUntil([&] { return isOnTop("RoomPage"); }));
    client.navigator.top()->close();
    EXPECT_TRUE(waitUntil([&] { return hasEnded; }));

    // More of them go behind those that are there.
    page->appendChosen(page->folder()->videoIds().mid(5, 2));
    ASSERT_TRUE(waitUntil([&] { return isOnTop("AppendToRoomSheet"); }));
    const QVariantList rooms = client.navigator.top()->arguments()["rooms"].toList();
    ASSERT_EQ(rooms.size(), 1);
    // Meanwhile the room goes on to its second episode.
    Json goneOn = variantToJson(rooms[0]);
    goneOn["current_episode"] = 1;
    // Stores the changed copy on the service. rooms[0] itself is left as the sheet got it, still
    // without this step.
    waitFor(client.context.get<RoomApi>().importPlaylist(textAt(goneOn, "room_code"), goneOn));
    // The sheet answers with the older state of the room. The episode checked below stays at 1
    // only if appending does not write that older state back.
    client.navigator.top()->close(QVariantMap{{"room", rooms[0]}, {"quality", "high"}});
    ASSERT_TRUE(waitUntil([&] { return client.notices.text() == "已追加 2 个视频"; }))
        << client.notices.text().toStdString();
    const Json lists = waitFor(client.context.get<RoomApi>().listRoomsFull()).myRooms;
    const Json& filled = lists[0];
    EXPECT_EQ(listAt(filled, "video_urls").size(), 4U);
    EXPECT_EQ(filled["current_episode"], 1);
    // Searched as one text: the two videos from the making of the room carry "super", and the two
    // added with the sheet's answer carry "high".
    const QString sources = jsonText(valueAt(filled, "base_url"));
    EXPECT_EQ(sources.count("?resolution=super"), 2) << sources.toStdString();
    EXPECT_EQ(sources.count("?resolution=high"), 2);
    // Each with the sub-titles beside it.
    const Json films = playlistOfRoom(filled);
    // Goes through all four films, so both the subtitles from the making and those added later are
    // checked against their own video.
    for (const Json& film : films) {
        const Json own = subtitlesOfFilm(valueAt(filled, "subtitles"), film);
        ASSERT_EQ(own.size(), 1U) << jsonText(film).toStdString();
        // The second part between dots is the episode: "雪国特快.S01E04.1080p.WEB-DL.mp4" gives
        // "S01E04".
        EXPECT_EQ(textAt(own[0], "name").section('.', 1, 1), textAt(film, "name").section('.', 1, 1));
    }
}

TEST_F(QuarkBrowserTest, TheProposedQualityIsOneThatAllVideosHave) {
    signIn();
    const QString train = quarkFileId(find("雪国特快.S01E04.1080p.WEB-DL.mp4"));
    const QString weaker = quarkFileId(find("雪国特快.S01E05.1080p.WEB-DL.mp4"));
    const auto probe = [&](const QString& fids) {
        auto made = create<QuarkQualityProbe>("quality: 'super'; fids: [" + fids + "]");
        EXPECT_TRUE(waitUntil([&] { return !made->isProbing(); }));
        return made;
    };
    // An empty id and a repeated one are mixed in. Neither counts, as "1/2" below shows: two
    // videos, one of which has that quality.
    const auto both = probe("'" + train + "', '', '" + weaker + "', '" + train + "'");
    // "super" was asked for, but only one of the two has it, so the proposal goes down to what
    // both have.
    EXPECT_EQ(both->quality(), "high");
    EXPECT_EQ(both->summary(), "每一集都有该档位");
    EXPECT_EQ(both->options()[1].toMap()["count"], "1/2");
    // A person may still insist on the better one; the summary then says how many videos will get
    // another.
    both->setQuality("super");
    EXPECT_EQ(both->summary(), "有 1 集没有该档位，将自动使用最接近的可用画质");
    // The drive knows no file 'x'. One video without an answer is enough to make the proposal
    // "auto".
    const auto unknown = probe("'" + train + "', 'x'");
    EXPECT_EQ(unknown->quality(), "auto");
    EXPECT_EQ(unknown->options().size(), 7);
    EXPECT_TRUE(unknown->summary().endsWith("1 集未能确认画质，导入时会重新获取"));

    // A drive that is slow, and then silent, keeps nobody from making the room.
    const QString path = "/quark/1/clouddrive/file/v2/play";
    const int before = service.requestCount(path);
    // Two rules in a row for the same path: the first four requests are answered after 300 ms,
    // those behind them not for a minute.
    service.breakNext({.path = path, .times = 4, .delayMs = 300});
    service.breakNext({.path = path, .times = 9, .delayMs = 60'000});
    const auto slow = create<QuarkQualityProbe>("quality: 'super'; fids: ['" + train +
                                                "', '2', '3', '4', '5', '6', '7', '8', '9']");
    // The clock is moved only when four requests are under way, so that the six seconds count for
    // them.
    ASSERT_TRUE(waitUntil([&] { return service.requestCount(path) == before + 4; }));
    client.clock.advance(6s);
    // Requests go out four at a time, so the next four start when the slow ones are answered.
    // These are the silent ones.
    ASSERT_TRUE(waitUntil([&] { return service.requestCount(path) == before + 8; }));
    // Ten seconds in all on the client's clock end the probing, although the silent requests have
    // most of their minute left.
    client.clock.advance(4s);
    EXPECT_TRUE(waitUntil([&] { return !slow->isProbing(); }));
    slow->setQuality("super");
    // Of nine ids only the first belongs to a film with known qualities, which leaves eight
    // unconfirmed.
    EXPECT_EQ(slow->summary(), "8 集未能确认画质，导入时会重新获取");
    // Neither the end of the probing nor the new choice of quality sends anything more.
    EXPECT_EQ(service.requestCount(path), before + 8);
}

TEST_F(QuarkBrowserTest, SearchShowsFilesByTheirFolders) {
    signIn();
    const QString series = quarkFileId(find("剧集"));
    const auto page = create<QuarkDriveSearchPage>("scopeId: '" + series + "'");
    // The second search begins before the first is answered. Only the later one may fill the page,
    // so the query must be "集".
    page->search("第");
    page->search("集");
    EXPECT_TRUE(waitUntil([&] { return page->hasResults() && !page->isSearching(); }));
    EXPECT_EQ(page->query(), "集");
    // More files match than the page lists, and the text has to say where it stops.
    EXPECT_TRUE(page->countText().endsWith("，显示前 200 项")) << page->countText().toStdString();
    page->search("S01E0");
    EXPECT_TRUE(waitUntil([&] { return !page->isSearching() && page->groups().size() == 1; }));
    QuarkSearchGroup& group = *page->groups().front();
    EXPECT_TRUE(group.isExpanded);
    // The path of a group is filled in after the group itself has appeared, so it needs a wait of
    // its own.
    EXPECT_TRUE(waitUntil([&] { return group.pathText().startsWith("剧集 › 雪国特快"); }));
    // The page was made with the series folder as its scope, and the only group lies inside it, so
    // narrowing the search keeps it.
    page->setProperty("isInScope", true);
    EXPECT_EQ(page->groups().size(), 1);
    // The folder that fits best stays first, whatever its name would be sorted by.
    for (const char* name : {"清单 A", "清单 第2集"})
        waitFor(drive.session().postJson("file", {{"pdir_fid", "0"}, {"file_name", name}}));
    page->setProperty("isInScope", false);
    page->search("清单");
    EXPECT_TRUE(waitUntil([&] { return !page->isSearching() && page->folders().size() == 2; }));
    EXPECT_EQ(page->folders().front().value<QuarkEntry>().name(), "清单 A");
    service.breakNext({.path = "/quark/1/clouddrive/file/search", .status = 502});
    page->search("x");
    EXPECT_TRUE(waitUntil([&] { return !page->problem().isEmpty(); }));
}

TEST_F(QuarkBrowserTest, ASearchAsksOnlyForTheFoldersInSight) {
    signIn();
    // Sixty folders that all match, far more than fit into the window below.
    for (int number = 1; number <= 60; ++number)
        waitFor(drive.session().postJson(
            "file", {{"pdir_fid", "0"}, {"file_name", QStringLiteral("纪录片 %1").arg(number)}}));
    // A real window is needed here: what is asked for depends on which rows are laid out and in
    // sight.
    const auto window = client.create("import QtQuick.Window\nimport Kivora.QuarkBrowser\n"
                                      "Window { width: 1000; height: 800; visible: true\n"
                                      "QuarkDriveSearchPageView { anchors.fill: parent } }");
    auto* page = window->findChild<QuarkDriveSearchPage*>();
    ASSERT_TRUE(page);
    page->search("纪录片");
    EXPECT_TRUE(waitUntil([&] { return page->folders().size() == 60; }));
    // Gives the rows in sight time to send their requests before these are counted.
    runFor(300);
    const int asked = service.requestCount("/quark/1/clouddrive/file/sort");
    // More than 3 shows that the folders in sight were asked for at all, fewer than 25 that the
    // rest of the 60 were not.
    EXPECT_GT(asked, 3);
    EXPECT_LT(asked, 25);
}

TEST_F(QuarkBrowserTest, AnotherAccountBeginsAtItsRoot) {
    signIn();
    const auto page = open("雪国特快 全12集");
    DriveFolder& folder = *page->folder();
    EXPECT_TRUE(waitUntil([&] { return folder.topFolders().size() == 4; }));
    // Counted once both the folder and the top folders have been listed, so that the difference
    // below belongs to the next sign-in alone.
    const int listed = service.requestCount("/quark/1/clouddrive/file/sort");
    signIn();
    EXPECT_TRUE(waitUntil([&] { return !folder.isLoading() && folder.topFolders().size() == 4; }));
    EXPECT_FALSE(folder.isRoot()) << "it is the same person";
    // Signing in again as the same person costs exactly two listings and leaves the folder where
    // it was.
    EXPECT_EQ(service.requestCount("/quark/1/clouddrive/file/sort"), listed + 2);

    // Now the drive says that the open folder does not exist, as it would to an account that does
    // not hold it. The page then has to go back to the root and list that.
    service.breakNext({.path = "/quark/1/clouddrive/file/info",
                       .status = 404,
                       .body = R"({"status": 404, "code": 41007, "message": "文件不存在"})"});
    signIn();
    EXPECT_TRUE(waitUntil([&] { return !folder.isLoading() && folder.isRoot(); }));
    EXPECT_FALSE(folder.isEmpty());
}

TEST_F(QuarkBrowserTest, ARoomGoesOnAfterASignInThatHadEnded) {
    const auto page = openAsNewcomer("雪国特快 全12集");
    bool hasEnded = false;
    QObject::connect(page.get(), &QuarkDrivePage::selectionEnded, [&] { hasEnded = true; });
    // Ends the session on the service while the client still holds its cookie, so it finds out
    // only when the room is being made.
    service.send("POST", "/quark/expire");
    page->createRoomOfChosen(page->folder()->videoIds().mid(0, 2));
    auto& form = *client.navigator.top()->arguments()["form"].value<SourceRoomForm*>();
    Json room;
    QObject::connect(&form, &SourceRoomForm::created,
                     [&](const QVariantMap& created) { room = variantToJson(created); });
    // Called once only. After the sign-in the making has to go on by itself, without a second
    // press.
    form.create();
    ASSERT_TRUE(waitUntil([&] { return isOnTop("QuarkLoginPage"); }));
    EXPECT_EQ(client.notices.text(), "登录状态已失效，请重新登录");
    // A new session has to be in place before the login page reports success, since closing it
    // lets the waiting request try again.
    waitFor(drive.signInWithCookie("__pus=demo-2"));
    client.navigator.top()->close(true);
    ASSERT_TRUE(waitUntil([&] { return room.is_object(); }));
    EXPECT_EQ(listAt(room, "video_urls").size(), 2U);
    EXPECT_FALSE(hasEnded) << "the choice stays until the room is there";
}

TEST_F(QuarkBrowserTest, TheLibraryStopsLookingForWhatIsHardToFind) {
    signIn();
    const auto page = create<QuarkVideoLibraryPage>();
    EXPECT_TRUE(waitUntil([&] { return !page->isLoading(); }));
    // One page of the listing holds 50 videos.
    EXPECT_EQ(page->rows()->rowCount(), 50);
    page->setSort(QuarkVideoLibraryPage::Name);
    page->setFilter(QuarkVideoLibraryPage::Watching);
    EXPECT_TRUE(waitUntil([&] { return !page->isLoading(); }));
    // Hardly anything fits this filter, so each page adds next to nothing. The eight calls are
    // more than it takes to reach the pause.
    for (int page_ = 0; page_ < 8; ++page_) {
        page->loadMore();
        EXPECT_TRUE(waitUntil([&] { return !page->isLoadingMore(); }));
    }
    EXPECT_TRUE(page->hasPaused());
    // 250 looked through are five pages of 50: the calls made after the pause did not go on.
    EXPECT_TRUE(page->footer().startsWith("已翻过 250 / 50")) << page->footer().toStdString();
    service.breakNext({.path = "/quark/1/clouddrive/file/category", .status = 502});
    // Goes on past the pause on request. The failing answer has to end the loading and show as a
    // notice.
    page->lookFurther();
    EXPECT_TRUE(waitUntil([&] { return !page->isLoadingMore(); }));
    EXPECT_TRUE(client.notices.text().startsWith("加载更多失败："));
}

TEST_F(QuarkBrowserTest, TheLibraryGoesOnLookingWhileItsViewIsEmpty) {
    signIn();
    // The view is what matters here: the test never calls loadMore, so further pages are loaded
    // only if the view asks for them.
    const auto window = client.create("import QtQuick\nimport QtQuick.Window\nimport Kivora.QuarkBrowser\n"
                                      "Window { width: 1000; height: 800; visible: true\n"
                                      "property var page: view.screen\n"
                                      "QuarkVideoLibraryPageView { id: view; anchors.fill: parent } }");
    auto& page = *window->property("page").value<QuarkVideoLibraryPage*>();
    EXPECT_TRUE(waitUntil([&] { return !page.isLoading() && !page.isLoadingMore(); }));
    // Lets the view settle first, so that what follows comes from the new filter and not from the
    // first filling.
    runFor(100);
    page.setFilter(QuarkVideoLibraryPage::Uhd);
    // Reaching the pause proves that the view kept asking while it had nothing to show, and also
    // that it stopped.
    EXPECT_TRUE(waitUntil([&] { return page.hasPaused(); })) << page.footer().toStdString();
}

TEST_F(QuarkBrowserTest, WhatWasWatchedToItsEndIsFollowedByTheNextEpisode) {
    signIn();
    const auto watching = create<QuarkContinueWatching>();
    EXPECT_TRUE(waitUntil([&] { return !watching->items().isEmpty(); }));
    ASSERT_EQ(watching->items().size(), 2) << "one for each folder";
    const auto item = watching->items().front().value<QuarkContinueItem>();
    EXPECT_EQ(item.title, "雪国特快 S01E03");
    // The first item was left in the middle, so the same episode is offered again.
    EXPECT_FALSE(item.isNextEpisode);
    const auto next = watching->items().back().value<QuarkContinueItem>();
    EXPECT_EQ(next.title, "霓虹侦探 第1季 第02话");
    // Here the last episode was seen to its end, so the item names the one after it and says so.
    EXPECT_TRUE(next.isNextEpisode);

    // The drive also remembers what was played in a folder that is gone.
    service.breakNext({.path = "/quark/1/clouddrive/file/sort", .status = 404});
    // One of the folders now answers 404. Its item is dropped, and the other one still appears.
    watching->reload();
    EXPECT_TRUE(waitUntil([&] { return watching->items().size() == 1; }));
}

TEST_F(QuarkBrowserTest, AShareIsATreeWhoseFilmsPlayFromACopy) {
    const auto page =
        create<QuarkSharePage>("link: '" + service.origin() + "/quark/s/abc'; passcode: 'k1v0'");
    ASSERT_TRUE(waitUntil([&] { return isOnTop("ConfirmDialog"); }));
    // Signed in behind the dialog's back, so that a valid session is there when the login page is
    // closed with true.
    signIn();
    client.navigator.top()->close(true);
    ASSERT_TRUE(waitUntil([&] { return isOnTop("/quark_login"); }));
    client.navigator.top()->close(true);
    ASSERT_TRUE(waitUntil([&] { return page->itemCount() > 0; }));

    ShareTree& tree = *page->tree();
    ASSERT_EQ(tree.rowCount(), 2);
    // The order of the two top folders is not relied on; the series is found by its name.
    const size_t series = tree.rows()[0].name.startsWith("雪国特快") ? 0 : 1;
    tree.toggle(tree.rows()[series].path);
    // The count covers only what lies directly in the folder, and any folders inside are still
    // closed, so opening it adds exactly that many rows.
    EXPECT_EQ(tree.rowCount(), 2 + int(tree.rows()[series].count));
    int film = -1;
    // Folders have -1 as their item, so the check on it must come before isVideo. The last film in
    // the rows is taken.
    for (const ShareTree::Row& row : tree.rows())
        if (row.item >= 0 && page->isVideo(row.item))
            film = row.item;
    ASSERT_GE(film, 0);
    page->play(film);
    // The clock moves on with each look, because the way from share to copy to film may hold
    // several waits, one after the other.
    EXPECT_TRUE(waitUntil([&] {
        client.clock.advance(1s);
        return isOnTop("QuarkVideoPage");
    }));
    // Each fid has to lead to a file in the person's own drive, as the download address is asked
    // for there and not from the share.
    for (const QVariant& subtitle : client.navigator.top()->arguments()["subtitles"].toList())
        EXPECT_FALSE(waitFor(drive.directDownloadUrl(subtitle.toMap()["fid"].toString())).isEmpty())
            << "the next time it is found again";
    client.navigator.top()->close();

    page->saveAll();
    EXPECT_TRUE(waitUntil([&] {
        client.clock.advance(1s);
        return !page->isSaving();
    }));
    // Two items, as many as the tree has at its top: folders are saved whole and not counted file
    // by file.
    EXPECT_EQ(page->savedText(), "已转存 2 项");
    EXPECT_EQ(page->savedPlace(), "位置：夸克网盘 / kivora");
}
