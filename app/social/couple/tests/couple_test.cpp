/*
 * Plays the couple's space through against a test service, with one client for each person.
 * PartnersClient logs in, creates the pages as QML types, answers what the navigator has on top
 * and checks the notices; CoupleTest registers li and wei and can bind them. breakNext() prepares
 * a faulty or invented reply for a path. Since pages work asynchronously, tests await a task or
 * poll for a state, and a task that opens a question must be started, answered and then awaited,
 * in this order.
 */
#include "app/core/unsent_text.h"
#include "app/social/couple/add_moment_sheet.h"
#include "app/social/couple/check_in_ranking_page.h"
#include "app/social/couple/couple.h"
#include "app/social/couple/couple_moments_page.h"
#include "app/social/couple/couple_ranking_panel.h"
#include "app/social/couple/couple_request_dialog.h"
#include "app/social/couple/couple_requests.h"
#include "app/social/couple/edit_nickname_dialog.h"
#include "app/social/couple/shared_tickets_page.h"
#include "app/social/social.h"
#include "service/test_service.h"
#include "tests/support/find_in.h"
#include "tests/support/test_client.h"
#include "tests/support/wait_for.h"

#include <gtest/gtest.h>

namespace {

struct PartnersClient : TestClient {
    PartnersClient(const TestService& service, const char* name, const char* password = "secret1")
        : TestClient(service.origin(), {addSocial, addCouple}) {
        // Awaited here, so the pages that a test opens find a session.
        waitFor(session.login(name, password));
    }

    template <class Page> std::unique_ptr<Page> open(const QByteArray& properties = {}) {
        // The QML type is looked up by the name of the C++ class, so Page has to be registered
        // under that name in this module. Anything else that comes out ends as null in the cast.
        const QByteArray type = Page::staticMetaObject.className();
        return std::unique_ptr<Page>(
            qobject_cast<Page*>(create("import Kivora.Couple\n" + type + " {" + properties + "}").release()));
    }
    std::unique_ptr<CoupleSpacePage> openSpace() {
        auto page = open<CoupleSpacePage>();
        // Ends at Failed too, so a test can check the stage right away.
        waitUntil([&] { return page->stage() != CoupleSpacePage::Loading; });
        return page;
    }
    /// What others have asked this person.
    std::unique_ptr<QObject> openRequests(bool isRestoring) {
        // The list requires a page, so both are made under one object. Its space is another page
        // than the one from openSpace(), with its own state and its own clean-up.
        return create(
            QByteArray("import QtQml\nimport Kivora.Couple\nQtObject {\n"
                       "property CoupleSpacePage space: CoupleSpacePage {}\n"
                       "property CoupleRequests requests: CoupleRequests { page: space; isRestoring: ") +
            (isRestoring ? "true" : "false") + " } }");
    }
    void answer(const QVariant& answer) {
        // The page may open its dialog a while after the call that led to it.
        ASSERT_TRUE(waitUntil([this] { return navigator.top(); }));
        navigator.top()->close(answer);
    }
    bool says(const char* text) {
        const bool isSaid = waitUntil([&] { return notices.text() == text; }, 5000);
        EXPECT_EQ(notices.text(), text);
        // Also dismisses those that wait behind it, so the next check begins with no notice shown.
        while (notices.isShown())
            notices.dismiss();
        return isSaid;
    }
};

CoupleRequests& requestsOf(const std::unique_ptr<QObject>& opened) {
    auto& requests = *opened->property("requests").value<CoupleRequests*>();
    // An empty list looks the same before and after loading, so the wait ends at the first entry
    // or an error; a list that stays empty takes the full timeout.
    waitUntil([&] { return !requests.list().isEmpty() || !requests.errorText().isEmpty(); }, 5000);
    return requests;
}

struct CoupleTest : testing::Test {
    TestService service;

    void SetUp() override {
        service.addUser("li", "li@example.com", "secret1");
        service.addUser("wei", "wei@example.com", "secret1");
    }
    /// `asking` asks and `asked` accepts.
    void bind(PartnersClient& asking, PartnersClient& asked) {
        // The blanks must be trimmed, or the service would not find wei. The dialog lives until
        // the end of this statement, which includes the wait.
        waitFor(asking.open<CoupleRequestDialog>()->sendRequest(" wei@example.com ", " hi "));
        const auto opened = asked.openRequests(false);
        // A reference into opened, which has to stay alive as long as it is used.
        CoupleRequests& requests = requestsOf(opened);
        ASSERT_EQ(requests.list().size(), 1);
        waitFor(requests.handle(requests.list()[0].value<CoupleRequest>().id, true));
        // Just the asked side's notice is checked; the one that tells li of the sent request stays
        // for the test to read.
        asked.says("已接受绑定申请");
    }
};

} // namespace

