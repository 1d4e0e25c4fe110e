/*
 * Keeps private chats in three tables: the chat, a side for each of its two people, and the
 * messages. Routes and sockets share the same core: partner checks membership, add stores and
 * announces a message, page reads back and marks as read. Deleting a chat removes no messages; it
 * hides one side and moves its cleared_until up, and list, page and the unread counts show just
 * what lies above that id. The constructor also hooks into SocialGraph, so that a block clears the
 * chat for both people.
 */
#include "service/people/private_chats.h"

namespace {

// Both limits count UTF-16 units, as QString::size does, so an emoji may use up two.
constexpr int longestText = 100;
constexpr int longestContent = 4000;

/// Of a side, what waits to be read there.
const QString countUnread = "(SELECT count(*) FROM private_messages WHERE chat_id = mine.chat_id AND "
                            "sender_id != mine.user_id AND NOT is_read AND id > mine.cleared_until)";

/// As their chat is known, whoever of the two asks.
QString nameOf(qint64 one, qint64 other) {
    // People 7 and 3 give "3 7" whichever of them asks, so the UNIQUE column people holds a pair
    // to one chat.
    return QStringLiteral("%1 %2").arg(std::min(one, other)).arg(std::max(one, other));
}

void refuseUnsayable(const PrivateChats::Line& line) {
    static const QStringList types{"text", "gif", "lottie", "room_card"};
    if (!types.contains(line.type))
        throw Refusal(400, QStringLiteral("不支持的消息类型"));
    // Trimming serves the test alone; the content is stored with its spaces.
    if (line.content.trimmed().isEmpty())
        throw Refusal(400, QStringLiteral("消息内容不能为空"));
    if (line.content.size() > (line.type == "text" ? longestText : longestContent))
        throw Refusal(400, QStringLiteral("消息过长"));
}

} // namespace

PrivateChats::PrivateChats(HttpServer& server, Database& database, Sessions& sessions, SocialGraph& graph)
    : database_(database)
    , sessions_(sessions)
    , graph_(graph) {
    // AUTOINCREMENT ids start at 1, which leaves 0 free to mean that there is no chat.
    database_.table("private_chats", {"id INTEGER PRIMARY KEY AUTOINCREMENT", "people TEXT NOT NULL UNIQUE"});
    database_.table("private_chat_sides",
                    {"chat_id INTEGER NOT NULL REFERENCES private_chats(id) ON DELETE CASCADE",
                     "user_id INTEGER NOT NULL REFERENCES users(id) ON DELETE CASCADE",
                     "cleared_until INTEGER NOT NULL DEFAULT 0", "is_hidden INTEGER NOT NULL DEFAULT 0",
                     "PRIMARY KEY (chat_id, user_id)"});
    // AUTOINCREMENT matters here: ids grow and are not reused, so a later message is above every
    // cleared_until set before it.
    database_.table("private_messages",
                    {"id INTEGER PRIMARY KEY AUTOINCREMENT",
                     "chat_id INTEGER NOT NULL REFERENCES private_chats(id) ON DELETE CASCADE",
                     "sender_id INTEGER NOT NULL REFERENCES users(id) ON DELETE CASCADE",
                     "message_type TEXT NOT NULL", "content TEXT NOT NULL", "created_at TEXT NOT NULL",
                     "is_read INTEGER NOT NULL DEFAULT 0"});
    // Serves the searches within one chat by id: the newest message, those above cleared_until,
    // and the pages.
    database_.run("CREATE INDEX IF NOT EXISTS private_messages_of_chat ON private_messages (chat_id, id)");
    server.route("GET", "/api/social/chats", this, &PrivateChats::list);
    server.route("DELETE", "/api/social/chats/{}", this, &PrivateChats::remove);
    server.route("POST", "/api/social/chat/create", this, &PrivateChats::create);
    server.route("POST", "/api/social/chat/{}/send", this, &PrivateChats::send);
    server.route("GET", "/api/social/unread-count", this, &PrivateChats::unreadCount);
    // Without a chat find gives 0, and both clear calls then match no row.
    graph_.blocked = [this](qint64 userId, qint64 blockedId) {
        const qint64 chat = find(userId, blockedId);
        clear(chat, userId);
        clear(chat, blockedId);
    };
}

qint64 PrivateChats::find(qint64 userId, qint64 otherId) const {
    // No row means no id, which toLongLong turns into 0.
    return database_.row("SELECT id FROM private_chats WHERE people = ?", {nameOf(userId, otherId)})["id"]
        .toLongLong();
}

qint64 PrivateChats::open(qint64 userId, qint64 otherId) {
    if (const qint64 known = find(userId, otherId))
        return known;
    const qint64 chat =
        database_.run("INSERT INTO private_chats (people) VALUES (?)", {nameOf(userId, otherId)});
    // Both rows are needed: partner and list join one side to the other and would not find a chat
    // with a single side.
    for (const qint64 side : {userId, otherId})
        database_.run("INSERT INTO private_chat_sides (chat_id, user_id) VALUES (?, ?)", {chat, side});
    return chat;
}

