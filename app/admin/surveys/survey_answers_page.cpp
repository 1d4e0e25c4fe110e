/*
 * Loads what users answered to one survey and shapes it for the view. A single request brings both
 * the answers, which become the rows of the list, and the option counts, which become the votes
 * and their total. Failures on the way are turned into a text for the person and thrown on to the
 * list.
 */
#include "app/admin/surveys/survey_answers_page.h"

#include "app/admin/surveys/survey_request.h"
#include "app/server_content/surveys/survey.h"
#include "platform/text/text_form.h"

namespace {

QString textOr(const Json& record, const char* name, const QString& fallback) {
    const Json& value = valueAt(record, name);
    return value.is_null() ? fallback : textForm(value);
}

} // namespace

Task<PagedList<SurveyAnswerRecord>::Page> SurveyAnswersPage::load() {
    PagedList<SurveyAnswerRecord>::Page page{.isLast = true};
    try {
        const AdminRequest request{.path = surveyPath(surveyId_) + "/answers"};
        Task<Json> loading = latest_(sendAdminRequest(context(), request));
        const Json reply = co_await loading;
        // Read before the answers, because whether options were counted decides if a rating is
        // shown. A missing list counts as empty.
        const Json counts = recordsIn(reply, "option_counts", true);
        for (const Json& answer : recordsIn(reply, "answers", true)) {
            SurveyAnswerRecord record;
            // The first row gets 1, as the page is still empty then.
            record.number = int(page.items.size()) + 1;
            record.username = textOr(answer, "username", QStringLiteral("匿名用户"));
            record.createdAt = textOr(answer, "created_at", QStringLiteral("未知"));
            record.text = textOr(answer, "answer", QStringLiteral("无回答内容"));
            // Options are counted; stars are for questions that have none.
            record.rating = counts.empty() ? int(intAt(answer, "rating")) : 0;
            page.items.push_back(record);
        }
        qint64 total = 0;
        for (const Json& option : counts)
            total += intAt(option, "count");
        votes_ = surveyVotes(counts);
        voteTotal_ = QStringLiteral("%1 票").arg(total);
        emit votesChanged();
    } catch (const Failure& failure) {
        // A refusal reads 加载回答失败; anything else, an unreadable reply included, keeps its own
        // message behind 网络错误.
        throw Failure(surveyProblem(failure, QStringLiteral("加载回答失败")));
    }
    co_return page;
}
