/*
 * Stores the chat of rooms in one table, a row for each line, with the line itself as compact
 * JSON. add() builds a line from what a client sent, stores it, trims old rows now and then and
 * hands the line back with its row id. The id is known only after the insert, so it is not in the
 * stored text, and history() puts it in again from the row. addDemo() uses both, and needs the
 * demo's room and users to exist before it runs.
 */
#include "service/rooms/room_chat.h"

#include <QJsonDocument>

namespace {

constexpr int longestText = 2000;

} // namespace

RoomChat::RoomChat(Database& database)
    : database_(database) {
    database_.table("room_messages", {"id INTEGER PRIMARY KEY AUTOINCREMENT",
                                      "room_id INTEGER NOT NULL REFERENCES rooms(id) ON DELETE CASCADE",
                                      "line TEXT NOT NULL"});
    // Trimming and history both look for the newest rows of one room, which this order of columns
    // finds without reading other rooms.
    database_.run("CREATE INDEX IF NOT EXISTS room_messages_of_room ON room_messages (room_id, id)");
}

QJsonObject RoomChat::add(qint64 roomId, const User& speaker, const QJsonValue& message, bool isSystem) {
    QJsonObject line;
    if (message.isString()) {
        // Longer text is cut, not refused. The count is in UTF-16 units, so 🍿 takes two of the
        // 2000.
        line["content"] = message.toString().left(longestText);
    } else {
        // Anything that is neither text nor an object becomes an empty object here and is turned
        // away below.
        const QJsonObject sticker = message.toObject();
        for (const char* key : {"type", "content", "url", "is_network", "name"})
            if (const QJsonValue value = sticker[QLatin1String(key)]; value.isString() || value.isBool())
                line[QLatin1String(key)] =
                    value.isString() ? QJsonValue(value.toString().left(longestText)) : value;
    }
    // A sticker with just a type or a name says nothing. The empty object tells the caller that no
    // row was written.
    if (line["content"].toString().isEmpty() && line["url"].toString().isEmpty())
        return {};
    line["username"] = speaker.username;
    line["user_id"] = speaker.id;
    line["is_system"] = isSystem;
    line["timestamp"] = timeText();
    const QByteArray text = QJsonDocument(line).toJson(QJsonDocument::Compact);
    const qint64 id = database_.run("INSERT INTO room_messages (room_id, line) VALUES (?, ?)",
                                    {roomId, QString::fromUtf8(text)});
    // Ids run on across the rooms, so the room whose line gets id 100, 200 and so on is trimmed.
    // OFFSET 500 finds its 501st newest row, which goes with everything older; with fewer rows the
    // subquery is NULL and nothing is deleted.
    if (id % 100 == 0)
        database_.run("DELETE FROM room_messages WHERE room_id = ? AND id <= (SELECT id FROM room_messages "
                      "WHERE room_id = ? ORDER BY id DESC LIMIT 1 OFFSET ?)",
                      {roomId, roomId, mostLines});
    line["id"] = id;
    return line;
}

QJsonArray RoomChat::history(qint64 roomId, int limit) const {
    QJsonArray lines;
    // The limit counts what people wrote, and system lines in between come along. With limit 2 and
    // the rows 1 said, 2 joined, 3 said, 4 left, 5 said, this picks 5 and 3, and the outer query
    // gives 3, 4 and 5. Where nobody has spoken, coalesce makes the bound 0.
    const QString spoken = "SELECT id FROM room_messages WHERE room_id = ? "
                           "AND NOT json_extract(line, '$.is_system') ORDER BY id DESC LIMIT ?";
    const QString newest = "SELECT id, line FROM room_messages WHERE room_id = ? "
                           "AND id >= coalesce((SELECT min(id) FROM (" +
                           spoken + ")), 0) ORDER BY id DESC LIMIT ?";
    // A negative LIMIT means no limit in SQLite, hence the lower bound of 1.
    for (const QVariantMap& row : database_.rows(newest, {roomId, roomId, std::max(limit, 1), mostLines})) {
        QJsonObject line = QJsonDocument::fromJson(row["line"].toString().toUtf8()).object();
        line["id"] = row["id"].toLongLong();
        lines.prepend(line);
    }
    return lines;
}

void RoomChat::addDemo() {
    const QString found =
        "SELECT rooms.id FROM rooms JOIN users ON users.id = owner_id WHERE username = 'demo' "
        "ORDER BY rooms.id LIMIT 1";
    const qint64 room = database_.row(found)["id"].toLongLong();
    // A missing room reads as id 0. System lines count as history too, so a room that was merely
    // entered gets no demo talk.
    if (!room || !history(room, 1).isEmpty())
        return;
    const std::pair<const char*, const char*> talk[] = {{"demo", "人到齐了吗？今晚看《湖上的夜晚》"},
                                                        {"xiaoyu", "到啦，爆米花也好了 🍿"},
                                                        {"xiaoyu", "灯我关了"},
                                                        {"demo", "那就开始，谁也别剧透"},
                                                        {"xiaoyu", "这个镜头好美，像我们去年去的那片湖"},
                                                        {"demo", "就是那儿！船夫说晚上能看到银河"},
                                                        {"xiaoyu", "下次放假再去一次吧 @demo"},
                                                        {"demo", "说定了"}};
    for (const auto& [name, text] : talk) {
        const QVariantMap speaker = database_.row("SELECT id FROM users WHERE username = ?", {name});
        add(room, {.id = speaker["id"].toLongLong(), .username = name}, QString::fromUtf8(text), false);
    }
}
