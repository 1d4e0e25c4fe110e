/*
 * Runs the survey administration against a test service with demo data, from the draft rules up to
 * what a guest is asked. The draft test needs no service and walks through a table. The others
 * share a fixture that logs in an administrator and a guest and loads the list of four surveys
 * before the test body runs. Faults are planted for the next request on a path, and results are
 * read from notices, from the list or from the guest's side.
 */
#include "app/admin/surveys/admin_surveys.h"
#include "app/admin/surveys/survey_admin_page.h"
#include "app/admin/surveys/survey_answers_page.h"
#include "app/admin/surveys/survey_draft.h"
#include "app/admin/surveys/survey_editor_sheet.h"
#include "app/server_content/surveys/survey.h"
#include "app/server_content/surveys/survey_requests.h"
#include "service/test_service.h"
#include "tests/support/find_in.h"
#include "tests/support/test_client.h"
#include "tests/support/wait_for.h"

#include <gtest/gtest.h>

namespace {

/// An administrator, and a guest whom the service asks.
struct AdminSurveysTest : testing::Test {
    // Declared first and thus destroyed last, since both clients use its origin. The page comes
    // last, so it goes before the client that created it.
    TestService service{{"--demo"}};
    TestClient client{service.origin(), {addAdminSurveys}};
    TestClient guest{service.origin(), {}};
    std::unique_ptr<SurveyAdminPage> page;

    AdminSurveysTest() {
        waitFor(client.session.login("demo", "kivora-demo"));
        waitFor(guest.session.login("xiaoyu", "kivora-demo"));
        // Created after the login, so that its list is fetched as the administrator.
        page = client.create<SurveyAdminPage>("Kivora.AdminSurveys");
        page->surveys()->loadMore();
        EXPECT_TRUE(waitUntil([this] { return page->surveys()->count() == 4; }));
    }
    // Open sheets and dialogs are closed while the client and the page still exist.
    ~AdminSurveysTest() override { client.navigator.closeAll(); }

    // Gives a copy of the row as the list holds it now. Call it again after a reload to see new
    // values.
    ListedSurvey survey(const QString& id) const {
        const PagedListModel& surveys = *page->surveys();
        return surveys.data(surveys.index(surveys.rowOf(id)), Qt::UserRole).value<ListedSurvey>();
    }
    // The sheet stands alone and is not on the navigator's stack, so the tests call save() on it
    // directly.
    std::unique_ptr<SurveyEditorSheet> editor(const ListedSurvey& survey) {
        auto sheet = client.create<SurveyEditorSheet>("Kivora.AdminSurveys");
        sheet->setSurvey(survey);
        return sheet;
    }
    // Waits for exactly this notice and then dismisses it, so a later call cannot be satisfied by
    // the old text.
    void says(const char* text) {
        EXPECT_TRUE(waitUntil([&] { return client.notices.text() == text; }, 5000))
            << client.notices.text().toStdString();
        client.notices.dismiss();
    }
    // Fetched anew at each call, with the guest's session.
    Survey asked() { return readSurvey(waitFor(fetchActiveSurvey(guest.session))); }
};

} // namespace

// Each case pairs a draft with its first problem. Where the draft may stand, it also gives the
// exact body for a known survey, so "active" is absent.
TEST(SurveyDraft, SaysWhatIsWrongAndSendsOnlyWhatMayChange) {
    // The blanks around "c" show that trimming happens; three options remain, which is why a least
    // of 4 and a most of 5 both fail.
    const QStringList three{"a", "b", " c "};
    const struct {
        SurveyDraft draft;
        const char* problem;
        const char* payload;
    } cases[] = {
        {{.type = "single", .options = {"a", " a", ""}}, "选项不能重复", nullptr},
        {{.type = "single", .options = {"a", " "}}, "单选题至少需要 2 个选项", nullptr},
        {{.type = "multi"}, "多选题至少需要 2 个选项", nullptr},
        {{.type = "multi", .options = three, .leastChoices = 4}, "最少选择数不能超过选项数", nullptr},
        {{.type = "multi", .options = three, .leastChoices = 2, .mostChoices = 1},
         "最多选择数不能小于最少选择数",
         nullptr},
        {{.type = "multi", .options = three, .mostChoices = 5}, "最多选择数不能超过选项数", nullptr},
        {{.title = " t ", .question = "q", .type = "single", .options = {"a ", "", "b"}, .mostChoices = 5},
         "",
         R"({"title":"t","question":"q","show_results":"never","question_type":"single","options":["a","b"],"min_select":0,"max_select":0})"},
        {{.type = "text", .options = {"a", "a"}},
         "",
         R"({"title":"","question":"","show_results":"never","question_type":"text"})"},
        {{.type = "multi", .mostChoices = 2, .showResults = "always", .hasAnswers = true, .optionCount = 2},
         "",
         R"({"title":"","question":"","show_results":"always","min_select":0,"max_select":2})"},
        {{.type = "multi", .mostChoices = 3, .hasAnswers = true, .optionCount = 2},
         "最多选择数不能超过选项数",
         nullptr},
        {{.type = "single", .hasAnswers = true}, "", R"({"title":"","question":"","show_results":"never"})"},
    };
    // The expected problem "" stands for a draft without one. A null payload skips the comparison
    // of bodies.
    for (const auto& [draft, problem, payload] : cases) {
        EXPECT_EQ(problemWithOptions(draft), problem);
        if (payload)
            EXPECT_EQ(jsonText(surveyPayload(draft, false)), payload);
    }
}

