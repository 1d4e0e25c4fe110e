/*
 * Checks the values behind a chat without a server or a view, for the most part with tables of
 * inputs and expected results. line() and activity() build raw records, readAll() turns them into
 * messages, and rowsOf() writes a timeline as short words, so that a whole layout is compared at
 * once. The tests go from single messages through the timeline and its summaries to mentions.
 */
#include "app/chat/chat_timeline.h"
#include "app/chat/mentions.h"

#include <gtest/gtest.h>

/// What is pure in a chat: reading messages, rows, summaries, mentions.

namespace {

// The default time is the same for each record, so cases that give no time contain no pause.
Json line(const char* name, const char* text, const char* time = "2026-03-06T20:00:00") {
    return {{"username", name}, {"content", text}, {"timestamp", time}};
}
Json activity(const char* name, const char* text, const char* time = "2026-03-06T20:00:00") {
    Json record = line(name, text, time);
    record["is_system"] = true;
    return record;
}
ChatMessages readAll(const std::vector<Json>& records) {
    ChatMessages messages;
    for (const Json& record : records)
        messages.push_back(readChatMessage(record));
    return messages;
}

/// The rows in short: "time", "group 2", "alice first last".
QStringList rowsOf(const std::vector<Json>& records, bool showSystemMessages = true) {
    // A new walk for each call, so nothing from an earlier timeline reaches these rows.
    ChatTimelineWalk walk;
    QStringList rows;
    for (const ChatTimelineItem& item : buildChatTimeline(readAll(records), showSystemMessages, walk)) {
        if (std::holds_alternative<TimeSeparatorItem>(item))
            rows.append("time");
        else if (const auto* group = std::get_if<ActivityGroupItem>(&item))
            rows.append("group " + QString::number(group->activities.size()));
        else {
            // std::get throws for another kind of item, so a kind that is not handled here fails
            // the test and is not silently left out.
            const auto& run = std::get<MessageRunItem>(item);
            rows.append(run.message->username + (run.firstOfRun ? " first" : "") +
                        (run.lastOfRun ? " last" : ""));
        }
    }
    return rows;
}

} // namespace

TEST(ChatMessage, IsReadFromEveryShape) {
    // The address inside the app that the received path "assets/emoji/love.json" has to turn into.
    const char* love = "qrc:/qt/qml/Kivora/Ui/assets/animated_emojis/love.json";
    // What a case leaves out is expected to be empty or false.
    struct Case {
        Json record;
        QString text;
        QString sticker;
        bool isSystem = false;
        bool isSystemLine = false;
    };
    // Content that is itself a JSON object is unwrapped, while broken JSON and an array stay as
    // plain text, and a million letters are cut to 5000. The two system flags follow different
    // rules: true, 1 and "true" set both, "TRUE" and 2 set only isSystemLine, and "yes" sets
    // neither.
    const Case cases[] = {
        {line("a", "hi"), "hi"},
        {line("a", "{\"content\": \"inner\"}"), "inner"},
        {line("a", "{\"content\": "), "{\"content\": "},
        {line("a", "[1, 2]"), "[1, 2]"},
        {Json::object(), ""},
        {{{"content", 7}}, "7"},
        {line("a", std::string(1'000'000, 'x').c_str()), QString(5000, 'x')},
        {{{"type", "gif"}, {"content", ""}, {"url", "https://a.example/x.gif"}},
         "",
         "https://a.example/x.gif"},
        {line("a", "{\"type\": \"gif\", \"url\": \"http://a.example/x.gif\"}"), "", "http://a.example/x.gif"},
        {{{"type", "lottie"}, {"url", "assets/emoji/love.json"}}, "", love},
        {{{"type", "lottie"}, {"url", "https://a.example/x.json"}, {"is_network", true}},
         "",
         "https://a.example/x.json"},
        // Nobody makes another client open its files, or a network share.
        {{{"type", "lottie"}, {"url", "file:///etc/passwd"}}, ""},
        {{{"type", "lottie"}, {"url", "assets/emoji/../icon.json"}}, ""},
        {{{"type", "gif"}, {"url", "\\\\server\\share\\x.gif"}}, ""},
        {{{"is_system", true}}, "", "", true, true},
        {{{"is_system", 1}}, "", "", true, true},
        {{{"is_system", "true"}}, "", "", true, true},
        {{{"is_system", "TRUE"}}, "", "", false, true},
        {{{"is_system", 2}}, "", "", false, true},
        {{{"is_system", "yes"}}, ""},
    };
    for (const Case& one : cases) {
        // Cut to 200 characters, or a failure in the case with a million letters would fill the
        // output.
        SCOPED_TRACE(one.record.dump().substr(0, 200));
        const ChatMessagePtr message = readChatMessage(one.record);
        EXPECT_EQ(message->text, one.text);
        EXPECT_EQ(message->sticker, one.sticker);
        EXPECT_EQ(message->isSystem, one.isSystem);
        EXPECT_EQ(message->isSystemLine, one.isSystemLine);
    }
    // A fraction is cut off, and a text has to be a number from end to end. What gives no id
    // becomes 0, as does 1e300, which is far above the largest qint64 of about 9.2e18.
    const std::pair<Json, qint64> ids[] = {{42, 42},  {42.9, 42},   {"42", 42},
                                           {"4x", 0}, {nullptr, 0}, {1e300, 0}};
    for (const auto& [value, id] : ids)
        EXPECT_EQ(parseChatUserId(value), id) << value.dump();
}

