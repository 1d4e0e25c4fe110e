/*
 * Finds an unfinished "@name" before the cursor, picks members who fit it and writes a chosen name
 * into the text. The functions keep no state: the range that detectMentionAtCursor finds is handed
 * back to completeMention, which needs the same text for it to fit. Completing and inserting share
 * one helper, so both leave the cursor behind the new name.
 */
#include "app/chat/mentions.h"

#include "platform/text/regex_text.h"

#include <QSet>

namespace {

// Replaces the range from `from` up to, not including, `to`. The space it adds ends the mention,
// so detection finds nothing there. With "hi @an", 3, 6 and "anna" the text becomes "hi @anna "
// and the cursor 3 + 6 = 9.
EditedText replaced(const QString& text, int from, int to, const QString& name) {
    const QString mention = u'@' + name + u' ';
    const int cursor = from + int(mention.size());
    return {text.left(from) + mention + text.mid(to), cursor, cursor};
}

} // namespace

std::vector<ChatMember> readChatMembers(const Json& users) {
    std::vector<ChatMember> members;
    for (const Json& user : users) {
        // `name` is read only when `username` is null.
        const char* key = valueAt(user, "username").is_null() ? "name" : "username";
        const Json& value = valueAt(user, key);
        const QString name = value.is_number() ? jsonText(value) : textAt(user, key).trimmed();
        members.push_back({name, textAt(user, "avatar_url")});
    }
    return members;
}

std::optional<MentionMatch> detectMentionAtCursor(const EditedText& edited) {
    // The "@" has to open the text or follow whitespace, so "a@b" is no mention.
    static const QRegularExpression pattern = browserRegex(QStringLiteral("(^|\\s)@([^\\s@]*)$"));
    const int cursor = edited.selectionStart;
    if (cursor != edited.selectionEnd || cursor < 0 || cursor > edited.text.size())
        return std::nullopt;
    const QRegularExpressionMatch match = pattern.match(edited.text.left(cursor));
    if (!match.hasMatch())
        return std::nullopt;
    // The match may begin with the whitespace, whose length is skipped: "hi @an" matches at 2, so
    // the "@" is at 3.
    return MentionMatch{int(match.capturedStart() + match.capturedLength(1)), cursor, match.captured(2)};
}

std::vector<ChatMember> suggestMentions(const std::vector<ChatMember>& members, const QString& query) {
    std::vector<ChatMember> suggestions;
    QSet<QString> taken;
    for (const ChatMember& member : members) {
        const QString lowerCase = member.name.toLower();
        // Of names that differ only in case the first wins. An empty query fits each name.
        if (suggestions.size() == 8 || lowerCase.isEmpty() || taken.contains(lowerCase) ||
            !lowerCase.contains(query.toLower()))
            continue;
        taken.insert(lowerCase);
        suggestions.push_back(member);
    }
    return suggestions;
}

EditedText completeMention(const EditedText& edited, const MentionMatch& match, const QString& name) {
    return replaced(edited.text, match.mentionStart, match.cursor, name);
}

EditedText insertMention(const EditedText& edited, const QString& name) {
    const bool hasCursor = edited.selectionStart == edited.selectionEnd && edited.selectionStart >= 0;
    const int place =
        hasCursor ? std::min(edited.selectionStart, int(edited.text.size())) : int(edited.text.size());
    return replaced(edited.text, place, place, name);
}