// Takes one sheet through every gate of saving: an empty question, too few options, a refusal, a
// lost connection and at last success.
TEST_F(AdminSurveysTest, ANewOneReachesAGuestOnceTheServiceHasTakenIt) {
    const auto sheet = editor({});
    bool isSaved = false;
    QObject::connect(sheet.get(), &SurveyEditorSheet::saved, [&] { isSaved = true; });
    sheet->title()->setText("五一");
    sheet->save();
    // The title is filled in but the question is not, so saving stops at the fields and sends
    // nothing.
    EXPECT_EQ(sheet->question()->problem().chinese, "请输入问题");
    sheet->question()->setText("去哪儿？");
    sheet->setType("multi");
    // Changing to a choice kind brought the two blank rows.
    ASSERT_EQ(sheet->options()->rowCount(), 2);
    sheet->writeOption(0, "海边");
    sheet->save();
    // The second row is still blank and does not count, which leaves one option.
    EXPECT_EQ(sheet->problem(), "多选题至少需要 2 个选项");
    sheet->writeOption(1, "山里");
    // Writing into a row clears the problem without another save.
    EXPECT_EQ(sheet->problem(), "");

    // This refusal carries no reason, so the sheet falls back to its own text.
    service.breakNext({.path = "/api/surveys", .status = 500});
    sheet->save();
    says("创建失败");
    // A dropped connection is no refusal and takes the other catch branch, with the prefix for
    // network errors.
    service.breakNext({.path = "/api/surveys", .drop = true});
    sheet->save();
    says("网络错误: 网络连接失败，请检查网络后重试");
    EXPECT_FALSE(isSaved);
    // An empty id means that the guest is asked nothing: neither failed attempt left a survey
    // behind.
    EXPECT_EQ(asked().id, "");

    // Same sheet, same input: the failures took nothing away. Adding another survey now has to be
    // confirmed before it is sent.
    sheet->save();
    EXPECT_EQ(client.navigator.top()->name(), "ConfirmDialog") << "two of them might ask the guests";
    client.navigator.top()->close(true);
    says("调查已添加");
    EXPECT_TRUE(isSaved);
    const Survey survey = asked();
    EXPECT_EQ(survey.question, "去哪儿？");
    ASSERT_EQ(survey.options.size(), 2);
    EXPECT_EQ(survey.options[1].label, "山里");
}

// Here the sheet is opened through the navigator, since the drop of the session must close it and
// a second opening must find the input again.
TEST_F(AdminSurveysTest, WhatWasFilledInOutlivesItsSession) {
    std::unique_ptr<QObject> host;
    // The sheet belongs to the host. Opening again replaces the host, so a pointer from an earlier
    // call must not be used afterwards.
    const auto open = [&] {
        host = client.create("NavigationHost { width: 900; height: 700; root: Item {} }");
        client.navigator.show("SurveyEditorSheet", {{"survey", QVariant::fromValue(ListedSurvey())}});
        EXPECT_TRUE(waitUntil([&] { return findIn<SurveyEditorSheet>(host.get()); }));
        // What is found comes a moment after the sheet.
        QCoreApplication::processEvents();
        return findIn<SurveyEditorSheet>(host.get());
    };
    SurveyEditorSheet* sheet = open();
    sheet->title()->setText("五一");
    sheet->setType("multi");
    sheet->writeOption(0, "海边");
    sheet->addOption();
    // Row 1 is left blank on purpose; it must come back as a blank line.
    sheet->writeOption(2, "山里");
    sheet->setProperty("mostChoices", "2");
    waitFor(client.session.clearLocalSession());
    client.clock.advance(1s);
    // The old sheet has to be gone before the next login, or the second opening would prove
    // nothing.
    EXPECT_TRUE(waitUntil([&] { return client.navigator.rowCount() == 0; }));

    waitFor(client.session.login("demo", "kivora-demo"));
    sheet = open();
    EXPECT_EQ(sheet->title()->text(), "五一");
    EXPECT_EQ(sheet->type(), "multi");
    // Three rows joined by line breaks: the first, the blank one and the third.
    EXPECT_EQ(sheet->optionLines(), "海边\n\n山里");
    EXPECT_EQ(sheet->property("mostChoices"), "2");
    client.navigator.back();
    EXPECT_EQ(client.navigator.top()->name(), "ConfirmDialog") << "one key throws nothing away";
}

