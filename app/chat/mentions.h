#pragma once

#include "platform/text/json.h"

#include <QQmlEngine>

#include <optional>
#include <vector>

/// Someone in the chat. The name may be empty.
struct ChatMember {
    Q_GADGET
    QML_VALUE_TYPE(chatMember)
    Q_PROPERTY(QString name MEMBER name CONSTANT)
    Q_PROPERTY(QString avatarUrl MEMBER avatarUrl CONSTANT)

public:
    QString name;
    QString avatarUrl;

    bool operator==(const ChatMember&) const = default;
};

/// A text in a field and its selection; without one both ends are the cursor.
struct EditedText {
    QString text;
    int selectionStart = 0;
    int selectionEnd = 0;

    bool operator==(const EditedText&) const = default;
};

/// A name that is being typed: from its "@" to the cursor.
struct MentionMatch {
    int mentionStart = 0;
    int cursor = 0;
    QString query;
};

/// Reads the list of members that a room sends.
std::vector<ChatMember> readChatMembers(const Json& users);

std::optional<MentionMatch> detectMentionAtCursor(const EditedText& edited);
/// Those who may be meant: eight at most, each name once whatever its case.
std::vector<ChatMember> suggestMentions(const std::vector<ChatMember>& members, const QString& query);
/// Puts the name in the place of what was typed of it.
EditedText completeMention(const EditedText& edited, const MentionMatch& match, const QString& name);
/// Puts the name at the cursor, or at the end when text is selected: no selection is ever lost to it.
EditedText insertMention(const EditedText& edited, const QString& name);
