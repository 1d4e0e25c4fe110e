#pragma once

#include "app/chat/chat_draft.h"
#include "app/chat/chat_outbox.h"
#include "app/chat/chat_timeline_model.h"
#include "app/chat/room_reactions.h"

class AuthSession;
class Navigator;
class Notices;

/// The chat of one room: what is said, what the person writes, and the reactions. The room page owns it and
/// hands it the room's messages; what it sends goes through the channel.
class RoomChat : public QObject {
    Q_OBJECT
    QML_ELEMENT
    QML_UNCREATABLE("Owned by a room page")
    Q_PROPERTY(ChatTimelineModel* timeline READ timeline CONSTANT)
    Q_PROPERTY(ChatDraft* draft READ draft CONSTANT)
    Q_PROPERTY(RoomReactions* reactions READ reactions CONSTANT)
    /// Who is in the room, as a list of chatMember.
    Q_PROPERTY(QVariantList members READ members NOTIFY membersChanged)
    Q_PROPERTY(int memberCount READ memberCount NOTIFY membersChanged)
    /// What the person has said and the connection has not carried over yet, when that takes long.
    Q_PROPERTY(QStringList unsent READ unsent NOTIFY unsentChanged)
    Q_PROPERTY(QString ownerName READ ownerName NOTIFY ownerChanged)
    /// For a moment after the owner has come in.
    Q_PROPERTY(bool hasOwnerJoined READ hasOwnerJoined NOTIFY ownerChanged)

public:
    RoomChat(AppContext& context, RoomChannel& channel);

    void onChatMessage(const Json& frame);
    void onChatHistory(const Json& frame);
    void onReaction(const Json& frame) { reactions_.spawnFloatingReaction(frame); }

    void setOwnerName(const QString& name);
    /// Everybody who is online, as the room's socket tells it.
    void setMembers(const Json& users);
    void setShowsSystemMessages(bool shows) { timeline_.setShowsSystemMessages(shows); }

    Q_INVOKABLE void openStickerSheet() { pickSticker(); }
    Task<> pickSticker();
    void sendGifMessage(const QString& url);
    void sendLottieMessage(const QString& address, bool isNetwork, const QString& content = {});

    ChatTimelineModel* timeline() { return &timeline_; }
    ChatDraft* draft() { return &draft_; }
    RoomReactions* reactions() { return &reactions_; }
    QVariantList members() const;
    /// Who sees it is there, also before the service has named everybody.
    int memberCount() const { return std::max(1, int(members_.size())); }
    QStringList unsent() const { return outbox_.late(); }
    const QString& ownerName() const { return ownerName_; }
    bool hasOwnerJoined() const { return hasOwnerJoined_; }

signals:
    void membersChanged();
    void unsentChanged();
    void ownerChanged();
    /// Something is on its way; a text more than a sticker asks lists to show their newest row.
    void sent(bool isText);
    void memberJoined(const QString& name);
    void memberLeft(const QString& name);
    /// A line that somebody wrote, as it may fly over the picture.
    void lineArrived(const QString& text, const QString& name);
    /// For the person, over the room: a text, the name of its icon and its style.
    void noticed(const QString& text, const QString& icon, const QString& style);

private:
    bool sendChatText(const QString& text);
    void sendSticker(const Json& sticker, const QString& kind);
    /// Tells the person when it could not be sent.
    bool send(const Json& message, bool isText);
    void sendLostAgain(const ChatMessages& history);
    void tellNotSent();
    /// Also under an earlier name.
    bool isMine(const ChatMessage& message) const;
    void noticeComingAndGoing(const ChatMessage& message);
    void showOwnerJoinBanner();
    void setOwnerJoined(bool joined);

    AuthSession& session_;
    Navigator& navigator_;
    Notices& notices_;
    Clock& clock_;
    RoomChannel& channel_;
    ChatTimelineModel timeline_;
    ChatDraft draft_;
    ChatOutbox outbox_;
    RoomReactions reactions_;
    std::vector<ChatMember> members_;
    /// Of all who have been in the room; the addresses of others are guessed.
    QHash<QString, QString> pictures_;
    QString ownerName_;
    bool hasOwnerJoined_ = false;
    Timer ownerBanner_;
};
