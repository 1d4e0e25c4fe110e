/*
 * Joins a room's timeline, draft, outbox and reactions to its channel. Frames that come in are
 * turned into messages, clear what they confirm from the outbox and go to the timeline; system
 * lines also yield the signals for coming and going. What the person sends passes through send(),
 * which refuses while the channel is closed and otherwise lets the outbox decide whether the frame
 * goes out now. After a lost connection the next history settles which of the person's messages
 * still have to be sent.
 */
#include "app/chat/room_chat.h"

#include "app/core/auth_session.h"
#include "app/core/notices.h"
#include "platform/text/log.h"
#include "platform/text/regex_text.h"

namespace {

constexpr int mostCharacters = 300;

/// The name before the phrase, for lines that say it themselves.
QString nameBefore(const QString& line, const QString& phrase) {
    // The lazy group takes the shortest name before the whitespace; without a match the result is
    // empty. The phrase goes into the pattern as it is, so it must hold no regex characters.
    return browserRegex(QStringLiteral("^(.+?)\\s+") + phrase).match(line).captured(1);
}

} // namespace

// The callbacks capture `this`, and `pictures_` is declared after `timeline_`, so they may run
// only once construction is over.
RoomChat::RoomChat(AppContext& context, RoomChannel& channel)
    : session_(context.get<AuthSession>())
    , navigator_(context.get<Navigator>())
    , notices_(context.get<Notices>())
    , clock_(context.get<Clock>())
    , channel_(channel)
    , timeline_({[this](const ChatMessage& message) { return session_.isSignedIn() && isMine(message); },
                 [this](const ChatMessage& message) {
                     // A picture that the room has told wins over the address made from the user
                     // id.
                     const auto known = pictures_.constFind(message.username);
                     return known != pictures_.cend() ? *known
                                                      : chatAvatarUrl(message.userId, session_.avatarUrl());
                 }},
                clock_)
    , draft_([this](const QString& text) { return sendChatText(text); })
    , outbox_(clock_, [this] { emit unsentChanged(); })
    , reactions_(context.get<ReactionSettings>(), channel)
    , ownerBanner_(clock_, [this] { setOwnerJoined(false); }) {
    // These objects live and die with the chat, so the QML engine must not delete them.
    for (QObject* part : std::initializer_list<QObject*>{this, &timeline_, &draft_, &reactions_})
        QJSEngine::setObjectOwnership(part, QJSEngine::CppOwnership);
    connect(&reactions_, &RoomReactions::notSent, this, &RoomChat::tellNotSent);
    connect(&channel, &RoomChannel::lost, this, [this] { outbox_.lose(); });
}

bool RoomChat::isMine(const ChatMessage& message) const {
    // An id of 0 stands for no id and must not match; otherwise the id finds the person's lines
    // under another name.
    return message.username == session_.username() ||
           (message.userId != 0 && message.userId == session_.userId());
}

void RoomChat::onChatMessage(const Json& frame) {
    const Json& sent = valueAt(frame, "message");
    if (!sent.is_object() && !sent.is_string())
        return;
    // A message may be a bare string; it is wrapped into a record with the frame's user name and
    // the present time, so that one reader handles both forms.
    const ChatMessagePtr message = readChatMessage(
        sent.is_object() ? sent
                         : Json{{"username", textAt(frame, "username", QStringLiteral("系统消息"))},
                                {"content", sent},
                                {"timestamp", clock_.now().toString(Qt::ISODateWithMs)},
                                {"is_system", false}});
    // The person's own line coming back shows that it arrived, so the outbox lets go of it.
    if (isMine(*message) && !message->isSystemLine)
        outbox_.remove(*message);
    timeline_.append(message);
    if (message->isSystem)
        noticeComingAndGoing(*message);
    else if (sent.is_object() && message->form == ChatMessage::Form::Text && !message->isSystemLine &&
             !message->text.isEmpty())
        emit lineArrived(message->text, message->username);
}

void RoomChat::onChatHistory(const Json& frame) {
    const Json& records = valueAt(frame, "messages");
    if (!records.is_array())
        return;
    logLine(QStringLiteral("收到聊天历史数据: %1 条消息").arg(records.size()));
    ChatMessages history;
    for (const Json& record : records)
        if (record.is_object())
            history.push_back(readChatMessage(record));
    // Has to come before the merge: sendLostAgain() tells new messages by their absence from the
    // timeline, and after merging none would be absent.
    if (outbox_.isHeld())
        sendLostAgain(history);
    timeline_.mergeHistory(history);
}

void RoomChat::sendLostAgain(const ChatMessages& history) {
    QSet<QString> known;
    for (const ChatMessagePtr& message : timeline_.messages())
        known.insert(message->key);
    // An own message that is in the history but not yet in the timeline did arrive before the
    // connection broke. It is taken out of the outbox first, or it would be sent twice.
    for (const ChatMessagePtr& message : history)
        if (isMine(*message) && !message->isSystemLine && !known.contains(message->key))
            outbox_.removeLost(*message);
    for (const Json& frame : outbox_.release())
        channel_.send(frame);
}