TEST_F(CoupleTest, TwoPeopleGoTheWholeWay) {
    PartnersClient li(service, "li");
    PartnersClient wei(service, "wei");
    EXPECT_EQ(li.openSpace()->stage(), CoupleSpacePage::Single);
    bind(li, wei);
    waitFor(li.open<EditNicknameDialog>()->save(" 小伟 "));
    const auto space = li.openSpace();
    ASSERT_EQ(space->stage(), CoupleSpacePage::Bound);
    EXPECT_EQ(space->couple().partnerName, "小伟");
    space->openSettings();
    li.answer("anniversary");
    // The settings sheet may still be on top for a moment, and the next answer() would go to it
    // instead of the picker.
    ASSERT_TRUE(
        waitUntil([&] { return li.navigator.top() && li.navigator.top()->name() == "DatePickerDialog"; }));
    const QDate today = li.context.get<Clock>().now().date();
    li.answer(today.toString(Qt::ISODate));
    // A day chosen as today leaves 0 days, which countdown() words as "今天".
    EXPECT_TRUE(waitUntil([&] { return space->couple().countdown() == "今天"; }));
    // The name that li gave is what wei sees as the own name.
    EXPECT_EQ(wei.openSpace()->couple().ownName, "小伟");

    const QString photo = li.folder.filePath("photo.png");
    QImage red(400, 300, QImage::Format_RGB32);
    red.fill(Qt::red);
    ASSERT_TRUE(red.save(photo));
    const auto adding = li.open<AddMomentSheet>("file: \"" + photo.toUtf8() + '"');
    service.breakNext({.path = "/api/social/couple/moments", .method = "POST", .loseReply = true});
    waitFor(adding->saveMoment(" 看海 "));
    li.says("保存失败: 网络连接失败，请检查网络后重试");
    // The second try asks a question first. Awaiting it at once would block, so the task is held,
    // the question answered, and then the end awaited.
    const Task<> again = adding->saveMoment(" 看海 ");
    li.answer(true);
    waitFor(again);
    li.says("记录已保存");
    // Both report the same video in the same room, and the films below are expected to hold one
    // ticket for it, not two.
    for (PartnersClient* client : {&li, &wei})
        service.send("POST", "/api/watch/complete",
                     {{"room_code", "520520"},
                      {"episode", 0},
                      {"video_name", QStringLiteral("湖")},
                      {"watch_seconds", 60},
                      {"companion_count", 2},
                      {"completed", true}},
                     client->context.get<ApiClient>().accessToken());
    const auto moments = wei.open<CoupleMomentsPage>();
    moments->moments()->loadMore();
    ASSERT_TRUE(waitUntil([&] { return moments->moments()->count() == 3; }));
    const auto films = wei.open<SharedTicketsPage>("listsMovies: true");
    films->tickets()->loadMore();
    EXPECT_TRUE(waitUntil([&] { return films->tickets()->count() == 1; }));

    const Task<> leaving = space->breakUp();
    li.answer(true);
    waitFor(leaving);
    li.says("已解除情侣关系");
    // breakUp() ends when reload() has started the load, not when the answer is there, so the
    // stage is polled.
    EXPECT_TRUE(waitUntil([&] { return space->stage() == CoupleSpacePage::Separated; }));
    EXPECT_TRUE(space->separation().isCooling);
    // Seen from wei, separated_by_me is false.
    EXPECT_EQ(wei.openSpace()->separation().initiator, "Ta 提出了分手");
    // Restoring needs no address, so an empty one goes through.
    waitFor(wei.open<CoupleRequestDialog>("isRestoring: true")->sendRequest({}, "回来吧"));
    const auto opened = li.openRequests(true);
    CoupleRequests& requests = requestsOf(opened);
    ASSERT_EQ(requests.list().size(), 1);

    // The time for it runs out while the page is open.
    const auto isOffered = [](const CoupleSpacePage& page) { return page.separation().isCooling; };
    // The empty cooling_period_info turns isCooling off, while is_separated keeps the stage at
    // Separated.
    const ServiceFault over{.path = "/api/social/couple/info",
                            .status = 200,
                            .body = R"({"is_separated": true, "cooling_period_info": {}})"};
    service.breakNext(over);
    space->openRequestDialog(true);
    // Nothing was sent, yet closing the dialog makes askPartner() reload, and that read gets the
    // invented reply.
    li.answer({});
    EXPECT_TRUE(waitUntil([&] { return !isOffered(*space); }));
    const auto* beside = opened->property("space").value<CoupleSpacePage*>();
    // The page beside the list has had the service's real answer, so it still offers what space no
    // longer does.
    ASSERT_TRUE(waitUntil([&] { return isOffered(*beside); }));
    // With its slash at the end this path fits the answer to a request, ".../requests/1/handle"
    // for id 1, but not the reading of the list. The fault after it is for the reload that follows
    // the refusal.
    service.breakNext({.path = "/api/social/couple/restore/requests/",
                       .status = 400,
                       .body = R"({"detail": "冷静期已结束"})"});
    service.breakNext(over);
    waitFor(requests.handle(requests.list()[0].value<CoupleRequest>().id, true));
    li.says("冷静期已结束");
    EXPECT_TRUE(waitUntil([&] { return !isOffered(*beside); }));

    // The refusal was invented, so the service still holds the request and now accepts it. take()
    // empties and refills the list without a pause, so a reload on its way does not leave it empty
    // in between.
    waitFor(requests.handle(requests.list()[0].value<CoupleRequest>().id, true));
    EXPECT_EQ(wei.openSpace()->stage(), CoupleSpacePage::Bound);
}

