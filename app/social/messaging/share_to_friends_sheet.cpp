/*
 * Loads the people a room can be shared with, filters and marks them for the list, and sends the
 * room card to the chosen ones one after another. found() builds the rows afresh from the two
 * lists of people, the selection and the results so far; a change here calls showChanges(), which
 * makes the list run load() again without a request. sendToSelected() leaves those who failed
 * selected, so that sending again reaches just them, and shareWith() first looks whether an
 * earlier card got there.
 */
#include "app/social/messaging/share_to_friends_sheet.h"

#include "app/chat/room_card_payload.h"
#include "app/core/auth_session.h"
#include "app/core/notices.h"
#include "app/room/record/room_readers.h"
#include "app/social/social_request.h"

namespace {

constexpr milliseconds listLimit = 10s;

/// What the service, or we, say to somebody who cannot be reached. Others are told the same words.
class ShareError : public Failure {
public:
    using Failure::Failure;
    ShareError(const HttpReply& reply, const char* fallback)
        : Failure(extractErrorDetail(reply, QString::fromUtf8(fallback))) {}
};

} // namespace

QString ShareToFriendsSheet::roomName() const { return sharedRoomName(room()); }

QString ShareToFriendsSheet::roomFacts() const {
    const Json record = room();
    const QString code = roomCodeOf(record).trimmed();
    QStringList facts{QStringLiteral("房间号 ") + (code.isEmpty() ? QStringLiteral("--") : code),
                      isMarkedPrivate(record) ? QStringLiteral("私密") : QStringLiteral("公开")};
    // The first of the two that has a value counts, so a room is not given two numbers. Code
    // 520520, a public room and a count of 5 read as "房间号 520520 · 公开 · 5 人".
    for (const char* key : {"current_members", "member_count"})
        if (const QString count = roomText(record, key); !count.isEmpty()) {
            facts.append(count + QStringLiteral(" 人"));
            break;
        }
    return facts.join(QStringLiteral(" · "));
}

QString ShareToFriendsSheet::roomOwner() const { return roomText(room(), "owner_username").trimmed(); }

QString ShareToFriendsSheet::roomThumbnailUrl() const {
    const Json record = room();
    const QString cover = roomText(record, "video_avatar").trimmed();
    return cover.isEmpty() ? roomText(record, "cover_url").trimmed() : cover;
}

Task<ShareToFriendsSheet::Friends::Page> ShareToFriendsSheet::load() {
    // Taken and cleared at once: a redraw answers from memory, and the next load asks the service
    // again.
    if (std::exchange(isRedrawing_, false))
        co_return found();
    // Compared after the wait; a different count means that a redraw has overtaken this load, and
    // its rows show only once the list is refreshed again.
    const int redraws = redraws_;
    co_await loadFriends();
    // The list has turned to newer rows meanwhile and does not wait for these.
    if (redraws != redraws_)
        showChanges();
    co_return found();
}

Task<> ShareToFriendsSheet::loadFriends() {
    // Under way before the chat partners are awaited, so the two requests overlap.
    const Task<std::vector<FriendEntry>> following = fetchFollowing();
    std::vector<FriendEntry> recent;
    // ShareError is caught first, being a Failure itself: the service's words pass through, while
    // other failures are put as a network problem.
    try {
        recent = co_await fetchChatPartners();
    } catch (const ShareError&) {
        throw;
    } catch (const Failure&) {
        throw Failure(QStringLiteral("网络连接失败，请稍后重试"));
    }
    std::vector<FriendEntry> followed;
    try {
        followed = co_await following;
    } catch (const Failure&) {
        // Those whom one has talked to are enough to go on with.
    }
    // One person gets one row, as the list tells rows apart by userId. This has to run before
    // recent is moved from.
    std::erase_if(followed, [&](const FriendEntry& entry) {
        return entry.userId == app<AuthSession>().userId() ||
               std::ranges::find(recent, entry.userId, &FriendEntry::userId) != recent.end();
    });
    recent_ = std::move(recent);
    followed_ = std::move(followed);
    isLoaded_ = true;
    // Somebody who is in neither list any more would still count in sendLabel() and be sent a
    // card, yet be missing from selected().
    selection_.removeIf([this](qint64 userId) { return !find(userId); });
    emit changed();
}

