/*
 * Turns the system lines of a room, which arrive as plain sentences, into typed activities and
 * words them anew for display. parseChatActivity finds the kind from the wording and keeps the
 * changing part as detail. describeChatActivity words one activity, while summarizeChatActivities
 * folds a group into one line and chatActivityIcon picks its icon. A group is read in the order
 * given, so it must run from oldest to newest for the last detail to be the current one.
 */
#include "app/chat/chat_activity.h"

#include "platform/text/regex_text.h"

#include <QMap>
#include <QSet>

namespace {

using Kind = ChatActivityKind;

/// "… 重新进入", "… 加入了房间" and "… 离开了房间", for those who did.
QStringList describeComingAndGoing(const std::vector<ChatActivity>& activities) {
    struct Person {
        QString name;
        Kind last;
        int times;
    };
    // A vector keeps people in the order they first appear, which is the order of names in the
    // summary.
    std::vector<Person> people;
    for (const ChatActivity& activity : activities) {
        if (activity.kind != Kind::join && activity.kind != Kind::leave)
            continue;
        const auto found = std::find_if(people.begin(), people.end(), [&](const Person& person) {
            return person.name == activity.username;
        });
        if (found == people.end()) {
            people.push_back({activity.username, activity.kind, 1});
        } else {
            found->last = activity.kind;
            ++found->times;
        }
    }
    // The last move decides: whoever left last is listed as gone, however often they came. Of the
    // others, those with more than one move have returned. Join, leave, join gives three moves
    // ending in a join, so the person counts as returned; a single join counts as joined.
    QStringList returned, joined, left;
    for (const Person& person : people)
        (person.last == Kind::leave ? left : person.times > 1 ? returned : joined).append(person.name);
    QStringList parts;
    if (!returned.isEmpty())
        parts.append(returned.join(u'、') + QStringLiteral(" 重新进入"));
    if (!joined.isEmpty())
        parts.append(joined.join(u'、') + QStringLiteral(" 加入了房间"));
    if (!left.isEmpty())
        parts.append(left.join(u'、') + QStringLiteral(" 离开了房间"));
    return parts;
}

} // namespace

// Depends on the exact wording of the lines: if a sender changes it, the activity stays of kind
// other and is shown with its full content.
ChatActivity parseChatActivity(const ChatMessagePtr& message) {
    // Tied to the beginning only, so text may follow. "我切换到第 2 集" gives the detail "2".
    static const QRegularExpression episode = browserRegex(QStringLiteral("^我切换到第\\s*(\\d+)\\s*集"));
    static const std::pair<QString, Kind> beginnings[] = {
        {QStringLiteral("我将进度调整到了"), Kind::seek},
        {QStringLiteral("我将播放速度调整为"), Kind::speed},
        {QStringLiteral("房主更新了视频内容为："), Kind::video},
    };
    ChatActivity activity{
        .username = message->username, .content = message->text.trimmed(), .source = message};
    // Coming and going must match the whole trimmed line; with more text behind it, the line is
    // not taken for a join.
    if (activity.content == u"加入了房间") {
        activity.kind = Kind::join;
    } else if (activity.content == u"离开了房间") {
        activity.kind = Kind::leave;
    } else if (const auto match = episode.match(activity.content); match.hasMatch()) {
        activity.kind = Kind::episode;
        activity.detail = match.captured(1);
    } else {
        // No beginning here is the start of another, so at most one fits and the loop needs no
        // break. "我将进度调整到了 12:30" becomes a seek with the detail "12:30".
        for (const auto& [beginning, kind] : beginnings)
            if (activity.content.startsWith(beginning)) {
                activity.kind = kind;
                activity.detail = activity.content.mid(beginning.size()).trimmed();
            }
    }
    return activity;
}

QString describeChatActivity(const ChatActivity& activity) {
    const QString& name = activity.username;
    switch (activity.kind) {
    case Kind::join:
        return name + QStringLiteral(" 加入了房间");
    case Kind::leave:
        return name + QStringLiteral(" 离开了房间");
    case Kind::seek:
        return name + QStringLiteral(" 调整进度到 ") + activity.detail;
    case Kind::episode:
        return name + QStringLiteral(" 切换到第 ") + activity.detail + QStringLiteral(" 集");
    case Kind::speed:
        return name + QStringLiteral(" 将倍速调整为 ") + activity.detail;
    // Speaks of the owner, as the line itself does, and leaves out the username.
    case Kind::video:
        return QStringLiteral("房主更新了视频：") + activity.detail;
    case Kind::other:
        break;
    }
    // Trimming removes the space in front when there is no username.
    return (name + u' ' + activity.content).trimmed();
}

QString summarizeChatActivities(const std::vector<ChatActivity>& activities) {
    // A single activity gets its full sentence, and an empty group gives an empty string.
    if (activities.size() < 2)
        return activities.empty() ? QString() : describeChatActivity(activities.front());

    QMap<Kind, int> counts;
    QMap<Kind, QString> lastDetails;
    QSet<QString> names;
    for (const ChatActivity& activity : activities) {
        ++counts[activity.kind];
        // Overwritten each time, so the detail of the latest activity of a kind remains.
        lastDetails[activity.kind] = activity.detail;
        names.insert(activity.username);
    }
    const bool isOneKind = counts.size() == 1;
    // The name leads only if one person did everything; with several, the line names nobody for
    // seeks, episodes and speeds.
    const QString leadIn = names.size() == 1 ? *names.begin() + u' ' : QString();

    QStringList parts = describeComingAndGoing(activities);
    // Uses the long wording if the group has one kind and the short one beside others. Seeks by
    // lin alone, ending at 12:30, give "lin 调整进度 · 最后到 12:30"; with a join among them the part is
    // "进度到 12:30".
    const auto add = [&](Kind kind, const QString& alone, const QString& amongOthers,
                         const QString& end = {}) {
        if (counts.contains(kind))
            parts.append((isOneKind ? leadIn + alone : amongOthers) + lastDetails[kind] + end);
    };
    add(Kind::seek, QStringLiteral("调整进度 · 最后到 "), QStringLiteral("进度到 "));
    add(Kind::episode, QStringLiteral("切换剧集 · 最后到第 "), QStringLiteral("切到第 "),
        QStringLiteral(" 集"));
    add(Kind::speed, QStringLiteral("调整倍速 · 最后 "), QStringLiteral("倍速 "));
    if (counts.contains(Kind::video))
        parts.append(QStringLiteral("房主更新了视频"));
    if (counts.contains(Kind::other))
        parts.append(QStringLiteral("%1 条其他动态").arg(counts[Kind::other]));
    return parts.join(QStringLiteral(" · "));
}

// The group must not be empty, as its first activity is read unchecked. Mixed kinds share one
// icon, and a join beside a leave is already mixed, though each alone shows a person.
QString chatActivityIcon(const std::vector<ChatActivity>& activities) {
    const Kind first = activities.front().kind;
    for (const ChatActivity& activity : activities)
        if (activity.kind != first)
            return QStringLiteral("history");
    switch (first) {
    case Kind::join:
    case Kind::leave:
        return QStringLiteral("person");
    case Kind::seek:
        return QStringLiteral("fast_forward");
    case Kind::episode:
        return QStringLiteral("playlist_play");
    case Kind::speed:
        return QStringLiteral("speed");
    case Kind::video:
        return QStringLiteral("movie");
    case Kind::other:
        break;
    }
    return QStringLiteral("notifications");
}
