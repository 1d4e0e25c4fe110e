/*
 * Runs the conversation with one partner over a socket. Incoming frames pass through
 * handleSocketMessage(): pages go into window_, which timeline_ then shows, and new lines are
 * added to both. One page request runs at a time, remembered in asked_. After each connect the
 * newest page is fetched first; only when that request is settled does outbox_ release the lines
 * that were held back.
 */
#include "app/social/messaging/private_chat.h"

#include "app/social/messaging/message_filter.h"

PrivateChat::PrivateChat(AppContext& context, ChatPartner partner)
    : notices_(context.get<Notices>())
    , blocks_(context.get<BlockRecord>())
    , partner_(std::move(partner))
    , writerId_(context.get<AuthSession>().userId())
    , socket_(context, partner_.chatId)
    , timeline_({[this](const ChatMessage& message) { return isOwn(message); },
                 [this](const ChatMessage&) { return partner_.avatarUrl; }},
                context.get<Clock>())
    , draft_([this](const QString& text) { return sendText(text); })
    , outbox_(context.get<Clock>(), [this] { emit unsentChanged(); }) {
    outbox_.hold();
    // These are no heap objects of the QML engine's own; without this its garbage collector could
    // delete them.
    for (QObject* part : std::initializer_list<QObject*>{this, &timeline_, &draft_})
        QJSEngine::setObjectOwnership(part, QJSEngine::CppOwnership);
    connect(&socket_, &PrivateChatSocket::stateChanged, this, &PrivateChat::connectionChanged);
    connect(&socket_, &PrivateChatSocket::received, this, &PrivateChat::handleSocketMessage);
    connect(&socket_, &PrivateChatSocket::lost, this, &PrivateChat::onLost);
}

void PrivateChat::setHasReader(bool hasReader) {
    // A page fetched without a reader carries mark_read = false, so the newest one is asked for
    // again when a reader arrives.
    if (std::exchange(hasReader_, hasReader) != hasReader)
        catchUp();
}

