#pragma once

#include "app/core/screen.h"
#include "app/social/messaging/private_chat.h"

/// State of the page on which two people write to each other. Owned by its view.
class PrivateChatPage : public Screen {
    Q_OBJECT
    QML_ELEMENT
    // QML knows no larger whole numbers.
    Q_PROPERTY(double chatId MEMBER chatId_ NOTIFY argumentsChanged)
    Q_PROPERTY(double otherUserId MEMBER otherUserId_ NOTIFY argumentsChanged)
    Q_PROPERTY(QString otherUsername MEMBER otherUsername_ NOTIFY argumentsChanged)
    Q_PROPERTY(QString otherAvatarUrl MEMBER otherAvatarUrl_ NOTIFY argumentsChanged)
    Q_PROPERTY(PrivateChat* chat READ chat NOTIFY chatChanged)
    Q_PROPERTY(bool iBlockedThem READ iBlockedThem NOTIFY blockChanged)
    /// Why nobody can write here; empty while they can.
    Q_PROPERTY(QString blockText READ blockText NOTIFY blockChanged)

public:
    ~PrivateChatPage() override;

    PrivateChat* chat() const { return chat_.get(); }
    bool theyBlockedMe() const;
    bool iBlockedThem() const;
    QString blockText() const;
    bool rulesShown() const { return rulesShown_; }

    Q_INVOKABLE void openStickerSheet() { pickSticker(); }
    Task<> pickSticker();
    Q_INVOKABLE void mentionSender(const QString& name);

    /// A card's button.
    Q_INVOKABLE void askToJoin(const QString& roomCode) { confirmJoinRoom(roomCode); }
    Task<> confirmJoinRoom(QString roomCode);

    Q_INVOKABLE void showConnectionStatus() { tellConnectionStatus(); }
    Task<> tellConnectionStatus();
    Q_INVOKABLE void block() { blockUser(); }
    Q_INVOKABLE void unblock() { unblockUser(); }
    Task<> blockUser();
    Task<> unblockUser();

    Task<> showCommunityRulesIfNeeded();

signals:
    void argumentsChanged();
    void chatChanged();
    void blockChanged();
    /// There is nothing left to do here.
    void finished();

protected:
    void opened() override;

private:
    double chatId_ = 0;
    double otherUserId_ = 0;
    QString otherUsername_;
    QString otherAvatarUrl_;
    std::unique_ptr<PrivateChat> chat_;
    std::unique_ptr<Timer> rulesTimer_;
    bool rulesShown_ = false;
    bool isShowingRules_ = false;
};
