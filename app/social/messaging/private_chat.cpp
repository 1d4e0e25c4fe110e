#include "app/social/messaging/private_chat.h"

#include "app/social/messaging/message_filter.h"

PrivateChat::PrivateChat(AppContext& context, ChatPartner partner)
    : session_(context.get<AuthSession>())
    , notices_(context.get<Notices>())
    , partner_(std::move(partner))
    , socket_(context, partner_.chatId)
    , timeline_({[this](const ChatMessage& message) { return isOwn(message); },
                 [this](const ChatMessage&) { return partner_.avatarUrl; }},
                context.get<Clock>())
    , draft_([this](const QString& text) { return sendText(text); })
    , outbox_(context.get<Clock>())
    , outboxTimer_(context.get<Clock>(), [this] { emit unsentChanged(); }) {
    for (QObject* part : std::initializer_list<QObject*>{this, &timeline_, &draft_})
        QJSEngine::setObjectOwnership(part, QJSEngine::CppOwnership);
    connect(&socket_, &PrivateChatSocket::stateChanged, this, &PrivateChat::connectionChanged);
    connect(&socket_, &PrivateChatSocket::received, this, &PrivateChat::handleSocketMessage);
    connect(&socket_, &PrivateChatSocket::lost, this, &PrivateChat::onLost);
}

void PrivateChat::handleSocketMessage(const Json& frame) {
    const QString type = textAt(frame, "type");
    if (type == u"connected") {
        askForPage(1, PageRequest::Rejoin);
        emit welcomed();
    } else if (type == u"chat_history" || type == u"more_messages") {
        onPage(frame);
    } else if (type == u"new_message") {
        onNewMessage(valueAt(frame, "message"));
    } else if (type == u"error") {
        onRefusal(textAt(frame, "message", QStringLiteral("发生未知错误")));
    }
}

void PrivateChat::askForPage(int number, PageRequest::Purpose purpose) {
    if (asked_ || !isConnected())
        return;
    asked_ = {number, purpose, outbox_.count()};
    socket_.send({{"type", "get_messages"}, {"page", number}, {"per_page", PrivateMessageWindow::pageSize}});
    emit historyChanged();
}

void PrivateChat::loadOlderMessages() {
    if (historyLoaded_ && window_.hasOlder())
        askForPage(window_.olderPage(), PageRequest::Older);
}

void PrivateChat::loadNewerMessages() {
    if (hasNewer())
        askForPage(window_.newerPage(), PageRequest::Newer);
}

void PrivateChat::showNewest() {
    if (hasNewer())
        askForPage(1, PageRequest::Newest);
    else
        emit newestShown();
}

void PrivateChat::onPage(const Json& frame) {
    const std::optional<PageRequest> asked = std::exchange(asked_, std::nullopt);
    const Json& records = valueAt(frame, "messages");
    if (asked && records.is_array()) {
        PrivateMessages page = readPrivateMessages(records, partner_.name);
        const bool hasMore = boolAt(frame, "has_more");
        if (asked->purpose == PageRequest::Rejoin) {
            rejoin(std::move(page), hasMore);
        } else {
            const bool isJoined = window_.addPage(asked->number, page, hasMore);
            if (!isJoined && asked->purpose == PageRequest::Newest)
                window_.startWith(std::move(page), hasMore);
            const bool isExtended = asked->purpose == PageRequest::Newer;
            if (isExtended)
                emit extending();
            showWindow();
            if (isExtended)
                emit extended();
            if (asked->purpose == PageRequest::Newest)
                emit newestShown();
        }
    }
    emit historyChanged();
}

void PrivateChat::rejoin(PrivateMessages page, bool hasMore) {
    const PrivateMessageWindow::Rejoined result = window_.rejoin(std::move(page), hasMore);
    historyLoaded_ = true;
    showWindow();
    if (result.isReplaced)
        emit newestShown();
    if (!outbox_.hasLost())
        return;
    for (const PrivateMessage& message : result.news)
        if (isOwn(*message.shown))
            takeFromOutbox(*message.shown);
    for (const Json& frame : outbox_.takeLost())
        post(frame);
    emit unsentChanged();
}

void PrivateChat::onNewMessage(const Json& record) {
    if (!record.is_object())
        return;
    PrivateMessage message = readPrivateMessage(record, partner_.name);
    const ChatMessagePtr shown = message.shown;
    const bool isMine = isOwn(*shown);
    if (isMine) {
        takeFromOutbox(*shown);
        emit unsentChanged();
    }
    const bool wasFull = window_.messages().size() == PrivateMessageWindow::mostMessages;
    if (!window_.add(std::move(message))) {
        if (isMine)
            showNewest();
        else
            emit messageWaits();
    } else if (wasFull) {
        showWindow();
    } else {
        timeline_.append(shown);
    }
}

void PrivateChat::onRefusal(const QString& reason) {
    if (asked_ && asked_->linesBefore == 0) {
        asked_.reset();
        emit historyChanged();
    } else if (const ChatMessagePtr line = outbox_.takeOldest()) {
        if (asked_)
            --asked_->linesBefore;
        if (line->hasBubble())
            giveBack(line->text);
        emit unsentChanged();
    }
    notices_.showErrorToast(reason);
    emit refused(reason);
}

void PrivateChat::onLost() {
    asked_.reset();
    outbox_.lose();
    emit historyChanged();
    emit unsentChanged();
}

void PrivateChat::takeFromOutbox(const ChatMessage& arrived) {
    // Invitations come another way.
    if (arrived.isRoomCard())
        return;
    const int before = outbox_.count();
    outbox_.remove(arrived);
    if (asked_)
        asked_->linesBefore = std::max(0, asked_->linesBefore - (before - outbox_.count()));
}

void PrivateChat::giveBack(const QString& text) {
    QString typed = draft_.text();
    // Several lines may come back, one after the other.
    if (!typed.startsWith(givenBack_))
        givenBack_.clear();
    const QString line = text + u' ';
    typed.insert(givenBack_.size(), line);
    givenBack_ += line;
    draft_.setText(typed);
}

bool PrivateChat::sendText(const QString& text) {
    if (!isConnected())
        return false;
    if (text.size() > mostCharacters) {
        notices_.showErrorToast(
            QStringLiteral("消息长度不能超过%1字，当前%2字").arg(mostCharacters).arg(text.size()));
        return false;
    }
    if (isInappropriateMessage(text)) {
        notices_.showErrorToast(QStringLiteral("请注意文明用语，避免使用不当词汇"));
        return false;
    }
    post({{"type", "send_message"}, {"content", text}, {"message_type", "text"}});
    emit sent();
    return true;
}

bool PrivateChat::sendGifSticker(const QString& url, const QString& name) {
    if (!isConnected() || url.isEmpty())
        return false;
    post({{"type", "send_message"}, {"content", url}, {"message_type", "gif"}, {"gif_name", name}});
    emit sent();
    return true;
}

bool PrivateChat::sendAnimatedSticker(const QString& asset, const QString& name) {
    if (!isConnected() || asset.isEmpty())
        return false;
    post({{"type", "send_message"}, {"content", asset}, {"message_type", "lottie"}, {"lottie_name", name}});
    emit sent();
    return true;
}

void PrivateChat::post(const Json& frame) {
    if (outbox_.add(frame, readPrivateMessage(frame, {}).shown))
        socket_.send(frame);
    outboxTimer_.once(ChatOutbox::usualTime);
}

void PrivateChat::showWindow() {
    ChatMessages messages;
    for (const PrivateMessage& message : window_.messages())
        messages.push_back(message.shown);
    timeline_.replaceBy(std::move(messages));
}