TEST(ChatMessage, HistoryIsMergedOnceAndInOrder) {
    Json a = line("a", "1", "2026-03-06T20:00:00Z"), b = line("b", "2", "2026-03-06T20:01:00Z"),
         c = line("c", "3", "2026-03-06T20:02:00Z");
    // The id makes b and its changed copy one message, although their texts differ.
    b["id"] = 7;
    Json changed = b;
    changed["content"] = "from the history";
    // The second list is the history, and its text wins for the shared id. c is only in the first
    // list and a only in the second, yet both stay, in order of time. The line whose time cannot
    // be read is expected at the front.
    const ChatMessages merged =
        mergeChatHistory(readAll({b, c, line("d", "no time", "?")}), readAll({a, changed}));
    QStringList texts;
    for (const ChatMessagePtr& message : merged)
        texts.append(message->text);
    EXPECT_EQ(texts, QStringList({"no time", "1", "from the history", "3"}));
}

TEST(ChatMessage, AvatarsLieBesideTheOwnOne) {
    // The file name gets the number 42 in place of 7. The port is kept, while the query and the
    // folder "/a" before "avatars" are dropped. An own address that does not have this form gives
    // an empty result.
    const std::pair<const char*, const char*> cases[] = {
        {"https://img.example/avatars/user7_icon.jpg", "https://img.example/avatars/user42_icon.jpg"},
        {"http://img.example:8080/a/avatars/user7_icon.jpg?v=2",
         "http://img.example:8080/avatars/user42_icon.jpg"},
        {"https://img.example/me.jpg", ""},
        {"", ""},
    };
    for (const auto& [own, expected] : cases)
        EXPECT_EQ(chatAvatarUrl(42, own), expected) << own;
}

TEST(ChatTimeline, GroupsRunsActivitiesAndPauses) {
    struct Case {
        const char* name;
        std::vector<Json> records;
        QStringList rows;
        bool showSystemMessages = true;
    };
    // The second time is 4 * 60 + 59 = 299 seconds after the first, and the third is 300. That is
    // the border: 300 seconds end the run and bring a new time row, 299 do not.
    const char *start = "2026-03-06T20:00:00", *almost = "2026-03-06T20:04:59",
               *later = "2026-03-06T20:05:00";
    // A line without a time joins the run, and the pause is still measured across it. A line
    // earlier than the one before it brings no time row. Shown activities part a run even between
    // lines of one person, hidden ones leave it whole. Two lines without a name are not taken for
    // the same person, so each is a run of its own.
    const Case cases[] = {
        {"nothing", {}, {}},
        {"no time", {line("a", "1", "")}, {"a first last"}},
        {"299 s", {line("a", "1", start), line("a", "2", almost)}, {"time", "a first", "a last"}},
        {"300 s",
         {line("a", "1", start), line("a", "2", later)},
         {"time", "a first last", "time", "a first last"}},
        {"a line without a time between",
         {line("a", "1", start), line("a", "2", ""), line("a", "3", later)},
         {"time", "a first", "a last", "time", "a first last"}},
        {"earlier than the one before",
         {line("a", "1", later), line("b", "2", start)},
         {"time", "a first last", "b first last"}},
        {"a run of three",
         {line("a", "1"), line("a", "2"), line("a", "3")},
         {"time", "a first", "a", "a last"}},
        {"activities part a run",
         {line("a", "1"), activity("b", "加入了房间"), activity("b", "离开了房间"), line("a", "2")},
         {"time", "a first last", "group 2", "a first last"}},
        {"hidden ones do not",
         {activity("b", "加入了房间"), line("a", "1"), activity("b", "离开了房间"), line("a", "2")},
         {"time", "a first", "a last"},
         false},
        {"nobody is not the same as nobody",
         {{{"content", "1"}}, {{"content", "2"}}},
         {" first last", " first last"}},
    };
    for (const Case& one : cases)
        EXPECT_EQ(rowsOf(one.records, one.showSystemMessages), one.rows) << one.name;
}

