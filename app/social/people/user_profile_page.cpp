#include "app/social/people/user_profile_page.h"

#include "app/core/home_tabs.h"
#include "app/core/notices.h"
#include "app/room/record/room_readers.h"
#include "app/social/block_record.h"
#include "app/social/people/profile_saver.h"
#include "app/social/social_request.h"

namespace {

/// An answer that is none of the service's own gets its status.
QString followProblem(const HttpReply& reply, const QString& fallback) {
    const std::optional<Json> body = reply.json();
    const Json detail = valueAt(body.value_or(Json()), "detail");
    if (body && (detail.is_null() || detail.is_string()))
        return extractErrorDetail(reply, fallback);
    return fallback + QStringLiteral(": 状态码 %1").arg(reply.status);
}

} // namespace

void UserProfilePage::opened() {
    auto& blocks = app<BlockRecord>();
    connect(&blocks, &BlockRecord::changed, this, &UserProfilePage::changed);
    connect(&app<AuthSession>(), &AuthSession::changed, this, &UserProfilePage::changed);
    connect(&app<HomeTabs>(), &HomeTabs::roomListRefreshTokenChanged, this, [this] { rooms_.refresh(); });
    auto& reviews = app<Reviews>();
    connect(&reviews, &Reviews::removed, &reviews_, &ReviewList::remove);
    connect(&reviews, &Reviews::edited, &reviews_, &ReviewList::refresh);
    connect(&app<ProfileSaver>(), &ProfileSaver::finished, this, [this] {
        if (isSelf())
            loadProfile();
    });
    if (!isSelf())
        blocks.check(id());
    loadProfile();
}

QString UserProfilePage::displayName() const {
    const QString& name = profile_.username.isEmpty() ? username_ : profile_.username;
    return name.isEmpty() ? QStringLiteral("Unknown") : name;
}

QString UserProfilePage::nameInQuestions() const {
    return profile_.username.isEmpty() ? QStringLiteral("该用户") : profile_.username;
}

QString UserProfilePage::lastActive() const {
    return formatLastActive(profile_.lastActiveTime, app<Clock>().now()) + QStringLiteral("活跃");
}

QString UserProfilePage::pathOf(const char* part) const {
    return QStringLiteral("/api/social/users/%1/%2").arg(id()).arg(QLatin1String(part));
}

bool UserProfilePage::isSelf() const { return id() != 0 && app<AuthSession>().userId() == id(); }

bool UserProfilePage::iBlockedThem() const { return app<BlockRecord>().iBlockedThem(id()); }

bool UserProfilePage::isBlocked() const { return iBlockedThem() || app<BlockRecord>().theyBlockedMe(id()); }

bool UserProfilePage::canBlock() const { return !isSelf() && !isBlocked(); }

bool UserProfilePage::canFollow() const { return !record_.is_null() && !isSelf() && !isBlocked(); }

bool UserProfilePage::canChat() const {
    return canFollow() && profile_.isFollowing && profile_.allowsPrivateChat;
}

void UserProfilePage::loadProfile() {
    loading_.run(fetchProfile(), [this](Json record) {
        record_ = std::move(record);
        profile_ = readUserProfile(record_);
        rooms_.refresh();
        reviews_.refresh();
        emit changed();
    });
}

Task<Json> UserProfilePage::fetchProfile() {
    const HttpReply reply = co_await askAboutPeople(app<AuthSession>(), pathOf("profile"));
    if (reply.status == 404)
        throw Failure(QStringLiteral("用户不存在"));
    if (reply.status != 200)
        throw Failure(extractErrorDetail(reply, QStringLiteral("加载失败")));
    co_return profileIn(reply);
}

Task<UserProfilePage::Rooms::Page> UserProfilePage::loadRooms() {
    const HttpReply reply = co_await askAboutPeople(app<AuthSession>(), pathOf("rooms"));
    if (reply.status != 200)
        throw Failure(extractErrorDetail(reply, QStringLiteral("加载失败")));
    const Json records = listIn(reply, "rooms");
    Rooms::Page page{.isLast = true};
    for (const Json& record : records) {
        const qint64 owner = intAt(record, "owner_id");
        const QString members =
            roomText(record, "current_members") + u'/' + roomText(record, "max_members") + u'人';
        page.items.push_back({.name = textAt(record, "name", QStringLiteral("未知房间")),
                              .code = roomCodeOf(record),
                              .members = members,
                              .isOwn = owner != 0 && owner == app<AuthSession>().userId(),
                              .record = jsonToVariant(record).toMap()});
    }
    co_return page;
}