TEST_F(CoupleTest, ACaptionThatWasInterruptedStaysWithItsPicture) {
    PartnersClient li(service, "li");
    const auto host = li.create("NavigationHost { width: 900; height: 700; root: Item {} }");
    const auto open = [&](const char* file) {
        li.navigator.closeAll();
        li.clock.advance(1s);
        // Without this wait the search below could find the text of the sheet that is closing.
        EXPECT_TRUE(waitUntil([&] { return !findIn<UnsentText>(host.get()); }));
        li.navigator.show("AddMomentSheet", {{"file", file}});
        EXPECT_TRUE(waitUntil([&] { return findIn<UnsentText>(host.get()); }));
        // What is found comes a moment after the sheet.
        QCoreApplication::processEvents();
        return findIn<UnsentText>(host.get());
    };
    // The caption is never saved: the next open() closes the sheet, and that is the interruption.
    open("/lake.png")->setTexts({"看海"});
    EXPECT_EQ(open("/hill.png")->texts(), QStringList(""));
    // The second picture began without a caption and has not replaced the first one's.
    EXPECT_EQ(open("/lake.png")->texts(), QStringList("看海"));
}

TEST_F(CoupleTest, WhatFailsIsSaidAndCanBeTriedAgain) {
    PartnersClient li(service, "li");
    // Hits the first load, while the stage is still Loading, so the failure fills the page. The
    // reply has no detail, hence the general text of read().
    service.breakNext({.path = "/api/social/couple/info", .status = 500});
    const auto space = li.openSpace();
    EXPECT_EQ(space->stage(), CoupleSpacePage::Failed);
    EXPECT_EQ(space->errorText(), "加载失败");
    space->reload();
    EXPECT_TRUE(waitUntil([&] { return space->stage() == CoupleSpacePage::Single; }));

    const auto dialog = li.open<CoupleRequestDialog>();
    // Blanks alone end before tell(), so no request goes out.
    waitFor(dialog->sendRequest("  ", {}));
    li.says("请输入对方邮箱");
    waitFor(dialog->sendRequest("nobody@example.com", {}));
    li.says("该邮箱未注册");
    // A lost connection, not a refusal, so the text comes from send() and not from the service.
    service.breakNext({.path = "/api/social/couple/request", .drop = true});
    waitFor(dialog->sendRequest("wei@example.com", {}));
    li.says("网络错误，请重试");
    const int asked = service.requestCount("/api/social/couple/request");
    // Runs up to its first wait and is busy from then on, so the second call gets no answer from
    // tell() and returns without a request. The count taken before must therefore rise by 1, not
    // 2.
    const Task<> first = dialog->sendRequest("wei@example.com", {});
    waitFor(dialog->sendRequest("wei@example.com", {}));
    waitFor(first);
    EXPECT_EQ(service.requestCount("/api/social/couple/request"), asked + 1) << "one press, one request";

    const auto moments = li.open<CoupleMomentsPage>();
    moments->moments()->loadMore();
    EXPECT_TRUE(waitUntil([&] { return moments->moments()->errorText() == "请先绑定情侣关系"; }));
}

