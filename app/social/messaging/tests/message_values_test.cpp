/*
 * Checks the window of held messages against made-up chats, and the readers of messages, cards and
 * friends against fixed values. In most window tests the text of a message is its number, so a gap
 * or a double shows as a wrong list of numbers. pageOf() cuts pages from the newest end as the
 * service does; the tests feed these, or ranges picked by hand, to rejoin() and addPage() and
 * compare what is held then.
 */
#include "app/chat/room_card_payload.h"
#include "app/social/messaging/conversation.h"
#include "app/social/messaging/friend_entry.h"
#include "app/social/messaging/message_filter.h"
#include "app/social/messaging/private_message_window.h"

#include <gtest/gtest.h>

namespace {

/// The messages of a whole chat, from the first one on.
PrivateMessages messages(int from, int to, bool hasIds = true) {
    Json records = Json::array();
    for (int number = from; number < to; ++number) {
        Json record{{"sender_id", 1}, {"content", std::to_string(number)}, {"is_read", number % 2 == 0}};
        if (hasIds)
            record["id"] = number;
        records.push_back(record);
    }
    return readPrivateMessages(records, "xiaoyu");
}
QStringList textsOf(const PrivateMessages& messages) {
    QStringList texts;
    for (const PrivateMessage& message : messages)
        texts.append(message.shown->text);
    return texts;
}
QStringList numbers(int from, int to) { return textsOf(messages(from, to)); }

/// As a service gives it that has `total` messages.
PrivateMessages pageOf(int number, int total, bool hasIds = true) {
    // Page 13 of 636 messages ends at 636 - 600 = 36 and holds 0 to 35; a page beyond the first
    // message comes out empty.
    const int end = std::max(0, total - (number - 1) * PrivateMessageWindow::pageSize);
    return messages(std::max(0, end - PrivateMessageWindow::pageSize), end, hasIds);
}

} // namespace

TEST(PrivateMessageWindowTest, ReadsBackAndForthWithoutGapOrDouble) {
    for (const bool hasIds : {true, false}) {
        PrivateMessageWindow window;
        int total = 600;
        EXPECT_TRUE(window.rejoin(pageOf(1, total, hasIds), true).isReplaced);
        const auto arrive = [&](int count) {
            for (int i = 0; i < count; ++i, ++total)
                window.add(messages(total, total + 1, hasIds).front());
        };
        int requests = 0;
        // In each round 3 messages come before the page does, so its content has shifted by 3:
        // page 2 brings 503 to 552 where 550 to 602 are held, which adds 47.
        while (window.hasOlder() && requests < 20) {
            const int number = window.olderPage();
            arrive(3); // before the answer
            ASSERT_TRUE(window.addPage(number, pageOf(number, total, hasIds), number * 50 < total));
            ++requests;
        }
        // Nine rounds fill the window to 500, and three more reach message 0 while 136 newer ones
        // are let go or not held, so 12 requests are just enough.
        EXPECT_LE(requests, 12);
        EXPECT_EQ(textsOf(window.messages()), numbers(0, 500));
        EXPECT_TRUE(window.hasNewer());
        arrive(1);
        EXPECT_EQ(textsOf(window.messages()), numbers(0, 500)) << "there would be a gap";

        // With 137 newer ones newerPage() asks for page 3, which overlaps by 13 and brings 37;
        // pages 2 and 1 bring 50 each. The limit on requests stops a loop that gets nowhere.
        while (window.hasNewer() && requests < 40) {
            const int number = window.newerPage();
            window.addPage(number, pageOf(number, total, hasIds), true);
            ++requests;
        }
        EXPECT_EQ(textsOf(window.messages()), numbers(total - 500, total));
        EXPECT_TRUE(window.hasOlder());
        arrive(1);
        EXPECT_EQ(textsOf(window.messages()), numbers(total - 500, total));
    }
}

