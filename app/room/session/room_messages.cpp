/*
 * Decides whether a frame is worth handling and reads numbers out of chat lines. The type gives
 * the kind, and the kind then decides whether being in the background or a disabled voice call
 * drops the message. Nothing is changed here: the caller gets the kind, plus a reason if it was
 * dropped. The line readers depend on the exact wording that the owner's client writes.
 */
#include "app/room/session/room_messages.h"

#include <QHash>
#include <QRegularExpression>

namespace {

using Kind = RoomMessageKind;
using Drop = RoomMessageDropReason;

Kind kindOf(const QString& type) {
    // A type without an entry here becomes unknown and is dropped, so a new kind needs its line in
    // this table.
    static const QHash<QString, Kind> kinds{
        {"chat_message", Kind::chatMessage},
        {"global_announcement", Kind::globalAnnouncement},
        {"chat_history", Kind::chatHistory},
        {"playback_state", Kind::playbackState},
        {"video_control", Kind::videoControl},
        {"speed_change", Kind::speedChange},
        {"room_update", Kind::roomUpdate},
        {"online_users_update", Kind::onlineUsersUpdate},
        {"bullet", Kind::bullet},
        {"switch_episode", Kind::switchEpisode},
        {"reaction", Kind::reaction},
        {"voice_members", Kind::voiceMembers},
        {"voice_offer", Kind::voiceOffer},
        {"voice_answer", Kind::voiceAnswer},
        {"voice_ice_candidate", Kind::voiceIceCandidate},
        {"voice_error", Kind::voiceError},
    };
    return kinds.value(type, Kind::unknown);
}

/// None when nothing matches or the number is too big to be one.
std::optional<int> numberIn(const QRegularExpressionMatch& match, int group) {
    // Fails for a group that did not match, which is empty, and for a number beyond int such as
    // 99999999999.
    bool ok = false;
    const int number = match.captured(group).toInt(&ok);
    return ok ? std::optional(number) : std::nullopt;
}

} // namespace

RoomMessageDecision classifyRoomMessage(const Json& message, const QString& myName, bool inBackground,
                                        bool voiceCallEnabled) {
    const Kind kind = kindOf(textAt(message, "type"));
    switch (kind) {
    case Kind::chatMessage:
        // In the background chat only gets through when it is urgent, while history, bullets and
        // reactions are dropped altogether.
        if (inBackground && !isUrgentChatMessage(message, myName))
            return {kind, Drop::background};
        return {kind};
    case Kind::chatHistory:
    case Kind::bullet:
    case Kind::reaction:
        if (inBackground)
            return {kind, Drop::background};
        return {kind};
    case Kind::voiceMembers:
    case Kind::voiceOffer:
    case Kind::voiceAnswer:
    case Kind::voiceIceCandidate:
    case Kind::voiceError:
        if (!voiceCallEnabled)
            return {kind, Drop::voiceCallDisabled};
        return {kind};
    case Kind::unknown:
        return {kind, Drop::unknownType};
    // What steers playback, episode, members or the room itself passes in the background too, so
    // the state does not fall behind.
    default:
        return {kind};
    }
}

bool isUrgentChatMessage(const Json& message, const QString& myName) {
    // A line that comes as a bare text is never urgent.
    const Json& line = valueAt(message, "message");
    if (!line.is_object())
        return false;
    if (valueAt(line, "is_system") == true)
        return true;
    // With an empty name the search would be for "@" alone and hit every line containing one.
    return !myName.isEmpty() && textAt(line, "content").contains('@' + myName);
}

std::optional<int> parseEpisodeSwitchLine(const QString& text) {
    static const QRegularExpression line(QStringLiteral("我切换到第 (\\d+) 集"));
    // The phrase may stand anywhere in the line, with other text around it.
    return numberIn(line.match(text), 1);
}

bool isProgressLine(const QString& text) {
    return text.contains(QStringLiteral("将进度调整到")) || text.contains(QStringLiteral("快进了")) ||
           text.contains(QStringLiteral("后退了"));
}

std::optional<int> secondsInLine(const QString& text) {
    static const QRegularExpression time(QStringLiteral("(\\d+):(\\d+)"));
    const auto match = time.match(text);
    const auto minutes = numberIn(match, 1);
    const auto seconds = numberIn(match, 2);
    // Takes the first pair: "12:05" gives 12 * 60 + 5 = 725. More than 60,000 minutes count as no
    // time at all.
    if (!minutes || !seconds || *minutes > 60 * 1000)
        return {};
    return *minutes * 60 + *seconds;
}
