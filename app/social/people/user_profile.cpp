#include "app/social/people/user_profile.h"

#include "app/ui/text/time_labels.h"

UserProfile readUserProfile(const Json& record) {
    const Json& settings = objectAt(record, "config");
    const Json& counts = valueAt(record, "stats");
    UserProfile profile{.username = textAt(record, "username"),
                        .avatarUrl = textAt(record, "avatar_url"),
                        .title = textAt(record, "title"),
                        .signature = textAt(settings, "signature"),
                        .tags = textsAt(settings, "tags"),
                        .lastActiveTime = textAt(record, "last_active_time"),
                        .isFollowing = valueAt(record, "is_following") == Json(true),
                        .isFriend = valueAt(record, "is_friend") == Json(true),
                        .hasCounts = counts.is_object(),
                        .followingCount = intAt(counts, "following_count"),
                        .followersCount = intAt(counts, "followers_count"),
                        .allowsPrivateChat = flagAt(settings, "allow_private_chat", true),
                        .showsFollowers = flagAt(settings, "show_followers_list", true),
                        .showsFollowing = flagAt(settings, "show_following_list", true)};
    if (flagAt(settings, "show_background", true))
        profile.backgroundUrl = textAt(record, "background_url");
    return profile;
}

void UserProfile::setFollowed(bool isFollowed) {
    isFollowing = isFollowed;
    if (hasCounts)
        followersCount = std::max<qint64>(0, followersCount + (isFollowed ? 1 : -1));
}

QString formatLastActive(const QString& dateText, const QDateTime& now) {
    return formatTimeAgo(dateText, now, 7);
}

QString formatFollowedAt(const QString& dateText, const QDateTime& now) {
    const QString time = formatLastActive(dateText, now);
    return time.isEmpty() ? time : time + QStringLiteral("关注");
}

QColor avatarColor(const QString& name) {
    static constexpr QRgb colours[] = {0xFF5C6BC0, 0xFF26A69A, 0xFFEF5350, 0xFFAB47BC,
                                       0xFF42A5F5, 0xFFFF7043, 0xFF66BB6A, 0xFF8D6E63};
    return colours[name.isEmpty() ? 0 : name.front().unicode() % std::size(colours)];
}