TEST(PrivateMessageWindowTest, RejoinsWhereTheyMeet) {
    PrivateMessageWindow window;
    window.rejoin(messages(100, 150), true);
    const QString key = window.messages()[20].shown->key;

    // The ranges share 110 to 149, and index 10 here and index 20 in the window are both message
    // 120. Its key must outlast the join.
    PrivateMessages page = messages(110, 160);
    page[10].shown->isRead = true;
    PrivateMessageWindow::Rejoined result = window.rejoin(page, true);
    EXPECT_FALSE(result.isReplaced);
    EXPECT_EQ(textsOf(result.news), numbers(150, 160));
    EXPECT_EQ(textsOf(window.messages()), numbers(100, 160));
    EXPECT_EQ(window.messages()[20].shown->key, key) << "the row stays";
    EXPECT_TRUE(window.messages()[20].shown->isRead);

    EXPECT_TRUE(window.rejoin(messages(300, 350), true).isReplaced);
    EXPECT_EQ(textsOf(window.messages()), numbers(300, 350));

    const int barren = window.olderPage();
    // The page repeats what is held: grown is 0, and passedPage_ moves the next request from page
    // 2 to 3.
    window.addPage(barren, messages(300, 350), true);
    EXPECT_EQ(window.olderPage(), barren + 1) << "the same one again would bring nothing either";

    // Live ones may come before the first page.
    PrivateMessageWindow early;
    early.add(messages(49, 50).front());
    // The joined list is no longer than the page, which is how the window learns that nothing
    // older exists.
    early.rejoin(messages(0, 50), false);
    EXPECT_EQ(textsOf(early.messages()), numbers(0, 50));
    EXPECT_FALSE(early.hasOlder());
}

TEST(PrivateMessageWindowTest, KeepsAReaderWhoIsFarBackOverABreak) {
    PrivateMessageWindow window;
    window.rejoin(pageOf(1, 600), true);
    // Pages 2 to 12 go back to message 0; page 12 is the first to say that there is no more, and
    // leaves 0 to 499 held with 100 newer.
    while (window.hasOlder())
        window.addPage(window.olderPage(), pageOf(window.olderPage(), 600), window.olderPage() < 12);
    // The break brought 7 more. Message 599 is in the page, so the window stays and counts 107
    // newer ones.
    EXPECT_FALSE(window.rejoin(pageOf(1, 607), true).isReplaced);
    EXPECT_EQ(textsOf(window.messages()), numbers(0, 500));
    while (window.hasNewer())
        ASSERT_TRUE(window.addPage(window.newerPage(), pageOf(window.newerPage(), 607), true));
    EXPECT_EQ(textsOf(window.messages()), numbers(107, 607));
}

TEST(PrivateMessageWindowTest, FindsTheFirstMessagesThoughLaterOnesHaveGone) {
    PrivateMessageWindow window;
    window.rejoin(messages(10, 60), true);
    for (const PrivateMessage& message : messages(60, 70))
        window.add(message);
    // 60 are held, so page 2 is asked for, and its number alone would put the 3 messages at
    // positions 7 to 9 of the window. They match nothing there and go to the front.
    EXPECT_TRUE(window.addPage(window.olderPage(), messages(0, 3), false));
    EXPECT_EQ(textsOf(window.messages()), numbers(0, 3) + numbers(10, 70));
    EXPECT_FALSE(window.hasOlder());
}

TEST(PrivateMessageWindowTest, TwoEqualLinesOfOneMomentAreTwo) {
    const auto same = [](int count) {
        return readPrivateMessages(Json(Json::array_t(count, Json{{"content", "哈"}, {"sender_id", 1}})), {});
    };
    PrivateMessageWindow window;
    // Without ids all 100 are alike. Matching by content could take page 2 for the page that is
    // held; its position, -50, keeps them apart.
    window.rejoin(same(50), true);
    EXPECT_TRUE(window.addPage(2, same(50), false));
    EXPECT_EQ(window.messages().size(), 100u);
}

TEST(MessageValuesTest, ReadsAPrivateMessage) {
    const PrivateMessage card = readPrivateMessage(
        {{"sender_id", "7"}, {"message_type", "room_card"}, {"content", R"({"room_code":"520520"})"}},
        "xiaoyu");
    EXPECT_EQ(card.shown->userId, 7);
    EXPECT_EQ(card.shown->username, "xiaoyu");
    EXPECT_EQ(card.shown->roomCard().code, "520520");
    const struct {
        const char *type, *content, *sticker;
    } stickers[] = {
        {"lottie", "assets/emoji/love.json", "qrc:/qt/qml/Kivora/Ui/assets/animated_emojis/love.json"},
        {"lottie", "assets/../secret.json", ""},
        {"gif", "file:///etc/passwd", ""},
        {"gif", "https://a.example/x.gif", "https://a.example/x.gif"}};
    for (const auto& [type, content, sticker] : stickers)
        EXPECT_EQ(readPrivateMessage({{"message_type", type}, {"content", content}}, {}).shown->sticker,
                  sticker)
            << content;
}

