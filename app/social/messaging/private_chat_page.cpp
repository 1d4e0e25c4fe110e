/*
 * Runs the page of one private chat: it takes the chat from the app-wide keeper when it opens and
 * gives it back when it is destroyed, so that lines on their way outlive the page. opened() sets
 * chat_, which stickers, mentions and the connection status use, so it has to come first. Block
 * state is read from the block record at each call and not stored here. The community rules are
 * put off until the service has let the person in, and come back at later visits until they are
 * accepted.
 */
#include "app/social/messaging/private_chat_page.h"

#include "app/core/quiet_moments.h"
#include "app/room/making/room_entry.h"
#include "app/social/block_record.h"
#include "app/social/messaging/private_chat_keeper.h"

namespace {

const QString rulesShownKey = QStringLiteral("community_rules_shown");

}

PrivateChatPage::~PrivateChatPage() {
    // A page that was never opened has no chat to give back.
    if (chat_)
        app<PrivateChatKeeper>().leave(std::move(chat_));
}

void PrivateChatPage::opened() {
    // The ids are doubles for QML and hold whole numbers exactly up to 2^53. Braces refuse a
    // narrowing conversion, hence the casts.
    chat_ = app<PrivateChatKeeper>().open(
        {qint64(chatId_), qint64(otherUserId_), otherUsername_, otherAvatarUrl_});
    rulesTimer_ = std::make_unique<Timer>(app<Clock>(), [this] { showCommunityRulesIfNeeded(); });
    rulesShown_ = app<Preferences>().boolean(rulesShownKey).value_or(false);
    auto& blocks = app<BlockRecord>();
    connect(&blocks, &BlockRecord::changed, this, &PrivateChatPage::blockChanged);
    // Connected before connectChat(), so that the first welcome is not missed. Another may follow
    // a reconnect, which is why the flag is looked at each time.
    connect(chat_.get(), &PrivateChat::welcomed, this, [this] {
        if (!rulesShown_)
            rulesTimer_->once(500ms);
    });
    blocks.check(otherUserId_);
    chat_->connectChat();
    emit chatChanged();
}

bool PrivateChatPage::theyBlockedMe() const { return app<BlockRecord>().theyBlockedMe(otherUserId_); }

bool PrivateChatPage::iBlockedThem() const { return app<BlockRecord>().iBlockedThem(otherUserId_); }

QString PrivateChatPage::blockText() const {
    // When both have blocked each other, the other person's block is the one that is told.
    return theyBlockedMe()  ? QStringLiteral("你已被该用户拉黑\n无法进行聊天")
           : iBlockedThem() ? QStringLiteral("该用户在你的黑名单中\n无法进行聊天")
                            : QString();
}

Task<> PrivateChatPage::pickSticker() {
    const QVariant answer = co_await app<Navigator>().open(QStringLiteral("StickerSheet"));
    const QVariantMap picked = answer.toMap();
    if (picked.isEmpty())
        co_return;
    const QString name = picked["name"].toString();
    // A pick with an "asset" goes out as an animation, any other by its "url" as a GIF.
    const bool isSent = picked.contains("asset")
                            ? chat_->sendAnimatedSticker(picked["asset"].toString(), name)
                            : chat_->sendGifSticker(picked["url"].toString(), name);
    if (!isSent)
        app<Notices>().showErrorToast(QStringLiteral("发送表情失败: 连接已断开"));
}

void PrivateChatPage::mentionSender(const QString& name) {
    // Adds to the end of what is typed: "hi " and the name Ann give "hi @Ann ", ready for the next
    // word.
    chat_->draft()->setText(chat_->draft()->text() + u'@' + name + u' ');
    app<Notices>().showSnackBar(QStringLiteral("已添加 @") + name, 1000);
}

// The code is taken by value, because the caller's string may be gone by the time the question is
// answered.
Task<> PrivateChatPage::confirmJoinRoom(QString roomCode) {
    if (roomCode.trimmed().isEmpty()) {
        app<Notices>().showErrorToast(QStringLiteral("房间码无效"));
        co_return;
    }
    Notices::Question question{.title = QStringLiteral("加入房间"),
                               .message = QStringLiteral("确定要加入房间 %1 吗？").arg(roomCode),
                               .confirmLabel = QStringLiteral("加入")};
    if (co_await app<Notices>().confirm(std::move(question)))
        joinRoomByCode(context(), roomCode);
}

Task<> PrivateChatPage::tellConnectionStatus() {
    // Read once, so that text, icon and the choice of dialog agree. While connecting this is
    // false, so the dialog offers a new connection then too; accepting it does nothing if the
    // socket is still busy or already connected.
    const bool isConnected = chat_->isConnected();
    const QString state = chat_->isConnecting() ? QStringLiteral("连接中...")
                          : isConnected         ? QStringLiteral("已连接")
                                                : QStringLiteral("连接已断开");
    Notices::Question status{.title = QStringLiteral("连接状态"),
                             .message =
                                 state + u'\n' +
                                 (isConnected ? QStringLiteral("消息传输正常，可以正常聊天。")
                                              : QStringLiteral("网络连接异常，消息可能无法及时送达。")),
                             .confirmLabel = QStringLiteral("确定"),
                             .icon = isConnected ? QStringLiteral("check_circle") : QStringLiteral("error")};
    if (isConnected) {
        co_await app<Notices>().inform(std::move(status));
        co_return;
    }
    // The old confirm label moves to the cancel button, and reconnecting takes its place.
    status.cancelLabel = std::exchange(status.confirmLabel, QStringLiteral("重新连接"));
    if (co_await app<Notices>().confirm(std::move(status)))
        chat_->connectChat();
}

Task<> PrivateChatPage::blockUser() {
    Task<bool> blocking =
        app<BlockRecord>().block(otherUserId_, otherUsername_, QStringLiteral("聊天中拉黑"));
    // When blocking did not succeed the page stays open.
    if (co_await blocking)
        emit finished();
}

Task<> PrivateChatPage::unblockUser() { co_await app<BlockRecord>().unblock(otherUserId_, otherUsername_); }

Task<> PrivateChatPage::showCommunityRulesIfNeeded() {
    auto& moments = app<QuietMoments>();
    co_await moments.handsRest();
    auto& preferences = app<Preferences>();
    // Looked up again after the wait, since the rules may have been accepted in the meantime.
    rulesShown_ = rulesShown_ || preferences.boolean(rulesShownKey).value_or(false);
    // Somebody may have left meanwhile, or opened something over the chat: the next visit shows them.
    const Route* top = app<Navigator>().top();
    const bool isCovered = top && top->name() != QLatin1String("PrivateChatPage");
    if (rulesShown_ || isShowingRules_ || isCovered)
        co_return;
    isShowingRules_ = true;
    // The task is held rather than awaited at once, so that holdHandsBack() is called between
    // opening the dialog and waiting for its answer.
    const Task<QVariant> answer = app<Navigator>().open(QStringLiteral("CommunityRulesDialog"));
    moments.holdHandsBack();
    const QVariant isRead = co_await answer;
    isShowingRules_ = false;
    // Closing the dialog without accepting stores nothing, so a later welcome brings it up again.
    if (!isRead.toBool())
        co_return;
    preferences.set(rulesShownKey, true);
    rulesShown_ = true;
}
