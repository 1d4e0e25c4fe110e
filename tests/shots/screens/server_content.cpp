/*
 * Lists the pictures of activities, announcements and surveys. Announcements are built by
 * readAnnouncement from the fields the service would send, then passed to the pages as arguments;
 * one picture instead has the Announcements object of the context refresh itself. The surveys
 * share one set of data and differ in the question type alone.
 */
#include "tests/shots/shots.h"

#include "app/server_content/announcements/announcement.h"
#include "app/server_content/announcements/announcements.h"

#include <QDateTime>

namespace {

// Three cases for the layout: a text with Markdown, a plain one, and a title too long for one
// line.
QVariantList announcements() {
    const std::pair<const char*, const char*> texts[] = {
        {"周五电影夜：湖上的夜晚",
         "## 晚上八点开场\n\n带上好朋友，房间码 `520520`。\n\n- 迟到也能跟上\n- 片尾之后**投票**选下一部"},
        {"语音聊天来了", "进房间后点一下麦克风。"},
        {"一个很长很长的标题，长到一行肯定放不下，看看它会不会好好地结束", "短短一句。"}};
    QVariantList list;
    const char* const types[] = {"notice", "feature", "update"};
    // The bound, texts and types go together: a fourth announcement needs an entry in both arrays
    // and a 4 here. Ids run downwards, so index 0 gets id 3 and the last gets id 1. The day is
    // passed in as a fixed one, four days after created_at, which keeps the pictures the same
    // whenever they are taken.
    for (int index = 0; index < 3; ++index)
        list.append(QVariant::fromValue(readAnnouncement({{"id", 3 - index},
                                                          {"type", types[index]},
                                                          {"title", texts[index].first},
                                                          {"content", texts[index].second},
                                                          {"created_at", "2026-12-20T10:00:00Z"}},
                                                         QDate(2026, 12, 24))));
    return list;
}

// The options are sent for every type, also for a rating or a text. Results are set to show
// always.
QVariantMap survey(const QString& type) {
    return {{"survey", QVariantMap{{"id", 1},
                                   {"title", "帮我们选下一部"},
                                   {"question", "周五晚上想看什么？"},
                                   {"question_type", type},
                                   {"show_results", "always"},
                                   {"options", QVariantList{QVariantMap{{"id", 1}, {"label", "老电影"}},
                                                            QVariantMap{{"id", 2}, {"label", "动画"}},
                                                            QVariantMap{{"id", 3}, {"label", "纪录片"}}}}}}};
}

const ScreensOfFeature screens([]() -> std::vector<Shot> {
    const QVariantMap list{{"announcements", announcements()}};
    // A copy, so that the start position reaches the reader and not the list page, which takes the
    // map above unchanged.
    QVariantMap reader = list;
    reader["start"] = 0;
    return {
        {.name = "activity", .page = "ActivityPage", .arguments = {{"configKey", "friday-night"}}},
        {.name = "activity-gone", .page = "ActivityPage", .arguments = {{"configKey", "gone"}}},
        {.name = "announcements", .page = "AnnouncementListPage", .arguments = list},
        {.name = "announcement-reader", .page = "AnnouncementViewerPage", .arguments = reader},
        {.name = "announcement-detail",
         .page = "AnnouncementDetailSheet",
         .arguments = {{"announcement", announcements().first()}}},
        {.name = "announcements-all",
         .page = "AllAnnouncementsSheet",
         .prepare = [](AppContext& context) { context.get<Announcements>().refresh(); }},
        {.name = "survey-single", .page = "SurveySheet", .arguments = survey("single")},
        {.name = "survey-multi", .page = "SurveySheet", .arguments = survey("multi")},
        {.name = "survey-rating", .page = "SurveySheet", .arguments = survey("rating")},
        {.name = "survey-text", .page = "SurveySheet", .arguments = survey("text")},
    };
});

} // namespace
