/*
 * Checks the survey rules with a table and the sheet against a demo service. The fixture takes the
 * place of the view: comes() starts showActiveSurvey, waits for its page, builds a SurveySheet
 * from the page's arguments and closes the page with what closeRequested gives. The tests then
 * call choose, submit and skip directly.
 */
#include "app/server_content/surveys/survey.h"
#include "app/server_content/surveys/survey_sheet.h"
#include "app/server_content/surveys/surveys.h"
#include "service/test_service.h"
#include "tests/support/test_client.h"
#include "tests/support/wait_for.h"

#include <gtest/gtest.h>

namespace {

// The record has to be valid JSON, as the parsed value is dereferenced at once.
Survey survey(const char* record) { return readSurvey(*parseJson(QByteArray(record))); }

/// Somebody whom the service wants to ask.
struct SurveysTest : testing::Test {
    // The order of the members matters: the client needs the origin of a service that already
    // exists, and the sheet is destroyed before both.
    TestService service{{"--demo"}};
    TestClient client{service.origin(), {addSurveys}};
    std::unique_ptr<SurveySheet> sheet;
    QVariant answer;

    SurveysTest() { waitFor(client.session.login("moon", "kivora-demo")); }
    // Runs before any member is destroyed, so the pages close while the sheet and the client still
    // exist.
    ~SurveysTest() override { client.navigator.closeAll(); }

    /// Opens the question that waits, as its view does.
    bool comes() {
        // Not awaited: it goes on until the sheet is closed, which the test itself brings about
        // later.
        showActiveSurvey(client.context);
        // A page that is still closing belongs to the survey before and does not count.
        if (!waitUntil([&] { return client.navigator.top() && !client.navigator.top()->isClosing(); }))
            return false;
        sheet = client.create<SurveySheet>("Kivora.Surveys");
        sheet->setSurvey(client.navigator.top()->arguments()["survey"].toMap());
        QObject::connect(sheet.get(), &SurveySheet::closeRequested, [this](const QVariant& given) {
            answer = given;
            client.navigator.top()->close(given);
        });
        return true;
    }
    bool isOver() const { return !client.navigator.top(); }
};

} // namespace

TEST(Survey, KnowsWhenAnAnswerIsComplete) {
    // The bodies are compared as text, so the order of their fields counts too. The rows also fix
    // that the number 7 is sent as "7", that a limit of 3.9 is cut to 3, and that an unknown type
    // completes with text but sends only the id.
    const struct {
        const char* record;
        const char* hint;
        SurveyAnswer answer;
        bool isComplete;
        const char* body;
    } cases[] = {
        {R"({"id": 7, "question_type": "single", "options": [{"id": "5"}]})",
         "",
         {.optionIds = {5}},
         true,
         R"({"survey_id":"7","option_ids":[5]})"},
        {R"({"id": "7", "question_type": "multi", "min_select": 2, "max_select": 3.9})",
         "请选择 2–3 项",
         {.optionIds = {4}},
         false,
         R"({"survey_id":"7","option_ids":[4]})"},
        {R"({"question_type": "multi"})", "可多选", {}, true, R"({"survey_id":"","option_ids":[]})"},
        {R"({"question_type": "multi", "max_select": 2})",
         "最多选择 2 项",
         {.optionIds = {9, 1}},
         true,
         R"({"survey_id":"","option_ids":[1,9]})"},
        {R"({"question_type": "rating"})", "", {.rating = 4}, true, R"({"survey_id":"","rating":4})"},
        {R"({})", "", {.text = "  "}, false, R"({"survey_id":"","answer":""})"},
        {R"({"question_type": "drawing"})", "", {.text = " a "}, true, R"({"survey_id":""})"},
    };
    for (const auto& [record, hint, answer, complete, body] : cases) {
        EXPECT_EQ(selectionHint(survey(record)), hint) << record;
        EXPECT_EQ(isComplete(survey(record), answer), complete) << record;
        EXPECT_EQ(jsonText(answerBody(survey(record), answer)), body) << record;
    }
}

TEST_F(SurveysTest, AnAnswerShowsHowOthersAnswered) {
    ASSERT_TRUE(comes());
    EXPECT_TRUE(sheet->canSeeResults());
    EXPECT_FALSE(sheet->canSubmit());
    // The second choice replaces the first, as this question takes a single option.
    sheet->choose(1);
    sheet->choose(2);
    EXPECT_EQ(sheet->chosen(), QList<int>{2});

    service.breakNext({.path = "/api/survey_answers", .status = 400, .body = R"({"message": "稍等"})"});
    sheet->submit();
    ASSERT_TRUE(waitUntil([&] { return !sheet->isSubmitting(); }));
    EXPECT_EQ(client.notices.text(), "稍等");
    EXPECT_EQ(sheet->chosen(), QList<int>{2}) << "a refusal loses nothing";

    // Results of a moment ago arrive late, and know nothing of this answer.
    service.breakNext({.path = "/api/survey_results/1", .delayMs = 300});
    sheet->showCurrentResults();
    // Goes through although results are loading, since isBusy leaves that flag out.
    sheet->submit();
    ASSERT_TRUE(waitUntil([&] { return sheet->isSubmitted(); }));
    // Waits past the delay of 300 ms, so that a late reply would have had time to overwrite the
    // newer results.
    runFor(400);
    const QVariantList options = sheet->results().toMap()["options"].toList();
    ASSERT_EQ(options.size(), 3);
    EXPECT_EQ(options[1].toMap()["figures"], "3 票 · 60%") << "with those of the demo";
}

TEST_F(SurveysTest, OneThatIsSkippedStaysAwayAndTheNextFollows) {
    ASSERT_TRUE(comes());
    const QString first = sheet->question();
    sheet->skip();
    ASSERT_TRUE(waitUntil([&] { return isOver(); }));
    // Already stored at this point, because skipForGood remembers the id before it asks to be
    // closed.
    EXPECT_EQ(dismissedSurveyIds(client.preferences, client.session.userId()), QStringList{"1"});
    ASSERT_TRUE(comes());
    EXPECT_NE(sheet->question(), first);
    // Ids 2 to 52 are 51 entries, so the list overflows even without the skipped 1; the fifty that
    // remain are 3 to 52.
    for (int id = 2; id <= 52; ++id)
        rememberDismissedSurvey(client.preferences, 1, QString::number(id));
    EXPECT_EQ(dismissedSurveyIds(client.preferences, 1).size(), 50);
    EXPECT_EQ(dismissedSurveyIds(client.preferences, 1).first(), "3");
}
