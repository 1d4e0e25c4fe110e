/*
 * Checks the texts of cards and screenings and the order of rooms without a service or a client.
 * Records are written as JSON and read against a fixed moment, so that words such as "今天" and "昨天"
 * come out the same on whatever day the tests run.
 */
#include "app/room/lobby/room_card.h"
#include "app/room/lobby/room_order.h"
#include "app/room/lobby/screenings_page.h"

#include <gtest/gtest.h>

namespace {

// The moment all relative times below are counted from.
const QDateTime now(QDate(2026, 3, 6), QTime(20, 0));
// The result is dereferenced unchecked, so the text has to be valid JSON.
Json json(const char* text) { return *parseJson(QByteArray(text)); }
RoomCard card(const char* text, bool isOwn = false) {
    return roomCard(json(text), isOwn, now, VideoSources());
}

} // namespace

TEST(RoomCards, SayWhatIsGoingOn) {
    // Episodes count from 0 in the record, so 2 is shown as the third; 75 seconds become 1:15.
    const RoomCard series = card(R"({"name": "湖边.S01.2026.mkv", "episode_count": 12, "current_episode": 2,
                                     "current_time": 75, "is_online": true, "online_users_count": 5})");
    EXPECT_EQ(series.detail, "第 3 / 12 集 · 看到 1:15");
    EXPECT_EQ(series.status, "5 人在房间里");
    // An empty tag gets the label of a plain video link, and the year is taken from the name. The
    // update lies one calendar day before now.
    const RoomCard film = card(R"({"name": "Movie.2019.mkv", "tag": "", "owner_username": "li",
                                   "updated_at": "2026-03-05T08:05:00"})");
    EXPECT_EQ(film.detail, "2019");
    EXPECT_EQ(film.sourceLabel, "视频链接");
    EXPECT_EQ(film.status, "来自 li · 昨天 08:05");
    // The name tells nothing but the episode, so it takes the place of a title.
    const RoomCard episode = card(R"({"name": "第01集", "tag": "quark", "is_online": true})");
    EXPECT_EQ(episode.title, "第01集");
    EXPECT_EQ(episode.detail, "");
    EXPECT_EQ(episode.status, "TA 在房间里");
    // With no name at all, the label of the source serves as the title.
    EXPECT_EQ(card("{}", true).title, "视频链接");
}

TEST(RoomCards, TellWhenSomethingLastHappened) {
    // The edges of each wording: 20 seconds ago and two hours ahead both read "刚刚", 59 minutes are
    // still counted, 12 hours on the same day give the time. The year appears only when it is
    // another one, and an unreadable date gives no text.
    const struct {
        const char *date, *label;
    } cases[] = {{"2026-03-06T19:59:40", "刚刚"},
                 {"2026-03-06T22:00:00", "刚刚"},
                 {"2026-03-06T19:01:00", "59 分钟前"},
                 {"2026-03-06T08:00:00", "今天 08:00"},
                 {"2026-01-02T08:00:00", "1月2日"},
                 {"2023-07-04T08:00:00", "2023/7/4"},
                 {"soon", ""}};
    for (const auto& [date, label] : cases)
        EXPECT_EQ(formatRoomUpdatedAt(date, now), label) << date;
}

TEST(RoomOrder, PutsLifeFirstAndUndatedRoomsLast) {
    // "live" has no date and still leads. "undated" has no date and "odd" an unreadable one; both
    // count as undated and keep their order.
    const Json rooms = json(R"([{"name": "undated"}, {"name": "old", "updated_at": "2026-03-01T08:00:00"},
                                {"name": "odd", "updated_at": "?"}, {"name": "new", "updated_at": "2026-03-05T08:00:00"},
                                {"name": "live", "is_online": true}])");
    QStringList names;
    for (const Json& room : sortedLobbyRooms(rooms))
        names.append(textAt(room, "name"));
    EXPECT_EQ(names, QStringList({"live", "new", "old", "undated", "odd"}));
}

TEST(Screenings, OpenTheirDoorsInTime) {
    const auto at = [](const char* time) {
        // Doors at 19:45, film from 20:00 to 21:35. The times asked for below fall before the
        // doors, between doors and start, during the film and after its end.
        Json record = json(R"({"title": "x", "room_code": "1", "open_at": "2026-03-06T19:45:00",
                               "start_at": "2026-03-06T20:00:00", "end_at": "2026-03-06T21:35:00"})");
        return readScreening(record, QDateTime(now.date(), QTime::fromString(time, "HH:mm")));
    };
    EXPECT_EQ(at("19:00").time, "今天 20:00 – 21:35");
    EXPECT_EQ(at("19:00").state, "19:45 开始入场");
    EXPECT_FALSE(at("19:00").isOpen);
    EXPECT_EQ(at("19:50").state, "可以入场了");
    EXPECT_EQ(at("20:30").state, "放映中");
    // Running does not close the doors: one can still come in.
    EXPECT_TRUE(at("20:30").isOpen);
    EXPECT_FALSE(at("22:00").isOpen);
}