TEST(ChatTimeline, ActivitiesAreToldInOneLine) {
    struct Case {
        std::vector<Json> records;
        QString summary;
        QString icon;
    };
    // Order counts: leaving and then joining is told as a return, joining and then leaving as a
    // leave. Of several seeks only the last position is told, and a text that fits no known form
    // is counted as another event. One kind alone has its own icon, while different kinds together
    // have "history". An activity without a name keeps its text and has the icon "notifications".
    const Case cases[] = {
        {{activity("a", "  加入了房间 ")}, "a 加入了房间", "person"},
        {{activity("", "a 加入了房间")}, "a 加入了房间", "notifications"},
        {{activity("a", "加入了房间"), activity("b", "加入了房间")}, "a、b 加入了房间", "person"},
        {{activity("a", "离开了房间"), activity("a", "加入了房间")}, "a 重新进入", "history"},
        {{activity("a", "加入了房间"), activity("a", "离开了房间")}, "a 离开了房间", "history"},
        {{activity("b", "我将进度调整到了 1:00"), activity("b", "我将进度调整到了 2:30")},
         "b 调整进度 · 最后到 2:30",
         "fast_forward"},
        {{activity("b", "我将进度调整到了 2:30"), activity("c", "我切换到第 3 集")},
         "进度到 2:30 · 切到第 3 集",
         "history"},
        {{activity("b", "我将播放速度调整为 1.5x")}, "b 将倍速调整为 1.5x", "speed"},
        {{activity("a", "加入了房间"), activity("", "晚安")}, "a 加入了房间 · 1 条其他动态", "history"},
        {{activity("a", "房主更新了视频内容为：湖"), activity("a", "房主更新了视频内容为：山")},
         "房主更新了视频",
         "movie"},
    };
    for (const Case& one : cases) {
        std::vector<ChatActivity> activities;
        for (const ChatMessagePtr& message : readAll(one.records))
            activities.push_back(parseChatActivity(message));
        EXPECT_EQ(summarizeChatActivities(activities), one.summary);
        EXPECT_EQ(chatActivityIcon(activities), one.icon) << one.summary.toStdString();
    }
}

TEST(ChatTimeline, LabelsSayTheDay) {
    // Handed in as a value, so the labels do not depend on the day on which the test runs.
    const QDate today(2026, 3, 8);
    // The day itself and the one before it are named by a word. Another day of the same year goes
    // without the year, and only an earlier year is written out.
    const std::pair<QDateTime, const char*> cases[] = {
        {{{2026, 3, 8}, {9, 5}}, "今天 09:05"},
        {{{2026, 3, 7}, {23, 59}}, "昨天 23:59"},
        {{{2026, 1, 2}, {18, 30}}, "1月2日 18:30"},
        {{{2024, 1, 2}, {8, 0}}, "2024年1月2日 08:00"},
    };
    for (const auto& [time, label] : cases)
        EXPECT_EQ(formatChatTimeLabel(time, today), label);
}

TEST(Mentions, AreFoundAtTheCursor) {
    struct Case {
        QString text;
        int cursor;
        std::optional<QString> query;
    };
    // The @ has to begin the text or follow a space, and the wide space counts as one: "a@b" gives
    // nothing. A space or a second @ before the cursor ends the match. The query reaches only to
    // the cursor, so "@alworld" at 3 gives "al". A lone @ gives an empty query, which is not the
    // same as no match.
    const Case cases[] = {
        {"@", 1, ""},    {"hi @al", 6, "al"},   {"a@b", 3, {}},         {"@a@b", 4, {}},
        {"@a b", 4, {}}, {"@alworld", 3, "al"}, {"你好　@小", 5, "小"}, {"hi @al", 2, {}},
    };
    for (const Case& one : cases) {
        const auto match = detectMentionAtCursor({one.text, one.cursor, one.cursor});
        EXPECT_EQ(match ? std::optional(match->query) : std::nullopt, one.query) << one.text.toStdString();
    }
    EXPECT_FALSE(detectMentionAtCursor({"@al", 1, 3})) << "a selection is no cursor";

    // "Tom" and "tom" count as one person, and the first spelling stays. "name" serves where
    // "username" is missing, and a null name is left out. "TO" finds names without regard to case,
    // so only "li" does not fit.
    const Json users{{{"username", "Tom"}},
                     {{"username", "tom"}},
                     {{"name", "tomoko"}},
                     {{"username", nullptr}},
                     {{"username", "li"}}};
    QStringList names;
    for (const ChatMember& member : suggestMentions(readChatMembers(users), "TO"))
        names.append(member.name);
    EXPECT_EQ(names, QStringList({"Tom", "tomoko"}));
}

TEST(Mentions, TakeThePlaceOfWhatWasTyped) {
    // The cursor at 9 stands behind "@al", which begins at 6. Those three characters give way to
    // "@alice " with its space, the new cursor is 6 + 7 = 13, and "world" behind it stays.
    const EditedText typed{"hello @alworld", 9, 9};
    EXPECT_EQ(completeMention(typed, *detectMentionAtCursor(typed), "alice"),
              (EditedText{"hello @alice world", 13, 13}));
    // A selection is not replaced: the mention goes to the end of the text, and the cursor to 4 +
    // 5 = 9. With a plain cursor at 1 it goes in right there, and the cursor moves to 1 + 5 = 6.
    EXPECT_EQ(insertMention({"xabx", 1, 3}, "bob"), (EditedText{"xabx@bob ", 9, 9}));
    EXPECT_EQ(insertMention({"ab", 1, 1}, "bob"), (EditedText{"a@bob b", 6, 6}));
}
