#pragma once

#include "app/core/screen.h"
#include "app/social/messaging/friend_entry.h"
#include "app/ui/lists/paged_list.h"

#include <QSet>

/// State of the page that sends a room to several friends ("分享给好友"). Owned by its view, which closes
/// with true once everybody has it.
class ShareToFriendsSheet : public Screen {
    Q_OBJECT
    QML_ELEMENT
    Q_PROPERTY(QVariantMap room MEMBER room_ NOTIFY roomChanged)
    Q_PROPERTY(QString roomName READ roomName NOTIFY roomChanged)
    /// Code, visibility and how many are in it.
    Q_PROPERTY(QString roomFacts READ roomFacts NOTIFY roomChanged)
    Q_PROPERTY(QString roomOwner READ roomOwner NOTIFY roomChanged)
    Q_PROPERTY(QString roomThumbnailUrl READ roomThumbnailUrl NOTIFY roomChanged)
    Q_PROPERTY(PagedListModel* friends READ friends CONSTANT)
    /// Those who are chosen, in that order: a list of friendEntry.
    Q_PROPERTY(QVariantList selected READ selected NOTIFY changed)
    Q_PROPERTY(QString searchText READ searchText WRITE setSearchText NOTIFY changed)
    Q_PROPERTY(bool sending READ sending NOTIFY changed)
    Q_PROPERTY(QString sendLabel READ sendLabel NOTIFY changed)

public:
    QString roomName() const;
    QString roomFacts() const;
    QString roomOwner() const;
    QString roomThumbnailUrl() const;
    PagedListModel* friends() { return &friends_; }
    QVariantList selected() const;
    const QString& searchText() const { return searchText_; }
    void setSearchText(const QString& text);
    bool sending() const { return sending_; }
    QString sendLabel() const;

    Q_INVOKABLE void toggle(qint64 userId);
    Q_INVOKABLE void send() { sendToSelected(); }
    Task<> sendToSelected();

signals:
    void roomChanged();
    void changed();
    void shared();
    /// Somebody in that row did not get it, and his row says why.
    void failedAt(int row);

private:
    using Friends = PagedList<FriendEntry>;

    Task<Friends::Page> load();
    Task<> loadFriends();
    Task<std::vector<FriendEntry>> fetchChatPartners();
    Task<std::vector<FriendEntry>> fetchFollowing();
    Task<> shareWith(qint64 userId, Json message);
    /// True when a card that got no answer is the last word in the chat.
    Task<bool> hasArrived(qint64 userId, QString card);
    Task<qint64> createChat(qint64 userId);
    Task<> sendRoomCard(qint64 chatId, Json message);
    void tellOutcome(const QList<qint64>& targets);

    Json room() const { return variantToJson(room_); }
    const FriendEntry* find(qint64 userId) const;
    /// With what has become of it here.
    FriendEntry describe(FriendEntry entry) const;
    /// Those that the search finds.
    Friends::Page found() const;
    void showChanges();

    QVariantMap room_;
    std::vector<FriendEntry> recent_;
    std::vector<FriendEntry> followed_;
    bool isLoaded_ = false;
    /// The list is to take over what has changed here; nobody asks the service.
    bool isRedrawing_ = false;
    int redraws_ = 0;
    QList<qint64> selection_;
    QSet<qint64> sent_;
    QHash<qint64, QString> errors_;
    /// To whom a card was sent before, and when the last word was said there until then.
    QHash<qint64, QString> unanswered_;
    QString searchText_;
    bool sending_ = false;
    int done_ = 0;
    int total_ = 0;
    Friends friends_{[this](int) { return load(); },
                     [](const FriendEntry& entry) { return QString::number(entry.userId); }};
};
