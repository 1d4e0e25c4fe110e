#pragma once

#include "platform/text/json.h"

#include <optional>

enum class RoomMessageKind {
    chatMessage,
    globalAnnouncement,
    chatHistory,
    playbackState,
    videoControl,
    speedChange,
    roomUpdate,
    onlineUsersUpdate,
    bullet,
    switchEpisode,
    reaction,
    voiceMembers,
    voiceOffer,
    voiceAnswer,
    voiceIceCandidate,
    voiceError,
    unknown,
};

enum class RoomMessageDropReason { background, voiceCallDisabled, unknownType };

/// What becomes of a message that came over a room's socket.
struct RoomMessageDecision {
    RoomMessageKind kind = RoomMessageKind::unknown;
    /// None when it is accepted.
    std::optional<RoomMessageDropReason> dropReason;

    bool isAccepted() const { return !dropReason; }
    bool operator==(const RoomMessageDecision&) const = default;
};

RoomMessageDecision classifyRoomMessage(const Json& message, const QString& myName, bool inBackground,
                                        bool voiceCallEnabled);
/// Worth waking somebody up for: a system line, or one that mentions me.
bool isUrgentChatMessage(const Json& message, const QString& myName);

/// What the owner's client writes into the chat and the others' clients act on.
/// The episode's number in "我切换到第 3 集".
std::optional<int> parseEpisodeSwitchLine(const QString& text);
/// Whether the line tells of a change of position.
bool isProgressLine(const QString& text);
/// The first "12:05" of a text, in seconds.
std::optional<int> secondsInLine(const QString& text);