void RoomChat::noticeComingAndGoing(const ChatMessage& message) {
    const QString& line = message.text;
    if (line.contains(u"加入了房间")) {
        // The banner is for the others: the owner does not get it for coming in.
        if (!message.username.isEmpty() && message.username == ownerName_ &&
            ownerName_ != session_.username())
            showOwnerJoinBanner();
        const QString name =
            !message.username.isEmpty() ? message.username : nameBefore(line, QStringLiteral("加入了房间"));
        if (!name.isEmpty())
            emit memberJoined(name);
    }
    // Stops at the first word that yields a name, so a line with two of these words tells of one
    // leaving only.
    for (const char16_t* word : {u"离开", u"left", u"退出"}) {
        const QString phrase = QString::fromUtf16(word);
        if (!line.contains(phrase))
            continue;
        const QString name = !message.username.isEmpty() ? message.username : nameBefore(line, phrase);
        if (name.isEmpty())
            continue;
        emit memberLeft(name);
        break;
    }
}

void RoomChat::showOwnerJoinBanner() {
    setOwnerJoined(true);
    // The timer's callback, set in the constructor, takes the banner down again after two seconds.
    ownerBanner_.once(2s);
}

void RoomChat::setOwnerJoined(bool joined) {
    hasOwnerJoined_ = joined;
    emit ownerChanged();
}

void RoomChat::setOwnerName(const QString& name) {
    ownerName_ = name;
    emit ownerChanged();
}

void RoomChat::setMembers(const Json& users) {
    members_ = readChatMembers(users);
    // Entries are added or replaced but not removed, so lines of people who have left keep their
    // picture. The copy shows whether anything changed, which spares the timeline a needless
    // refresh.
    const QHash<QString, QString> before = pictures_;
    for (const ChatMember& member : members_)
        pictures_[member.name] = member.avatarUrl;
    if (pictures_ != before)
        timeline_.refresh();
    draft_.setMembers(members_);
    emit membersChanged();
}

QVariantList RoomChat::members() const {
    QVariantList all;
    for (const ChatMember& member : members_)
        all.append(QVariant::fromValue(member));
    return all;
}

bool RoomChat::sendChatText(const QString& text) {
    // size() counts UTF-16 units, so an emoji such as "😂" takes two: 150 of them just fit, 151
    // make 302 and are refused.
    if (text.size() <= mostCharacters)
        return send(text, true);
    notices_.showSnackBar(QStringLiteral("消息内容不能超过%1个字符").arg(mostCharacters), 2000);
    return false;
}

bool RoomChat::send(const Json& message, bool isText) {
    if (!channel_.isOpen()) {
        tellNotSent();
        return false;
    }
    const Json frame{{"type", "chat_message"}, {"message", message}};
    // The outbox gets the frame to send and the message in readable form, to know it again when it
    // comes back. When add() answers false the frame is not sent here, yet it counts as accepted:
    // `sent` is emitted and the result is true.
    if (outbox_.add(frame, readChatMessage(message.is_object() ? message : Json{{"content", message}})))
        channel_.send(frame);
    emit sent(isText);
    return true;
}

void RoomChat::tellNotSent() {
    emit noticed(QStringLiteral("发送失败，请重试"), QStringLiteral("error"), QStringLiteral("error"));
}

Task<> RoomChat::pickSticker() {
    const QVariant answer = co_await navigator_.open(QStringLiteral("StickerSheet"));
    const QVariantMap picked = answer.toMap();
    // An asset means a built-in animation, anything else a GIF. A sheet closed without a choice
    // gives an empty address, which sendGifMessage() drops.
    if (picked.contains("asset"))
        sendLottieMessage(picked["asset"].toString(), false, picked["name"].toString());
    else
        sendGifMessage(picked["url"].toString());
}

void RoomChat::sendGifMessage(const QString& url) {
    if (!url.isEmpty())
        sendSticker({{"type", "gif"}, {"url", url}}, QStringLiteral("GIF"));
}

void RoomChat::sendLottieMessage(const QString& address, bool isNetwork, const QString& content) {
    sendSticker({{"type", "lottie"},
                 {"content", content.isEmpty() ? QStringLiteral("发送了一个动画") : content},
                 {"url", address},
                 {"is_network", isNetwork},
                 {"timestamp", clock_.now().toString(Qt::ISODateWithMs)},
                 {"username", session_.username()}},
                QStringLiteral("Lottie"));
}

void RoomChat::sendSticker(const Json& sticker, const QString& kind) {
    // send() has already told the person, so this only adds a log line.
    if (!send(sticker, false))
        logLine(QStringLiteral("发送 %1 消息失败: 房间未连接").arg(kind));
}