TEST(MessageValuesTest, RefusesInappropriateMessages) {
    // The pairs mark the borders: a run of 20 equal characters passes and one of 21 does not, even
    // inside other text, and "HELLO" passes while "HELLO!" does not.
    const std::pair<QString, bool> cases[] = {{"你滚开", true},
                                              {"HELLO!", true},
                                              {"HELLO", false},
                                              {"123456", false},
                                              {"Hello there", false},
                                              {QString(21, u'啊'), true},
                                              {QString(20, u'啊'), false},
                                              {"你好", false},
                                              {"a" + QString(21, u'b') + "c", true}};
    for (const auto& [text, isRefused] : cases)
        EXPECT_EQ(isInappropriateMessage(text), isRefused) << text.toStdString();
}

TEST(MessageValuesTest, DescribesStickersInTheList) {
    // The whole text has to be the address: with words in front, or the scheme in capitals, the
    // same link is no sticker.
    const std::pair<const char*, bool> cases[] = {{"", false},
                                                  {"https://a.example/x.GIF?a=1", true},
                                                  {"assets/emoji/like.json", true},
                                                  {"https://a.example/film", true},
                                                  {"HTTPS://a.example/film", false},
                                                  {"看 https://a.example/film", false},
                                                  {"data:image/abc", true},
                                                  {"你好", false}};
    for (const auto& [text, isSticker] : cases)
        EXPECT_EQ(isStickerMessage(QString::fromUtf8(text)), isSticker) << text;
    const Json card{{"last_message", jsonText(RoomCardPayload::of({{"name", "客厅"}, {"room_code", "1"}}))}};
    EXPECT_EQ(readConversation(card, {}).preview, "【房间】客厅");
}

TEST(MessageValuesTest, RoomCardsGoThereAndBack) {
    const Json room{{"id", 3}, {"name", " 客厅 "}, {"room_code", "482913"}, {"current_members", 5}};
    // The text is compared as it stands, so the order of the fields counts as well as the trimmed
    // name and the renaming of current_members to member_count.
    EXPECT_EQ(jsonText(RoomCardPayload::of(room)),
              R"({"room_id":3,"room_name":"客厅","room_code":"482913","member_count":5})");
    const RoomCardPayload card = RoomCardPayload::read(jsonText(RoomCardPayload::of(room)));
    EXPECT_TRUE(card.isValid);
    EXPECT_EQ(card.memberCount, 5);
    // Each of these is no JSON object or has a field of the wrong type.
    for (const char* broken :
         {"", "[]", "no card", R"({"room_id":"3"})", R"({"member_count":"5"})", R"({"room_name":5})"})
        EXPECT_FALSE(RoomCardPayload::read(broken).isValid) << broken;
    EXPECT_EQ(RoomCardPayload::read("{}").name, "未命名房间");
}

TEST(MessageValuesTest, ReadsFriends) {
    // Two of the four are dropped: one has no other_user, one has chat_id 0. A blank name and a
    // missing last message are replaced by set texts, and a chat_id written as text is read all
    // the same.
    const auto partners =
        readChatPartners({{{"chat_id", "4"}, {"other_user", {{"id", 2}, {"username", " "}}}},
                          {{"chat_id", 5}},
                          {{"chat_id", 0}, {"other_user", {{"id", 3}}}},
                          {{"chat_id", 6},
                           {"other_user", {{"id", 4}, {"username", "may"}}},
                           {"last_message", "https://a.example/X.GIF?a"}}});
    ASSERT_EQ(partners.size(), 2u);
    EXPECT_EQ(partners[0].username, "未知用户");
    EXPECT_EQ(partners[0].note(), "暂无消息");
    EXPECT_EQ(partners[1].note(), "[表情]");
}
