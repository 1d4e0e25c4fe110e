/*
 * Keeps surveys and the answers to them in two tables and serves both over HTTP, to users and to
 * administrators. A survey is a JSON record in one column, with its id, state and time in columns
 * of their own; recordOf puts the id back in. An answer must pass fits before it is stored, and a
 * user has at most one row for a survey, which active reads to pick the next question. Totals are
 * not stored: results counts them anew from answersTo, which leaves out users who only dismissed
 * the survey. Answers name options by the numbers that named gives them.
 */
#include "service/content/surveys.h"

#include "service/common/shown_text.h"

#include <QJsonDocument>

namespace {

QString textOf(const QJsonObject& object) {
    return QString::fromUtf8(QJsonDocument(object).toJson(QJsonDocument::Compact));
}

// Null text, or text that is no JSON object, gives an empty object, whose missing keys then read
// as empty strings, zeros or empty arrays.
QJsonObject objectOf(const QVariant& text) {
    return QJsonDocument::fromJson(text.toString().toUtf8()).object();
}

// The id of the row is written last, so it wins over an "id" that came with the stored JSON.
QJsonObject recordOf(const QVariantMap& row) {
    QJsonObject record = objectOf(row["record"]);
    record["id"] = row["id"].toLongLong();
    return record;
}

// Numbers the options from 1 by their position: the labels A and B become the ids 1 and 2. Stored
// answers hold these numbers and no labels, so another order of labels would give old votes
// another meaning.
QJsonArray named(const QStringList& labels) {
    QJsonArray options;
    for (const QString& label : labels)
        options.append(QJsonObject{{"id", options.size() + 1}, {"label", label}});
    return options;
}

bool hasOptions(const QJsonObject& survey) {
    return survey["question_type"] == "single" || survey["question_type"] == "multi";
}

/// What an administrator wrote, with the options as they are kept; refuses what nobody could answer.
QJsonObject writtenSurvey(QJsonObject survey) {
    // A title or question of nothing but spaces counts as missing.
    for (const char* needed : {"title", "question"})
        if (survey[needed].toString().trimmed().isEmpty())
            throw Refusal(422, QStringLiteral("标题和问题不能为空"));
    QStringList labels;
    for (const QJsonValue& label : survey["options"].toArray())
        labels.append(label.toString());
    // Text and rating questions may come without options; they are then kept with an empty list.
    if (hasOptions(survey) && labels.size() < 2)
        throw Refusal(422, QStringLiteral("至少需要 2 个选项"));
    // Options arrive as plain labels and are replaced by objects with an id and a label.
    survey["options"] = named(labels);
    return survey;
}

/// An answer in words, for whoever reads them all. A rating is a number only.
QString answerText(const QJsonObject& survey, const QJsonObject& answer) {
    // Follows the order of the survey, not that of the choice: ids 3 and 1 of the first demo
    // survey give "老电影、纪录片". An id that the survey does not have adds nothing.
    QStringList chosen;
    for (const QJsonValue& option : survey["options"].toArray())
        if (answer["option_ids"].toArray().contains(option["id"]))
            chosen.append(option["label"].toString());
    return hasOptions(survey) ? chosen.join(QStringLiteral("、")) : answer["answer"].toString();
}

/// As it is read in the administration, which shows times as they come.
QString writtenTime(const QVariant& time) {
    // A time that cannot be parsed gives an empty string, which list takes as the sign to leave
    // its field alone.
    return QDateTime::fromString(time.toString(), Qt::ISODateWithMs)
        .toLocalTime()
        .toString("yyyy-MM-dd HH:mm");
}

/// Whether it says what the question asks for.
bool fits(const QJsonObject& survey, const QJsonObject& answer) {
    const QString type = survey["question_type"].toString();
    if (type == "text")
        return !shownText(answer["answer"].toString(), 2000, QStringLiteral("回答")).trimmed().isEmpty();
    // toInt gives 0 for a missing rating and for a fraction such as 4.5, so both are refused
    // together with 0 and 6.
    if (type == "rating")
        return answer["rating"].toInt() >= 1 && answer["rating"].toInt() <= 5;
    QList<int> known;
    for (const QJsonValue& option : survey["options"].toArray())
        known.append(option["id"].toInt());
    // With the options 1, 2 and 3, a choice of 2 and 2 fails: the first takes 2 out of known, and
    // the second finds it gone. An id that the survey does not have fails in the same way.
    const QJsonArray chosen = answer["option_ids"].toArray();
    // Each once: what was chosen is no longer there for the next.
    if (!std::ranges::all_of(chosen, [&](const QJsonValue& id) { return known.removeOne(id.toInt()); }))
        return false;
    if (type == "single")
        return chosen.size() == 1;
    // Missing limits read as 0: no least number of choices, and no greatest. With max_select 3 and
    // four options, choosing all four is refused.
    const int most = survey["max_select"].toInt();
    return chosen.size() >= survey["min_select"].toInt() && (most <= 0 || chosen.size() <= most);
}

} // namespace