qint64 PrivateChats::partner(qint64 chatId, qint64 userId) const {
    // Joins the asker's side to the one that is not his. An unknown chat and a chat of other
    // people both give no row, so the asker cannot tell them apart.
    const QVariantMap other =
        database_.row("SELECT theirs.user_id FROM private_chat_sides AS mine JOIN private_chat_sides AS "
                      "theirs ON theirs.chat_id = mine.chat_id AND theirs.user_id != mine.user_id "
                      "WHERE mine.chat_id = ? AND mine.user_id = ?",
                      {chatId, userId});
    if (other.isEmpty())
        throw Refusal(404, QStringLiteral("聊天不存在"));
    return other["user_id"].toLongLong();
}

QJsonObject PrivateChats::add(qint64 chatId, const User& sender, const Line& line) {
    // Comes first, so an outsider is refused before anything is looked up or written about the
    // message.
    const qint64 other = partner(chatId, sender.id);
    if (graph_.hasBlocked(other, sender.id))
        throw Refusal(403, QStringLiteral("你已被对方拉黑，无法发送消息"));
    if (graph_.hasBlocked(sender.id, other))
        throw Refusal(403, QStringLiteral("你已拉黑对方，无法发送消息"));
    refuseUnsayable(line);
    // A time given by the caller is kept, so a message can be older than its id suggests; pages go
    // by id, not by time.
    const QString time = line.time.isEmpty() ? timeText() : line.time;
    // Asked before the insert, so that the stored row and the announced message agree. With the
    // chat open at the other side, the message is born read and does not raise the unread count.
    const bool isRead = isOpen(chatId, other);
    const qint64 id = database_.run("INSERT INTO private_messages (chat_id, sender_id, message_type, "
                                    "content, created_at, is_read) VALUES (?, ?, ?, ?, ?, ?)",
                                    {chatId, sender.id, line.type, line.content, time, isRead});
    // Brings the chat back for both sides, also for one who deleted it. His cleared_until stays,
    // so he sees this message but not the old ones.
    database_.run("UPDATE private_chat_sides SET is_hidden = 0 WHERE chat_id = ?", {chatId});
    const QJsonObject message{{"id", id},
                              {"sender_id", sender.id},
                              {"sender_name", sender.username},
                              {"content", line.content},
                              {"message_type", line.type},
                              {"created_at", time},
                              {"is_read", isRead}};
    // Runs after the insert, because the listeners get the message with its id.
    said(chatId, message);
    return message;
}

QJsonObject PrivateChats::page(qint64 chatId, qint64 userId, int number, int size, bool marksRead) {
    // Where this side's view begins: messages up to cleared_until are left out of the pages.
    const QVariantMap side = database_.row(
        "SELECT cleared_until FROM private_chat_sides WHERE chat_id = ? AND user_id = ?", {chatId, userId});
    const QVariant from = side["cleared_until"];
    QJsonArray messages;
    bool hasMore = false;
    // Asks for one row more than the page holds, to learn whether older ones follow. With size 50,
    // page 2 skips 50 rows and asks for 51.
    for (const QVariantMap& row : database_.rows(
             "SELECT private_messages.*, username AS sender_name FROM private_messages JOIN users ON "
             "users.id = sender_id WHERE chat_id = ? AND private_messages.id > ? "
             "ORDER BY private_messages.id DESC LIMIT ? OFFSET ?",
             {chatId, from, size + 1, (number - 1) * size})) {
        // The extra row just sets has_more and is neither returned nor marked as read.
        if (messages.size() == size) {
            hasMore = true;
            break;
        }
        QJsonObject message = QJsonObject::fromVariantMap(row);
        message.remove("chat_id");
        message["is_read"] = row["is_read"].toBool();
        // Rows come newest first; prepending turns them round, so the page reads from old to new.
        messages.prepend(message);
    }
    // Marks what the other side wrote within this page; unread messages on older pages stay
    // unread. The range relies on the ascending order made above, and an empty page has no first
    // or last id to take. The answer was built before, so it still shows is_read as it was until
    // now.
    if (marksRead && !messages.isEmpty())
        database_.run(
            "UPDATE private_messages SET is_read = 1 WHERE chat_id = ? AND sender_id != ? AND "
            "NOT is_read AND id BETWEEN ? AND ?",
            {chatId, userId, messages.first()["id"].toInteger(), messages.last()["id"].toInteger()});
    return {{"messages", messages}, {"has_more", hasMore}};
}

void PrivateChats::moveMedia(const QString& oldOrigin, const QString& newOrigin) {
    // Text messages are left as people wrote them, even when they contain the old origin.
    database_.run("UPDATE private_messages SET content = replace(content, ?, ?) WHERE message_type != 'text'",
                  {oldOrigin, newOrigin});
}