void PrivateChat::handleSocketMessage(const Json& frame) {
    const QString type = textAt(frame, "type");
    if (type == u"connected") {
        // Has to precede catchUp(), as askForPage() does nothing before the welcome.
        isWelcome_ = true;
        refusedPage_ = 0;
        catchUp();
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
    if (asked_ || !isWelcome_)
        return;
    // Also notes how many own lines went out before the request; onRefusal() needs the number to
    // tell whose error has come.
    asked_ = {number, purpose, outbox_.onTheirWay()};
    Json frame{{"type", "get_messages"}, {"page", number}, {"per_page", PrivateMessageWindow::pageSize}};
    if (!hasReader_)
        frame["mark_read"] = false;
    socket_.send(frame);
    emit historyChanged();
}

void PrivateChat::catchUp() {
    // A running request makes askForPage() return at once, so the wish is kept here and
    // onPageSettled() takes it up.
    isBehind_ = asked_.has_value();
    askForPage(1, PageRequest::Rejoin);
}

void PrivateChat::loadOlderMessages() {
    // A refused page is not asked for again until the next connect, which would otherwise repeat
    // the error on every scroll.
    if (historyLoaded_ && window_.hasOlder() && window_.olderPage() != refusedPage_)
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
    // Cleared first, so that the steps below can ask for another page. A page that nobody asked
    // for is dropped.
    const std::optional<PageRequest> asked = std::exchange(asked_, std::nullopt);
    if (!asked)
        return;
    if (const Json& records = valueAt(frame, "messages"); records.is_array())
        takePage(*asked, readPrivateMessages(records, partner_.name), flagAt(frame, "has_more"));
    onPageSettled(asked->purpose);
}

void PrivateChat::takePage(const PageRequest& asked, PrivateMessages page, bool hasMore) {
    if (asked.purpose == PageRequest::Rejoin) {
        rejoin(std::move(page), hasMore);
        return;
    }
    const bool isJoined = window_.addPage(asked.number, page, hasMore);
    // The newest page may not adjoin what is held after a long scroll back; then the window starts
    // afresh with it.
    if (!isJoined && asked.purpose == PageRequest::Newest)
        window_.startWith(std::move(page), hasMore);
    const bool isExtended = asked.purpose == PageRequest::Newer;
    if (isExtended)
        emit extending();
    showWindow();
    if (isExtended)
        emit extended();
    if (asked.purpose == PageRequest::Newest)
        emit newestShown();
}

void PrivateChat::rejoin(PrivateMessages page, bool hasMore) {
    const PrivateMessageWindow::Rejoined result = window_.rejoin(std::move(page), hasMore);
    historyLoaded_ = true;
    showWindow();
    if (result.isReplaced)
        emit newestShown();
    bool haveTheyWritten = false;
    for (const PrivateMessage& message : result.news) {
        // The line did arrive before the connection broke. It has to leave the outbox before
        // onPageSettled() releases the rest, or it would be sent twice.
        if (isOwn(*message.shown))
            outbox_.removeLost(*message.shown);
        else
            haveTheyWritten = true;
    }
    if (haveTheyWritten)
        onTheirMessage();
}

void PrivateChat::onPageSettled(PageRequest::Purpose purpose) {
    // Holds for a refused page too, so that an error does not keep the lines back. They go out
    // before catchUp() so that its request can count them.
    if (purpose == PageRequest::Rejoin)
        for (const Json& frame : outbox_.release())
            socket_.send(frame);
    if (isBehind_)
        catchUp();
    emit historyChanged();
}

void PrivateChat::onTheirMessage() {
    // Whoever writes may have lifted the block, so a recorded one is checked again.
    if (blocks_.theyBlockedMe(partner_.userId))
        blocks_.check(partner_.userId);
}

void PrivateChat::onNewMessage(const Json& record) {
    if (!record.is_object())
        return;
    PrivateMessage message = readPrivateMessage(record, partner_.name);
    const ChatMessagePtr shown = message.shown;
    const bool isMine = isOwn(*shown);
    // Such a line is shown under a passing key and stays out of window_; showWindow() replaces it
    // once the page is there.
    if (outbox_.isHeld()) {
        // The newest page, which is on its way, has this line too, among those that were missed.
        message.shown->key = QStringLiteral("early %1").arg(timeline_.messages().size());
        if (!hasNewer())
            timeline_.append(shown);
        return;
    }
    if (isMine)
        takeFromOutbox(*shown);
    else
        onTheirMessage();
    // Read before add(): a full window drops a line at its other end, so the whole timeline has to
    // be replaced rather than appended to.
    const bool wasFull = window_.messages().size() == PrivateMessageWindow::mostMessages;
    if (!window_.add(std::move(message))) {
        // The window does not reach the newest line. One's own message leads there; theirs is only
        // announced.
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
    // An error does not name its cause, so the order of sending decides. With two lines sent
    // before the page request, the first two errors belong to the lines and lower linesBefore from
    // 2 to 0; a third belongs to the page.
    if (asked_ && asked_->linesBefore == 0) {
        const PageRequest refused = *std::exchange(asked_, std::nullopt);
        if (refused.purpose == PageRequest::Older)
            refusedPage_ = refused.number;
        onPageSettled(refused.purpose);
    } else if (const ChatMessagePtr line = outbox_.takeOldest()) {
        if (asked_)
            --asked_->linesBefore;
        if (line->hasBubble())
            giveBack(line->text);
    }
    notices_.showErrorToast(reason);
    if (reason.contains(u"拉黑"))
        blocks_.check(partner_.userId);
}

void PrivateChat::onLost() {
    asked_.reset();
    isWelcome_ = false;
    isBehind_ = false;
    // What was on its way becomes lost, to be compared with the newest page in rejoin(); holding
    // then keeps all lines until that page is settled.
    outbox_.lose();
    outbox_.hold();
    emit historyChanged();
}

void PrivateChat::takeFromOutbox(const ChatMessage& arrived) {
    // Invitations come another way.
    if (arrived.isRoomCard())
        return;
    const int before = outbox_.onTheirWay();
    outbox_.remove(arrived);
    // A confirmed line can no longer be refused, so it stops counting as one before the request.
    // The limit of 0 covers lines sent after it.
    if (asked_)
        asked_->linesBefore = std::max(0, asked_->linesBefore - (before - outbox_.onTheirWay()));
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
    if (!isConnected()) {
        notices_.showErrorToast(QStringLiteral("发送消息失败: 连接已断开"));
        return false;
    }
    // Counts UTF-16 units, so many an emoji counts as two.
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
    // While the outbox is held the frame only waits there, and onPageSettled() sends it later.
    if (outbox_.add(frame, readPrivateMessage(frame, {}).shown))
        socket_.send(frame);
}

void PrivateChat::showWindow() {
    ChatMessages messages;
    for (const PrivateMessage& message : window_.messages())
        messages.push_back(message.shown);
    timeline_.replaceBy(std::move(messages));
}