TEST_F(CoupleTest, AChangeThatIsRefusedShowsHowThingsAre) {
    PartnersClient li(service, "li");
    PartnersClient wei(service, "wei");
    bind(li, wei);
    // Left over from bind(); read here so that it is gone before the refusal is checked.
    li.says("绑定申请已发送！");
    const auto space = li.openSpace();
    ASSERT_EQ(space->stage(), CoupleSpacePage::Bound);
    const auto breakUp = [](PartnersClient& client, CoupleSpacePage& page) {
        const Task<> leaving = page.breakUp();
        client.answer(true);
        waitFor(leaving);
    };
    breakUp(wei, *wei.openSpace());
    // The page of li still shows Bound, as nothing has told it of the break-up by wei. The service
    // refuses the second one, and the reload after the refusal brings the page to Separated.
    breakUp(li, *space);
    li.says("请先绑定情侣关系");
    EXPECT_TRUE(waitUntil([&] { return space->stage() == CoupleSpacePage::Separated; }));
}

TEST_F(CoupleTest, ADeletedPartnerIsCleanedUpOnceForEachVisit) {
    PartnersClient li(service, "li");
    // The service keeps naming the deleted partner even after the clean-up, which would show a
    // page that cleans up again at each such answer.
    const QByteArray gone = R"({"has_couple": true, "couple": {"partner":
        {"username": "x", "email": "deleted_7@deleted.kivora.example"}}})";
    const QByteArray asked =
        R"({"requests": [{"id": 1, "requester": {"email": "deleted_8@deleted.kivora.example"}},
        {"id": 2, "requester": {"email": "wei@example.com"}}]})";
    // Page and list each read twice, before and after the clean-up, so one invented reply would
    // not be enough.
    service.breakNext({.path = "/api/social/couple/info", .times = 9, .status = 200, .body = gone});
    service.breakNext({.path = "/api/social/couple/requests", .times = 9, .status = 200, .body = asked});
    const auto opened = li.openRequests(false);
    const CoupleRequests& requests = requestsOf(opened);
    // The request with id 1 is still in the second answer; take() leaves it out.
    EXPECT_EQ(requests.list().size(), 1);
    const auto* space = opened->property("space").value<CoupleSpacePage*>();
    EXPECT_TRUE(waitUntil([&] { return space->stage() == CoupleSpacePage::Bound; }));
    // Both the page and its list found a deleted account, yet they shared one request.
    EXPECT_EQ(service.requestCount("/api/social/couple/cleanup-inactive-users"), 1);
}

TEST_F(CoupleTest, ACoupleThatIsNotRankedIsAskedOnce) {
    PartnersClient li(service, "li");
    PartnersClient wei(service, "wei");
    bind(li, wei);
    const auto space = li.openSpace();
    const auto open = [&](const char* page) {
        const bool isOpen =
            waitUntil([&] { return li.navigator.top() && li.navigator.top()->name() == page; });
        EXPECT_TRUE(isOpen) << page;
    };
    space->openRanking();
    open("RankingVisibilityPrompt");
    // Declines and asks not to be asked again. Any answer leads on to the panel.
    li.answer(QVariantMap{{"isLastTime", true}, {"isShown", false}});
    open("CoupleRankingPanel");
    li.answer({});
    // The couple is still not ranked, so it is the stored preference that skips the prompt.
    space->openRanking();
    open("CoupleRankingPanel");
    // The setting is written to the same path that the page is read from. The write comes first
    // and uses up the fault, so the reload after it reads the real state.
    service.breakNext({.path = "/api/social/couple/info", .status = 500});
    waitFor(space->setShowInRanking(true));
    li.says("设置失败，请稍后重试");
    EXPECT_FALSE(space->couple().isRanked);
    waitFor(space->setShowInRanking(true));
    const auto ranking = li.open<CoupleRankingPanel>();
    ranking->rankings()->loadMore();
    EXPECT_TRUE(waitUntil([&] { return ranking->rankings()->count() == 1; }));
    EXPECT_EQ(ranking->ownRank(), "我们的排名：第 1 名");
}

TEST_F(CoupleTest, WhoChecksInStandsInBothRankings) {
    PartnersClient li(service, "li");
    service.send("POST", "/api/check_in/daily", {}, li.context.get<ApiClient>().accessToken());
    // Prepared before the page opens, since it loads its lists without being asked. One of the two
    // fails, and the other must fill all the same.
    service.breakNext({.path = "/api/check_in/leaderboard/today", .status = 500});
    const auto page = li.open<CheckInRankingPage>();
    PagedListModel& today = *page->today()->entries();
    EXPECT_TRUE(waitUntil([&] { return today.errorText() == "获取排行榜失败"; }));
    EXPECT_TRUE(waitUntil([&] { return page->allTime()->entries()->count() == 1; }));
    // The fault is used up, so the same list can recover without a new page.
    today.retry();
    EXPECT_TRUE(waitUntil([&] { return today.count() == 1; }));
    EXPECT_EQ(page->today()->ownRank(), "我的排名：第 1 名");
}