// Saves an answered survey twice: once knowing of the answers, once with a stale count.
TEST_F(AdminSurveysTest, OneWithAnswersKeepsItsOptions) {
    const ListedSurvey answered = survey("1");
    EXPECT_EQ(answered.tags(), QStringList({"单选", "3 个选项"}));
    const auto sheet = editor(answered);
    EXPECT_TRUE(sheet->hasAnswers());
    sheet->title()->setText("下一部");
    sheet->save();
    says("调查已更新");
    // The sheet was not opened from the page, so the list has to be asked for the new title.
    page->surveys()->refresh();
    EXPECT_TRUE(waitUntil([&] { return survey("1").title == "下一部"; }));
    EXPECT_EQ(survey("1").options, answered.options);
    // Somebody answers while it is being edited.
    ListedSurvey late = answered;
    // With a count of 0 the sheet takes the survey for unanswered and sends kind and options too.
    // The service then refuses, and its reason is shown word for word.
    late.answerCount = 0;
    const auto other = editor(late);
    other->save();
    says("已有回答，题型和选项不可修改");
}

// Each toggle reads the survey afresh, because the page acts on the state in the copy it is
// handed.
TEST_F(AdminSurveysTest, IsSwitchedOffAndRemoved) {
    service.breakNext({.path = "/api/surveys/2/toggle", .status = 403, .body = R"({"detail": "不行"})"});
    page->toggle(survey("2"));
    // The notice has its own text and not the detail from the reply.
    says("更新状态失败");
    EXPECT_TRUE(survey("2").isActive);
    page->toggle(survey("2"));
    says("调查已禁用");
    // The list is loaded anew after the change, so the new state may come later than the notice.
    EXPECT_TRUE(waitUntil([&] { return !survey("2").isActive; }));
    page->toggle(survey("2"));
    says("调查已启用");

    page->remove(survey("4"));
    ASSERT_TRUE(client.navigator.top());
    EXPECT_EQ(client.navigator.top()->arguments()["message"], "确定要删除「该调查」吗？");
    // Closing with true is the person's yes; only then is the survey deleted.
    client.navigator.top()->close(true);
    says("调查已删除");
    EXPECT_TRUE(waitUntil([&] { return page->surveys()->count() == 3; }));
}

// Survey 1 has three options, so its answers carry no rating. Survey 3 has none, so its first
// answer shows 5 stars. Survey 2 has four options and no answers yet: votes without rows.
TEST_F(AdminSurveysTest, ShowsWhatWasAnswered) {
    const struct {
        const char* id;
        int answers;
        qsizetype votes;
        int rating;
        const char* text;
    } cases[] = {{"1", 4, 3, 0, "纪录片"}, {"3", 3, 0, 5, ""}, {"2", 0, 4, 0, ""}};
    for (const auto& one : cases) {
        SCOPED_TRACE(one.id);
        const auto answers = client.create<SurveyAnswersPage>("Kivora.AdminSurveys");
        answers->setProperty("surveyId", one.id);
        answers->answers()->loadMore();
        // load() marks its page as the last, so the end is reached even with no rows.
        ASSERT_TRUE(waitUntil([&] { return answers->answers()->isAtEnd(); }));
        EXPECT_EQ(answers->answers()->count(), one.answers);
        EXPECT_EQ(answers->property("votes").toList().size(), one.votes);
        // There is no first row to look at.
        if (one.answers == 0)
            continue;
        const auto first = answers->answers()->data(answers->answers()->index(0), Qt::UserRole);
        EXPECT_EQ(first.value<SurveyAnswerRecord>().rating, one.rating);
        EXPECT_EQ(first.value<SurveyAnswerRecord>().text, one.text);
    }
    // The missing counts are allowed, but "a" is no record. The list must show an error and not an
    // empty page.
    service.breakNext({.path = "/api/surveys/1/answers", .status = 200, .body = R"({"answers": ["a"]})"});
    const auto broken = client.create<SurveyAnswersPage>("Kivora.AdminSurveys");
    broken->setProperty("surveyId", "1");
    broken->answers()->loadMore();
    ASSERT_TRUE(waitUntil([&] { return !broken->answers()->isLoading(); }));
    EXPECT_EQ(broken->answers()->errorText(), "网络错误: 服务器返回的数据无法读取");
}
