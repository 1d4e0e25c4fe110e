/*
 * Stores survey questions as JSON text in a table and offers each user the first enabled one that
 * has no row for them in survey_answers. That row, one for each survey and user, is the whole
 * state: an answer writes it with text, a dismissal writes it with NULL, and both take the
 * question out of the queue. The handlers settle who the user is through sessions_ before they
 * look up a survey. Results are not stored but counted anew from the answers, and go out with the
 * reply to an answer or by their own route, as show_results in the record allows.
 */
#include "service/surveys.h"

#include <QJsonDocument>

namespace {

// The id comes from the row, because the record is written before the database has given one; it
// would also replace an id that stood in the text.
QJsonObject recordOf(const QVariantMap& row) {
    QJsonObject record = QJsonDocument::fromJson(row["record"].toString().toUtf8()).object();
    record["id"] = row["id"].toLongLong();
    return record;
}

// Ids count from 1 in the order of the labels: the size is read before the append, so three labels
// get 1, 2 and 3.
QJsonArray named(const QStringList& labels) {
    QJsonArray options;
    for (const QString& label : labels)
        options.append(QJsonObject{{"id", options.size() + 1}, {"label", label}});
    return options;
}

/// Whether it says what the question asks for.
bool fits(const QJsonObject& survey, const QJsonObject& answer) {
    // The type decides which member of the answer is looked at: "answer" for text, "rating" for a
    // rating, "option_ids" for the rest.
    const QString type = survey["question_type"].toString();
    if (type == "text")
        return !answer["answer"].toString().trimmed().isEmpty();
    // toInt() gives 0 for a missing rating, for one that is no number and for a fraction such as
    // 4.5, so all of these fall below 1 and are refused.
    if (type == "rating")
        return answer["rating"].toInt() >= 1 && answer["rating"].toInt() <= 5;
    QList<int> known;
    for (const QJsonValue& option : survey["options"].toArray())
        known.append(option["id"].toInt());
    const QJsonArray chosen = answer["option_ids"].toArray();
    // With options 1 to 3 a "single" question takes [2], but not [1, 2], which has two ids, nor
    // [4], which is not on offer.
    return (type != "single" || chosen.size() == 1) &&
           std::ranges::all_of(chosen, [&](const QJsonValue& id) { return known.contains(id.toInt()); });
}

} // namespace

Surveys::Surveys(HttpServer& server, Database& database, Sessions& sessions)
    : database_(database)
    , sessions_(sessions) {
    // AUTOINCREMENT does not give the id of a deleted survey again, and ids grow with each insert,
    // which sets the order in which active() offers the questions.
    database_.table("surveys", {"id INTEGER PRIMARY KEY AUTOINCREMENT", "record TEXT NOT NULL",
                                "enabled INTEGER NOT NULL DEFAULT 1"});
    // Without an answer the user wants to hear no more of it.
    database_.table("survey_answers",
                    {"survey_id INTEGER NOT NULL REFERENCES surveys(id) ON DELETE CASCADE",
                     "user_id INTEGER NOT NULL REFERENCES users(id) ON DELETE CASCADE", "answer TEXT",
                     "created_at TEXT NOT NULL", "PRIMARY KEY (survey_id, user_id)"});
    server.route("GET", "/api/active_survey", this, &Surveys::active);
    server.route("GET", "/api/user/answered_surveys", this, &Surveys::answered);
    server.route("POST", "/api/survey_answers", this, &Surveys::answer);
    server.route("POST", "/api/survey_dismiss", this, &Surveys::dismiss);
    // What stands in place of the braces reaches currentResults() as arguments[0].
    server.route("GET", "/api/survey_results/{}", this, &Surveys::currentResults);
}

// Leaves enabled at its default of 1, so a survey is on offer as soon as it is added.
void Surveys::add(const QJsonObject& survey) {
    database_.run("INSERT INTO surveys (record) VALUES (?)",
                  {QString::fromUtf8(QJsonDocument(survey).toJson(QJsonDocument::Compact))});
}

// The accounts must be there before this runs: the last statement pairs every survey with the two
// named users and writes rows without an answer, 4 × 2 = 8 when both exist. For a user who is
// missing it writes nothing and reports nothing.
void Surveys::addDemo() {
    // A single survey of any kind is enough to stop here, so a second start on the same database
    // adds no duplicates.
    if (!database_.row("SELECT id FROM surveys").isEmpty())
        return;
    const QString title = QStringLiteral("帮我们选下一部");
    add({{"title", title},
         {"question", QStringLiteral("周五晚上想看什么？")},
         {"question_type", "single"},
         {"options", named({QStringLiteral("老电影"), QStringLiteral("动画"), QStringLiteral("纪录片")})},
         {"show_results", "always"}});
    add({{"title", title},
         {"question", QStringLiteral("平时和谁一起看？")},
         {"question_type", "multi"},
         {"options", named({QStringLiteral("朋友"), QStringLiteral("家人"), QStringLiteral("恋人"),
                            QStringLiteral("同学")})},
         {"max_select", 3},
         {"show_results", "after_vote"}});
    add({{"title", QStringLiteral("五秒钟")},
         {"question", QStringLiteral("一起看的进度跟得上吗？")},
         {"question_type", "rating"},
         {"show_results", "after_vote"}});
    // Without show_results the reply to an answer carries no results, and currentResults() refuses
    // them with 403.
    add({{"question", QStringLiteral("还缺点什么？")}, {"question_type", "text"}});
    // Those who show the client to others are left in peace.
    database_.run("INSERT INTO survey_answers (survey_id, user_id, created_at) "
                  "SELECT surveys.id, users.id, ? FROM surveys, users WHERE username IN ('demo', 'xiaoyu')",
                  {timeText()});
}