Surveys::Surveys(HttpServer& server, Database& database, Sessions& sessions)
    : database_(database)
    , sessions_(sessions) {
    // The state is a column beside the record, so active can filter by it in SQL and toggle need
    // not rewrite the JSON. New surveys start enabled through the default. The primary key of the
    // answers is what the OR REPLACE in answer and the OR IGNORE in dismiss act on.
    database_.table("surveys", {"id INTEGER PRIMARY KEY AUTOINCREMENT", "record TEXT NOT NULL",
                                "enabled INTEGER NOT NULL DEFAULT 1", "created_at TEXT"});
    // Without an answer the user wants to hear no more of it.
    database_.table("survey_answers",
                    {"survey_id INTEGER NOT NULL REFERENCES surveys(id) ON DELETE CASCADE",
                     "user_id INTEGER NOT NULL REFERENCES users(id) ON DELETE CASCADE", "answer TEXT",
                     "created_at TEXT NOT NULL", "PRIMARY KEY (survey_id, user_id)"});
    server.route("GET", "/api/active_survey", this, &Surveys::active);
    server.route("GET", "/api/user/answered_surveys", this, &Surveys::answered);
    server.route("POST", "/api/survey_answers", this, &Surveys::answer);
    server.route("POST", "/api/survey_dismiss", this, &Surveys::dismiss);
    server.route("GET", "/api/survey_results/{}", this, &Surveys::currentResults);
    // The {} of a path arrives as request.arguments[0], which the handlers pass to find.
    const AdminRoutes administration(server, sessions);
    administration.add("GET", "/api/surveys", this, &Surveys::list);
    administration.add("POST", "/api/surveys", this, &Surveys::create);
    administration.add("POST", "/api/surveys/{}", this, &Surveys::update);
    administration.add("POST", "/api/surveys/{}/toggle", this, &Surveys::toggle);
    administration.add("DELETE", "/api/surveys/{}", this, &Surveys::remove);
    administration.add("GET", "/api/surveys/{}/answers", this, &Surveys::answers);
}

// Stores the record as it is given. The checks are in writtenSurvey, which create calls first;
// addDemo goes without them, and so its last question can do without a title.
void Surveys::add(const QJsonObject& survey) {
    database_.run("INSERT INTO surveys (record, created_at) VALUES (?, ?)", {textOf(survey), timeText()});
}

void Surveys::addDemo() {
    // One survey of any kind, even a disabled one, is enough to keep the demo out.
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
    add({{"question", QStringLiteral("还缺点什么？")}, {"question_type", "text"}});
    // Those who show the client to others are left in peace.
    database_.run("INSERT INTO survey_answers (survey_id, user_id, created_at) "
                  "SELECT surveys.id, users.id, ? FROM surveys, users WHERE username IN ('demo', 'xiaoyu')",
                  {timeText()});
    // One has no answers yet: its options can still be changed.
    const auto chosen = [](int id) { return QJsonObject{{"option_ids", QJsonArray{id}}}; };
    const auto rated = [](int stars) { return QJsonObject{{"rating", stars}}; };
    const auto said = [](const char* text) { return QJsonObject{{"answer", QString::fromUtf8(text)}}; };
    // In a new table the surveys above have the ids 1 to 4. The second is left out here, so update
    // still accepts a new definition of it.
    addAnswers(1, {chosen(1), chosen(2), chosen(2), chosen(3)});
    addAnswers(3, {rated(5), rated(4), rated(5)});
    addAnswers(4, {said("想给每个人调自己的字幕大小"), said("片尾的时候想多聊一会儿，房间别那么快关")});
}