Task<std::vector<FriendEntry>> ShareToFriendsSheet::fetchChatPartners() {
    const HttpReply reply =
        co_await app<AuthSession>().sendAuthorized("/api/social/chats", "GET", {}, listLimit);
    if (reply.status != 200)
        throw ShareError(reply, "暂时无法加载好友");
    co_return readChatPartners(listAt(recordIn(reply), "chats"));
}

Task<std::vector<FriendEntry>> ShareToFriendsSheet::fetchFollowing() {
    const qint64 self = app<AuthSession>().userId();
    std::vector<FriendEntry> people;
    if (self == 0)
        co_return people;
    const QString path = QStringLiteral("/api/social/users/%1/following?page_size=100").arg(self);
    const HttpReply reply = co_await app<AuthSession>().sendAuthorized(path, "GET", {}, listLimit);
    const Json answer = reply.json().value_or(Json());
    // Any other status gives an empty list, unlike fetchChatPartners(), which throws: the sheet
    // can do without these people.
    if (reply.status == 200)
        for (const Json& user : listAt(answer, "following"))
            if (std::optional<FriendEntry> entry = readFriend(user))
                people.push_back(std::move(*entry));
    co_return people;
}

// The pointer goes stale when loadFriends() replaces the lists, so what is needed after a co_await
// has to be copied out before it.
const FriendEntry* ShareToFriendsSheet::find(qint64 userId) const {
    for (const auto* people : {&recent_, &followed_})
        if (const auto entry = std::ranges::find(*people, userId, &FriendEntry::userId);
            entry != people->end())
            return &*entry;
    return nullptr;
}

FriendEntry ShareToFriendsSheet::describe(FriendEntry entry) const {
    entry.isSelected = selection_.contains(entry.userId);
    entry.isSent = sent_.contains(entry.userId);
    entry.errorText = errors_.value(entry.userId);
    return entry;
}

ShareToFriendsSheet::Friends::Page ShareToFriendsSheet::found() const {
    const QString wanted = searchText_.trimmed().toLower();
    Friends::Page page{.isLast = true};
    for (const auto& [title, people] : {std::pair(QStringLiteral("最近聊天"), &recent_),
                                        std::pair(QStringLiteral("我关注的"), &followed_)}) {
        const size_t first = page.items.size();
        for (const FriendEntry& entry : *people)
            if (entry.matches(wanted))
                page.items.push_back(describe(entry));
        // The number in the heading is that of the matches in this group, known only after it is
        // filled, so the sections are written in a second pass.
        const size_t count = page.items.size() - first;
        for (size_t place = first; place < page.items.size(); ++place)
            page.items[place].section = QStringLiteral("%1 · %2").arg(title).arg(count);
    }
    return page;
}

void ShareToFriendsSheet::showChanges() {
    emit changed();
    // The first load has yet to finish and reads searchText_ when it does, so a search typed early
    // is not lost.
    if (!isLoaded_)
        return;
    ++redraws_;
    // Set before refresh(), which leads to the load() that takes it.
    isRedrawing_ = true;
    friends_.refresh();
}

void ShareToFriendsSheet::setSearchText(const QString& text) {
    if (std::exchange(searchText_, text) != text)
        showChanges();
}

QVariantList ShareToFriendsSheet::selected() const {
    QVariantList people;
    for (const qint64 userId : selection_)
        if (const FriendEntry* entry = find(userId))
            people.append(QVariant::fromValue(*entry));
    return people;
}

QString ShareToFriendsSheet::sendLabel() const {
    if (sending_)
        return QStringLiteral("正在发送 %1/%2").arg(done_).arg(total_);
    return selection_.isEmpty() ? QStringLiteral("选择要分享的好友")
                                : QStringLiteral("发送给 %1 位好友").arg(selection_.size());
}

void ShareToFriendsSheet::toggle(qint64 userId) {
    // The targets of a running send are fixed, and whoever has the card cannot be chosen again.
    if (sending_ || sent_.contains(userId))
        return;
    errors_.remove(userId);
    if (!selection_.removeOne(userId))
        selection_.append(userId);
    showChanges();
}