// The id is bound as text. The column is an INTEGER, so SQLite compares "3" as the number 3, while
// text that is no number matches no row and ends in the 404.
QVariantMap Surveys::find(const QString& id) const {
    const QVariantMap row = database_.row("SELECT * FROM surveys WHERE id = ?", {id});
    if (row.isEmpty())
        throw Refusal(404, QStringLiteral("调查不存在"));
    return row;
}

Reply Surveys::active(Request request) {
    // An answer and a dismissal both leave a row, so either keeps the question from coming back.
    // NOT IN would match nothing if the inner list held a NULL, which the NOT NULL on survey_id
    // rules out.
    const QVariantMap row =
        database_.row("SELECT * FROM surveys WHERE enabled AND id NOT IN "
                      "(SELECT survey_id FROM survey_answers WHERE user_id = ?) ORDER BY id",
                      {sessions_.user(request).id});
    // When no question is left, "survey" is still there, as null.
    return QJsonObject{{"survey", row.isEmpty() ? QJsonValue() : QJsonValue(recordOf(row))}};
}

// Dismissed surveys have a row too, but with NULL for the answer, and are left out here.
Reply Surveys::answered(Request request) {
    QJsonArray ids;
    for (const QVariantMap& row : database_.rows("SELECT survey_id FROM survey_answers WHERE user_id = ? AND "
                                                 "answer IS NOT NULL ORDER BY survey_id",
                                                 {sessions_.user(request).id}))
        ids.append(row["survey_id"].toLongLong());
    return QJsonObject{{"answered_survey_ids", ids}};
}

Reply Surveys::answer(Request request) {
    const User user = sessions_.user(request);
    const QJsonObject answer = request.json();
    const QVariantMap survey = find(answer["survey_id"].toString());
    const QJsonObject record = recordOf(survey);
    // This has to come before the insert: results() counts every stored answer and does not check
    // it again.
    if (!fits(record, answer))
        throw Refusal(422, QStringLiteral("回答不完整"));
    // The primary key allows one row for each survey and user, so a second answer replaces the
    // first, and an answer after a dismissal replaces the NULL. The whole body is kept, since
    // results() reads "rating" and "option_ids" from it.
    database_.run(
        "INSERT OR REPLACE INTO survey_answers (survey_id, user_id, answer, created_at) VALUES (?, ?, ?, ?)",
        {survey["id"], user.id, QString::fromUtf8(QJsonDocument(answer).toJson(QJsonDocument::Compact)),
         timeText()});
    QJsonObject reply{{"message", QStringLiteral("感谢您的反馈")}};
    // Counted after the insert, so the user's own vote is already in the figures.
    if (const QString shown = record["show_results"].toString(); shown == "always" || shown == "after_vote")
        reply["results"] = results(survey);
    return reply;
}

Reply Surveys::dismiss(Request request) {
    const User user = sessions_.user(request);
    const QVariantMap survey = find(request.json()["survey_id"].toString());
    // OR IGNORE leaves an answer that was already given as it is; replacing the row would set it
    // to NULL and take the vote out of the results.
    database_.run("INSERT OR IGNORE INTO survey_answers (survey_id, user_id, created_at) VALUES (?, ?, ?)",
                  {survey["id"], user.id, timeText()});
    return QJsonObject{{"message", QStringLiteral("已跳过")}};
}

Reply Surveys::currentResults(Request request) {
    sessions_.user(request);
    const QVariantMap survey = find(request.arguments[0]);
    // With "after_vote" the figures come only in the reply to an answer; this route refuses them
    // even to those who have voted.
    if (recordOf(survey)["show_results"] != "always")
        throw Refusal(403, QStringLiteral("结果暂不可见"));
    return results(survey);
}

// Two answers with option_ids [1, 2] and [1] give a total of 2, counts of 2 and 1, and "percent"
// of 1 and 0.5. It is a share of the people and not of the votes, so with several choices the
// shares can add up to more than 1.
QJsonObject Surveys::results(const QVariantMap& survey) const {
    QHash<int, int> votes;
    int total = 0;
    double ratings = 0;
    for (const QVariantMap& row :
         database_.rows("SELECT answer FROM survey_answers WHERE survey_id = ? AND answer IS NOT NULL",
                        {survey["id"]})) {
        const QJsonObject answer = QJsonDocument::fromJson(row["answer"].toString().toUtf8()).object();
        ++total;
        // An answer without a rating adds 0, so the average says something only for a rating
        // question: 4 and 5 make 4.5.
        ratings += answer["rating"].toInt();
        for (const QJsonValue& id : answer["option_ids"].toArray())
            ++votes[id.toInt()];
    }
    QJsonArray options;
    for (const QJsonValue& option : recordOf(survey)["options"].toArray()) {
        // value() gives 0 for an option that nobody chose, so it is still listed.
        const int count = votes.value(option["id"].toInt());
        options.append(QJsonObject{{"label", option["label"]},
                                   {"count", count},
                                   {"percent", total > 0 ? double(count) / total : 0}});
    }
    // Before the first answer the average is 0, as a division by the total would have no result.
    return {{"total", total},
            {"options", options},
            {"rating_avg", total > 0 ? ratings / total : 0},
            {"rating_count", total}};
}
