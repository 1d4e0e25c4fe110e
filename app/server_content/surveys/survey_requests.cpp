/*
 * Sends the survey requests through the session and turns the replies into JSON, ids or a flag.
 * The reads share ask, which logs a Failure or an unexpected status and gives null, so their
 * callers need no handling of their own. The two writes judge their replies themselves: submitting
 * throws a Failure with a text for the person, while dismissing gives false.
 */
#include "app/server_content/surveys/survey_requests.h"

#include "platform/text/log.h"
#include "platform/text/text_form.h"
#include "platform/text/url_text.h"

namespace {

const QString submitFailed = QStringLiteral("提交失败，请稍后再试");

bool isAccepted(const HttpReply& reply) { return reply.status == 200 || reply.status == 201; }

/// The reply of a question that nobody misses when it fails; null then.
Task<Json> ask(AuthSession& session, QString path, QString failed) {
    try {
        const HttpReply reply = co_await session.sendAuthorized(path);
        // Only 200 counts here. A body that cannot be read as JSON gives null as well, without a
        // log line.
        if (reply.status == 200)
            co_return reply.json().value_or(Json());
        logLine(failed + QString::number(reply.status));
    } catch (const Failure& failure) {
        logLine(failed + failure.message());
    }
    co_return Json();
}

} // namespace

Task<Json> fetchActiveSurvey(AuthSession& session) {
    const Json reply =
        co_await ask(session, QStringLiteral("/api/active_survey"), QStringLiteral("获取调查问题失败: "));
    const Json& survey = valueAt(reply, "survey");
    // Returns a copy, since reply lives no longer than this coroutine.
    co_return survey.is_object() ? survey : Json();
}

Task<QStringList> fetchAnsweredSurveyIds(AuthSession& session) {
    const Json reply = co_await ask(session, QStringLiteral("/api/user/answered_surveys"),
                                    QStringLiteral("从服务器获取已回答调查失败: "));
    QStringList ids;
    // The same text form as in readSurvey, so that the ids can be compared with Survey::id.
    for (const Json& id : listAt(reply, "answered_survey_ids"))
        ids.append(textForm(id));
    co_return ids;
}

Task<Json> submitSurveyAnswer(AuthSession& session, Json body) {
    HttpReply reply;
    try {
        const ApiBody answer(body);
        reply = co_await session.sendAuthorized("/api/survey_answers", "POST", answer);
    } catch (const Failure& failure) {
        logLine(QStringLiteral("提交调查回答失败: ") + failure.message());
        // The cause goes to the log only; the person gets the general text.
        throw Failure(submitFailed);
    }
    // Stands outside the try block: thrown inside, the service's own reason would be caught and
    // replaced by the general text.
    if (!isAccepted(reply))
        throw Failure(extractSubmitError(reply));
    // It has the answer, whatever else it says: nobody is to answer twice.
    co_return valueAt(reply.json().value_or(Json()), "results");
}

Task<bool> dismissSurvey(AuthSession& session, QString surveyId) {
    try {
        const ApiBody body(Json{{"survey_id", surveyId}});
        const HttpReply reply = co_await session.sendAuthorized("/api/survey_dismiss", "POST", body);
        co_return isAccepted(reply);
    } catch (const Failure& failure) {
        logLine(QStringLiteral("跳过调查失败: ") + failure.message());
    }
    co_return false;
}

Task<Json> fetchSurveyResults(AuthSession& session, QString surveyId) {
    const Json results = co_await ask(session, "/api/survey_results/" + pathSegment(surveyId),
                                      QStringLiteral("获取调查结果失败: "));
    co_return results.is_object() ? results : Json();
}

QString extractSubmitError(const HttpReply& reply) {
    const Json answer = reply.json().value_or(Json());
    // The first key that is not null decides, even if its value is of no use: a list under
    // "detail" gives the general text although "message" may hold a string.
    for (const char* key : {"detail", "message", "error"})
        if (const Json& reason = valueAt(answer, key); !reason.is_null())
            return reason.is_string() && reason != "" ? reason.get<QString>() : submitFailed;
    return submitFailed;
}