Task<> ShareToFriendsSheet::sendToSelected() {
    if (sending_ || selection_.isEmpty())
        co_return;
    // A copy, since selection_ loses each friend who was reached while the loop runs.
    const QList<qint64> targets = selection_;
    sending_ = true;
    done_ = 0;
    total_ = int(targets.size());
    // tellOutcome() takes the size of errors_ as the failures of this attempt.
    errors_.clear();
    showChanges();
    const Json record = room();
    // Built once, so all get the same card even if the room changes during the sending.
    const Json message{{"content", jsonText(RoomCardPayload::of(record))},
                       {"message_type", "room_card"},
                       {"room_id", valueAt(record, "id")}};
    for (const qint64 userId : targets) {
        try {
            co_await shareWith(userId, message);
            sent_.insert(userId);
            selection_.removeOne(userId);
        } catch (const ShareError& error) {
            errors_[userId] = error.message();
        } catch (const Failure&) {
            errors_[userId] = QStringLiteral("发送失败，请重试");
        }
        ++done_;
        showChanges();
    }
    sending_ = false;
    showChanges();
    tellOutcome(targets);
}

Task<> ShareToFriendsSheet::shareWith(qint64 userId, Json message) {
    const FriendEntry* known = find(userId);
    qint64 chatId = known ? known->chatId : 0;
    const QString lastTime = known ? known->lastTime : QString();
    if (chatId == 0) {
        chatId = co_await createChat(userId);
        // Another attempt finds it.
        for (auto* people : {&recent_, &followed_})
            for (FriendEntry& entry : *people)
                if (entry.userId == userId)
                    entry.chatId = chatId;
    }
    // Noted before the sending, because a lost reply throws past everything after it. On a later
    // attempt the entry makes us look first; if that look fails, its Failure ends the attempt and
    // no second card goes out.
    if (!unanswered_.contains(userId)) {
        unanswered_[userId] = lastTime;
    } else {
        const bool isThere = co_await hasArrived(userId, textAt(message, "content"));
        if (isThere)
            co_return;
    }
    co_await sendRoomCard(chatId, std::move(message));
}

Task<bool> ShareToFriendsSheet::hasArrived(qint64 userId, QString card) {
    // Opening the chat would tell too, but mark what the friend has said as read.
    const std::vector<FriendEntry> partners = co_await fetchChatPartners();
    // The time has to differ too: the same card may have been the last message before the first
    // attempt.
    const auto friendNow = std::ranges::find(partners, userId, &FriendEntry::userId);
    co_return friendNow != partners.end() && friendNow->lastContent == card &&
        friendNow->lastTime != unanswered_.value(userId);
}

Task<qint64> ShareToFriendsSheet::createChat(qint64 userId) {
    const char* problem = "无法和对方开启私聊";
    const ApiBody body(Json{{"other_user_id", userId}});
    const HttpReply reply =
        co_await app<AuthSession>().sendAuthorized("/api/social/chat/create", "POST", body);
    const qint64 chatId = intAt(reply.json().value_or(Json()), "chat_id");
    // A reply of 200 without a chat id is a failure as well, as 0 stands for no chat in
    // shareWith().
    if (reply.status != 200 || chatId == 0)
        throw ShareError(reply, problem);
    co_return chatId;
}

Task<> ShareToFriendsSheet::sendRoomCard(qint64 chatId, Json message) {
    const QString path = QStringLiteral("/api/social/chat/%1/send").arg(chatId);
    const ApiBody body(message);
    const HttpReply reply = co_await app<AuthSession>().sendAuthorized(path, "POST", body);
    if (reply.status != 200)
        throw ShareError(reply, "发送失败");
}

void ShareToFriendsSheet::tellOutcome(const QList<qint64>& targets) {
    auto& notices = app<Notices>();
    // With 5 targets and 1 error the toast says 4 sent and 1 not.
    const int failed = int(errors_.size());
    const int succeeded = total_ - failed;
    if (failed > 0) {
        notices.showWarningToast(succeeded > 0
                                     ? QStringLiteral("已发送 %1 位，%2 位未发出").arg(succeeded).arg(failed)
                                     : QStringLiteral("发送失败，请查看每位好友下方的原因"));
        // The row number counts in the list as it is filtered now; a failed friend hidden by the
        // search gets no failedAt().
        const std::vector<FriendEntry> rows = found().items;
        const auto first = std::ranges::find_if(rows, &FriendEntry::hasFailed);
        if (first != rows.end())
            emit failedAt(int(first - rows.begin()));
        return;
    }
    // Nobody has failed here, so one success means one target, and front() is it.
    const FriendEntry* only = succeeded == 1 ? find(targets.front()) : nullptr;
    notices.showSuccessToast(QStringLiteral("已分享给 ") +
                             (only ? only->username : QStringLiteral("%1 位好友").arg(succeeded)));
    emit shared();
}