Task<UserProfilePage::ReviewList::Page> UserProfilePage::loadReviews() {
    const bool isFriend = isSelf() || profile_.isFollowing || profile_.isFriend;
    std::vector<Review*> reviews = co_await app<Reviews>().loadOf(id(), isFriend);
    co_return ReviewList::Page{std::move(reviews), true};
}

Task<> UserProfilePage::toggleFollow() {
    if (isFollowBusy_ || !canFollow())
        co_return;
    const bool wasFollowing = profile_.isFollowing;
    const QString method = wasFollowing ? QStringLiteral("DELETE") : QStringLiteral("POST");
    const QString action = wasFollowing ? QStringLiteral("取消关注") : QStringLiteral("关注");
    isFollowBusy_ = true;
    emit changed();
    auto& notices = app<Notices>();
    try {
        const HttpReply reply = co_await app<AuthSession>().sendAuthorized(pathOf("follow"), method);
        if (reply.status != 200)
            throw Failure(followProblem(reply, action + QStringLiteral("失败")));
        profile_.setFollowed(!wasFollowing);
        // Some are for friends only.
        reviews_.refresh();
        notices.showSuccessToast(action + QStringLiteral("成功"));
    } catch (const Failure& failure) {
        notices.showErrorToast(failure.message());
    }
    isFollowBusy_ = false;
    emit changed();
}

Task<> UserProfilePage::startChat() {
    if (std::exchange(isChatBusy_, true))
        co_return;
    emit changed();
    auto& notices = app<Notices>();
    try {
        const ApiBody body(Json{{"other_user_id", id()}});
        const HttpReply reply =
            co_await app<AuthSession>().sendAuthorized("/api/social/chat/create", "POST", body);
        const qint64 chatId = intAt(reply.json().value_or(Json()), "chat_id");
        if (reply.status == 403)
            notices.showWarningToast(QStringLiteral("该用户暂时不接受私聊"));
        else if (reply.status != 200 || chatId == 0)
            throw Failure(extractErrorDetail(reply, QStringLiteral("创建聊天失败")));
        else
            app<Navigator>().show(QStringLiteral("PrivateChatPage"),
                                  {{"chatId", chatId},
                                   {"otherUserId", id()},
                                   {"otherUsername", displayName()},
                                   {"otherAvatarUrl", profile_.avatarUrl}});
    } catch (const Failure& failure) {
        notices.showErrorToast(QStringLiteral("无法开始聊天: ") + failure.message());
    }
    isChatBusy_ = false;
    emit changed();
}

Task<> UserProfilePage::blockUser() {
    Task<bool> blocking = app<BlockRecord>().block(id(), nameInQuestions(), QStringLiteral("用户主页拉黑"));
    // Whoever is blocked is followed no longer.
    if (co_await blocking)
        loadProfile();
}

Task<> UserProfilePage::unblockUser() { co_await app<BlockRecord>().unblock(id(), nameInQuestions()); }

Task<> UserProfilePage::reportUser() {
    auto& notices = app<Notices>();
    if (isSelf()) {
        notices.showSnackBar(QStringLiteral("不能举报自己"));
        co_return;
    }
    const QVariant reason = co_await app<Navigator>().open(QStringLiteral("ReportUserDialog"));
    if (!reason.isValid())
        co_return;
    try {
        const ApiBody body(Json{{"reason", reason.toString().trimmed()}});
        const HttpReply reply = co_await app<AuthSession>().sendAuthorized(pathOf("report"), "POST", body);
        if (reply.status == 200)
            notices.showSnackBar(QStringLiteral("举报已提交，感谢反馈"));
        else
            notices.showErrorToast(extractErrorDetail(reply, QStringLiteral("举报失败")));
    } catch (const Failure& failure) {
        notices.showErrorToast(QStringLiteral("举报失败: ") + failure.message());
    }
}

void UserProfilePage::edit() {
    app<Navigator>().show(QStringLiteral("ProfileEditPage"), {{"profile", jsonToVariant(record_)}});
}

void UserProfilePage::openFollowers() {
    openFollowList(QStringLiteral("followers"), profile_.showsFollowers);
}

void UserProfilePage::openFollowing() {
    openFollowList(QStringLiteral("following"), profile_.showsFollowing);
}

void UserProfilePage::openFollowList(const QString& kind, bool isPublic) {
    if (isPublic || isSelf())
        app<Navigator>().show(QStringLiteral("FollowListPage"),
                              {{"userId", id()}, {"username", displayName()}, {"kind", kind}});
    else
        app<Notices>().showSnackBar(kind == QLatin1String("followers")
                                        ? QStringLiteral("该用户的粉丝列表不公开")
                                        : QStringLiteral("该用户的关注列表不公开"));
}
