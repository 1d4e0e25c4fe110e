#pragma once

#include "app/chat/chat_draft.h"
#include "app/chat/chat_outbox.h"
#include "app/chat/chat_timeline_model.h"
#include "app/social/block_record.h"
#include "app/social/messaging/private_chat_socket.h"
#include "app/social/messaging/private_message_window.h"

/// Who somebody talks to.
struct ChatPartner {
    qint64 chatId = 0;
    qint64 userId = 0;
    QString name;
    QString avatarUrl;
};

/// What two people say to each other: the messages that are held, the line that is being written, and those
/// on their way. Owned by the page of the chat, and by PrivateChatKeeper once that is closed.
class PrivateChat : public QObject {
    Q_OBJECT
    QML_ELEMENT
    QML_UNCREATABLE("Owned by a PrivateChatPage")
    Q_PROPERTY(ChatTimelineModel* timeline READ timeline CONSTANT)
    Q_PROPERTY(ChatDraft* draft READ draft CONSTANT)
    /// What the person has said and the connection has not carried over yet, when that takes long.
    Q_PROPERTY(QStringList unsent READ unsent NOTIFY unsentChanged)
    Q_PROPERTY(bool isConnected READ isConnected NOTIFY connectionChanged)
    Q_PROPERTY(bool isConnecting READ isConnecting NOTIFY connectionChanged)
    Q_PROPERTY(bool historyLoaded READ historyLoaded NOTIFY historyChanged)
    Q_PROPERTY(bool loadingOlder READ loadingOlder NOTIFY historyChanged)
    /// Reading far back has pushed the newest messages out.
    Q_PROPERTY(bool hasNewer READ hasNewer NOTIFY historyChanged)

public:
    static constexpr int mostCharacters = 100;

    PrivateChat(AppContext& context, ChatPartner partner);

    const ChatPartner& partner() const { return partner_; }
    /// Who was signed in when it was opened.
    qint64 writerId() const { return writerId_; }
    /// Without one nothing that comes counts as read.
    void setHasReader(bool hasReader);
    /// Each line has arrived or come back.
    bool isSettled() const { return outbox_.isEmpty(); }

    Q_INVOKABLE void connectChat() { socket_.open(); }
    /// Lists ask for these when their reader comes near an end.
    Q_INVOKABLE void loadOlderMessages();
    Q_INVOKABLE void loadNewerMessages();
    Q_INVOKABLE void showNewest();

    /// These are false when nothing was sent. The person has been told unless the reason is plain to see.
    bool sendText(const QString& text);
    bool sendGifSticker(const QString& url, const QString& name);
    /// One of the built-in animations, or an address.
    bool sendAnimatedSticker(const QString& asset, const QString& name);

    ChatTimelineModel* timeline() { return &timeline_; }
    ChatDraft* draft() { return &draft_; }
    QStringList unsent() const { return outbox_.late(); }
    bool isConnected() const { return socket_.isConnected(); }
    bool isConnecting() const { return socket_.isConnecting(); }
    bool historyLoaded() const { return historyLoaded_; }
    bool loadingOlder() const { return asked_ && asked_->purpose == PageRequest::Older; }
    bool hasNewer() const { return window_.hasNewer(); }

signals:
    void connectionChanged();
    void historyChanged();
    void unsentChanged();
    /// The service has let the person in, for the first time or again.
    void welcomed();
    /// Something of one's own is on its way.
    void sent();
    /// Lists jump to their newest row.
    void newestShown();
    /// Before and after newer messages join those that are held: lists keep their place, even at their end.
    void extending();
    void extended();
    /// A message has come that is not in the list, since its reader is far back.
    void messageWaits();

private:
    struct PageRequest {
        enum Purpose { Rejoin, Older, Newer, Newest };
        int number = 1;
        Purpose purpose = Rejoin;
        /// Of one's own lines that went out before and have no answer yet.
        int linesBefore = 0;
    };

    void handleSocketMessage(const Json& frame);
    /// One at a time, and none before the service has let the person in.
    void askForPage(int number, PageRequest::Purpose purpose);
    /// Asks for the newest page, whatever else is on its way.
    void catchUp();
    void onPage(const Json& frame);
    void takePage(const PageRequest& asked, PrivateMessages page, bool hasMore);
    void rejoin(PrivateMessages page, bool hasMore);
    /// A request has its page or was refused.
    void onPageSettled(PageRequest::Purpose purpose);
    void onNewMessage(const Json& record);
    void onRefusal(const QString& reason);
    void onLost();

    void post(const Json& frame);
    void takeFromOutbox(const ChatMessage& arrived);
    /// A refused text stands before what was typed since.
    void giveBack(const QString& text);
    void showWindow();
    bool isOwn(const ChatMessage& message) const { return message.userId == writerId_; }
    /// They can write, so they have not blocked the person any more.
    void onTheirMessage();

    Notices& notices_;
    BlockRecord& blocks_;
    ChatPartner partner_;
    qint64 writerId_;
    PrivateChatSocket socket_;
    PrivateMessageWindow window_;
    ChatTimelineModel timeline_;
    ChatDraft draft_;
    ChatOutbox outbox_;
    std::optional<PageRequest> asked_;
    bool hasReader_ = true;
    bool isWelcome_ = false;
    /// Lists would ask for it again at once.
    int refusedPage_ = 0;
    /// The newest page is due.
    bool isBehind_ = false;
    bool historyLoaded_ = false;
    QString givenBack_;
};