// Pairs answers with people by position, so there may be no more answers than names. The SELECT
// finds the user by name and inserts nothing when there is no such user. It names no columns, so
// its values must keep the order in which the table declares them.
void Surveys::addAnswers(int survey, const QList<QJsonObject>& answers) {
    const char* const people[] = {"阿may", "laochen", "星野", "Lily_W"};
    for (qsizetype i = 0; i < answers.size(); ++i)
        database_.run("INSERT INTO survey_answers SELECT ?, id, ?, ? FROM users WHERE username = ?",
                      {survey, textOf(answers[i]), timeText(), people[i]});
}

// The id comes as text from a path or a body; SQLite compares it as a number because the column is
// an INTEGER. Disabled surveys are found too.
QVariantMap Surveys::find(const QString& id) const {
    const QVariantMap row = database_.row("SELECT * FROM surveys WHERE id = ?", {id});
    if (row.isEmpty())
        throw Refusal(404, QStringLiteral("调查不存在"));
    return row;
}

Reply Surveys::active(Request request) {
    // Answered and dismissed surveys are both passed over, since the inner query does not look at
    // the answer. The lowest id comes first, and with nothing left the client gets a null survey.
    const QVariantMap row =
        database_.row("SELECT * FROM surveys WHERE enabled AND id NOT IN "
                      "(SELECT survey_id FROM survey_answers WHERE user_id = ?) ORDER BY id",
                      {sessions_.user(request).id});
    return QJsonObject{{"survey", row.isEmpty() ? QJsonValue() : QJsonValue(recordOf(row))}};
}

// Unlike active, this counts real answers only; a dismissed survey is not listed.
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
    if (!fits(record, answer))
        throw Refusal(422, QStringLiteral("回答不完整"));
    // Replaces the user's earlier row, be it an answer or a dismissal, so nobody is counted twice.
    database_.run(
        "INSERT OR REPLACE INTO survey_answers (survey_id, user_id, answer, created_at) VALUES (?, ?, ?, ?)",
        {survey["id"], user.id, textOf(answer), timeText()});
    QJsonObject reply{{"message", QStringLiteral("感谢您的反馈")}};
    // Comes after the insert, so the totals already include this answer. Any other value of
    // show_results, or none, leaves them out of the reply.
    if (const QString shown = record["show_results"].toString(); shown == "always" || shown == "after_vote")
        reply["results"] = results(survey);
    return reply;
}

Reply Surveys::dismiss(Request request) {
    const User user = sessions_.user(request);
    const QVariantMap survey = find(request.json()["survey_id"].toString());
    // Ignored when there is a row already, so a late dismissal does not wipe out an answer.
    database_.run("INSERT OR IGNORE INTO survey_answers (survey_id, user_id, created_at) VALUES (?, ?, ?)",
                  {survey["id"], user.id, timeText()});
    return QJsonObject{{"message", QStringLiteral("已跳过")}};
}

Reply Surveys::currentResults(Request request) {
    sessions_.user(request);
    const QVariantMap survey = find(request.arguments[0]);
    // A survey with "after_vote" is refused here even to those who have answered it; they get the
    // results once, in the reply to their answer.
    if (recordOf(survey)["show_results"] != "always")
        throw Refusal(403, QStringLiteral("结果暂不可见"));
    return results(survey);
}

// The rowid decides between answers of the same time. The join drops answers whose user no longer
// exists.
QList<QVariantMap> Surveys::answersTo(const QVariantMap& survey) const {
    return database_.rows("SELECT username, answer, survey_answers.created_at FROM survey_answers "
                          "JOIN users ON users.id = user_id WHERE survey_id = ? AND answer IS NOT NULL "
                          "ORDER BY survey_answers.created_at DESC, survey_answers.rowid DESC",
                          {survey["id"]});
}

Reply Surveys::list(Request) {
    QJsonArray all;
    for (const QVariantMap& row : database_.rows("SELECT * FROM surveys ORDER BY id DESC")) {
        QJsonObject record = recordOf(row);
        record["option_count"] = record["options"].toArray().size();
        // Counted through answersTo, so dismissals are not included; this costs one more query for
        // each survey.
        record["answer_count"] = answersTo(row).size();
        record["active"] = row["enabled"].toBool();
        if (const QString time = writtenTime(row["created_at"]); !time.isEmpty())
            record["created_at"] = time;
        all.append(record);
    }
    return QJsonObject{{"surveys", all}};
}