Reply PrivateChats::list(Request request) {
    QJsonArray chats;
    // The inner select picks the newest message above cleared_until. The LEFT JOIN keeps a chat
    // that has none, with null as its last message; SQLite sorts nulls lowest, so such chats come
    // last. The asker's side must be called mine, since countUnread refers to it by that name.
    for (const QVariantMap& row : database_.rows(
             "SELECT mine.chat_id, users.id, username, avatar_url, content, private_messages.created_at, " +
                 countUnread +
                 " AS unread FROM private_chat_sides AS mine "
                 "JOIN private_chat_sides AS theirs ON theirs.chat_id = mine.chat_id AND theirs.user_id != "
                 "mine.user_id JOIN users ON users.id = theirs.user_id "
                 "LEFT JOIN private_messages ON private_messages.id = (SELECT max(id) FROM private_messages "
                 "WHERE chat_id = mine.chat_id AND id > mine.cleared_until) "
                 "WHERE mine.user_id = ? AND NOT mine.is_hidden "
                 "ORDER BY private_messages.created_at DESC, mine.chat_id DESC",
             {sessions_.user(request).id})) {
        const QJsonObject other{{"id", row["id"].toLongLong()},
                                {"username", row["username"].toString()},
                                {"avatar_url", QJsonValue::fromVariant(row["avatar_url"])}};
        chats.append(QJsonObject{{"chat_id", row["chat_id"].toLongLong()},
                                 {"other_user", other},
                                 {"last_message", QJsonValue::fromVariant(row["content"])},
                                 {"last_time", QJsonValue::fromVariant(row["created_at"])},
                                 {"unread_count", row["unread"].toInt()}});
    }
    return QJsonObject{{"chats", chats}};
}

Reply PrivateChats::create(Request request) {
    const User user = sessions_.user(request);
    const qint64 other = request.json()["other_user_id"].toInteger();
    // Oneself and an unknown id get the same answer. A missing other_user_id reads as 0.
    if (other == user.id || database_.row("SELECT 1 FROM users WHERE id = ?", {other}).isEmpty())
        throw Refusal(404, QStringLiteral("用户不存在"));
    if (graph_.hasBlocked(other, user.id))
        throw Refusal(403, QStringLiteral("对方已将你拉黑"));
    // The setting counts for new chats alone: two people who already have one may go on, even if
    // the other has since stopped taking private chats.
    if (!find(user.id, other) && !graph_.takesPrivateChats(other))
        throw Refusal(403, QStringLiteral("该用户暂时不接受私聊"));
    const qint64 chat = open(user.id, other);
    // Opens the asker's side again. If the other has deleted this chat, it stays hidden from him
    // until add stores a message.
    database_.run("UPDATE private_chat_sides SET is_hidden = 0 WHERE chat_id = ? AND user_id = ?",
                  {chat, user.id});
    return QJsonObject{{"chat_id", chat}};
}

Reply PrivateChats::send(Request request) {
    const User user = sessions_.user(request);
    const QJsonObject body = request.json();
    // A missing type counts as text, while missing content is refused by refuseUnsayable. The
    // sender gets the message as the answer here, besides what said passes on.
    return add(request.arguments[0].toLongLong(), user,
               {.type = body["message_type"].toString("text"), .content = body["content"].toString()});
}

Reply PrivateChats::remove(Request request) {
    const qint64 user = sessions_.user(request).id;
    const qint64 chat = request.arguments[0].toLongLong();
    // Called for its refusal; without it an outsider would be told that the chat was deleted
    // although clear had changed nothing.
    partner(chat, user);
    clear(chat, user);
    return QJsonObject{{"message", QStringLiteral("已删除")}};
}

void PrivateChats::clear(qint64 chatId, qint64 userId) {
    // Takes the highest id of the whole table, not of this chat, which works because ids are
    // shared by the chats. If this chat ends at 40 and the table at 90, cleared_until becomes 90
    // and the next message gets at least 91. In an empty table coalesce gives 0. The other side
    // still sees the messages.
    database_.run("UPDATE private_chat_sides SET is_hidden = 1, cleared_until = (SELECT coalesce(max(id), 0) "
                  "FROM private_messages) WHERE chat_id = ? AND user_id = ?",
                  {chatId, userId});
}

Reply PrivateChats::unreadCount(Request request) {
    // Hidden chats need no filter: clear raises cleared_until as it hides a side, and add shows it
    // again with the next message. For somebody without chats the sum is null, which coalesce
    // turns into 0.
    const QVariantMap sum =
        database_.row("SELECT coalesce(sum(" + countUnread +
                          "), 0) AS total FROM private_chat_sides AS mine WHERE user_id = ?",
                      {sessions_.user(request).id});
    return QJsonObject{{"total_unread", sum["total"].toInt()}};
}