Reply Surveys::create(Request request) {
    QJsonObject survey = writtenSurvey(request.json());
    // The enabled column holds the state, so the key is not kept in the record as well.
    survey.remove("active");
    add(survey);
    return Reply(QJsonObject{{"message", QStringLiteral("调查已添加")}}, 201);
}

Reply Surveys::update(Request request) {
    const QVariantMap row = find(request.arguments[0]);
    const QJsonObject changes = request.json();
    // A change with question_type defines the survey anew: it starts from an empty record, so
    // title and question must come along and whatever is not sent is gone. Without it the sent
    // keys are laid over the stored record, and {"title": "x"} changes the title alone.
    const bool isDefined = changes.contains("question_type");
    // A new definition numbers its options afresh, which would shift the meaning of answers
    // already given. Dismissals do not stand in the way.
    if (isDefined && !answersTo(row).isEmpty())
        throw Refusal(409, QStringLiteral("已有回答，题型和选项不可修改"));
    QJsonObject survey = isDefined ? QJsonObject() : recordOf(row);
    for (auto change = changes.begin(); change != changes.end(); ++change)
        survey[change.key()] = change.value();
    // Only a new definition goes through writtenSurvey, which expects plain labels. The options of
    // a stored record are objects already, and reading those as strings would leave every label
    // empty.
    database_.run("UPDATE surveys SET record = ? WHERE id = ?",
                  {textOf(isDefined ? writtenSurvey(survey) : survey), row["id"]});
    return QJsonObject{{"message", QStringLiteral("调查已更新")}};
}

// Sets the state that the request names rather than flipping it, so sending it twice changes
// nothing more. A missing "active" reads as false and disables the survey.
Reply Surveys::toggle(Request request) {
    const QVariantMap row = find(request.arguments[0]);
    database_.run("UPDATE surveys SET enabled = ? WHERE id = ?",
                  {request.json()["active"].toBool(), row["id"]});
    return QJsonObject{{"message", QStringLiteral("状态已更新")}};
}

Reply Surveys::remove(Request request) {
    // find comes first so that an unknown id ends in a 404 and not in a delete that matches no
    // row.
    database_.run("DELETE FROM surveys WHERE id = ?", {find(request.arguments[0])["id"]});
    return QJsonObject{{"message", QStringLiteral("调查已删除")}};
}

Reply Surveys::answers(Request request) {
    const QVariantMap row = find(request.arguments[0]);
    const QJsonObject survey = recordOf(row);
    QJsonArray answers;
    for (const QVariantMap& given : answersTo(row)) {
        const QJsonObject answer = objectOf(given["answer"]);
        // A missing rating is an undefined value, which QJsonObject does not store: answers to
        // other kinds of question come without that key.
        answers.append(QJsonObject{{"username", given["username"].toString()},
                                   {"created_at", writtenTime(given["created_at"])},
                                   {"answer", answerText(survey, answer)},
                                   {"rating", answer["rating"]}});
    }
    return QJsonObject{{"answers", answers}, {"option_counts", results(row)["options"]}};
}

// Divides by the number of answers, not of votes, and gives shares from 0 to 1. The first demo
// survey, with the votes 1, 2, 2 and 3, has a total of 4 and the shares 0.25, 0.5 and 0.25. Where
// several options may be chosen, the shares can add up to more than 1. The demo ratings 5, 4 and 5
// average 14 / 3, about 4.67. Without answers, shares and average are 0 instead of a division by
// zero.
QJsonObject Surveys::results(const QVariantMap& survey) const {
    QHash<int, int> votes;
    int total = 0;
    double ratings = 0;
    for (const QVariantMap& row : answersTo(survey)) {
        const QJsonObject answer = objectOf(row["answer"]);
        ++total;
        ratings += answer["rating"].toInt();
        for (const QJsonValue& id : answer["option_ids"].toArray())
            ++votes[id.toInt()];
    }
    QJsonArray options;
    // Goes through the options of the survey and not through the votes, so an option that nobody
    // chose still appears, with a count of 0.
    for (const QJsonValue& option : recordOf(survey)["options"].toArray()) {
        const int count = votes.value(option["id"].toInt());
        options.append(QJsonObject{{"label", option["label"]},
                                   {"count", count},
                                   {"percent", total > 0 ? double(count) / total : 0}});
    }
    return {{"total", total},
            {"options", options},
            {"rating_avg", total > 0 ? ratings / total : 0},
            {"rating_count", total}};
}
