/*
 * Holds the text being written, its selection and the members suggested for a mention at the
 * cursor. edit takes over a changed text or selection, while replaceBy puts in a text of the
 * draft's own making and also emits replaced. Both renew the suggestions through suggest.
 */
#include "app/chat/chat_draft.h"

void ChatDraft::setMembers(std::vector<ChatMember> members) {
    members_ = std::move(members);
    // Only an open list is renewed; one that was dismissed stays closed.
    if (!suggestions_.empty())
        suggest();
}

void ChatDraft::edit(const QString& text, int selectionStart, int selectionEnd) {
    EditedText edited{text, selectionStart, selectionEnd};
    // The same text and selection again change nothing, so a dismissed list does not reopen. A
    // mere cursor move renews the suggestions without textChanged.
    if (edited == edited_)
        return;
    const bool isNewText = edited.text != edited_.text;
    edited_ = std::move(edited);
    suggest();
    if (isNewText)
        emit textChanged();
}

void ChatDraft::replaceBy(EditedText edited) {
    edited_ = std::move(edited);
    suggest();
    emit textChanged();
    emit replaced();
}

void ChatDraft::setText(const QString& text, int cursor) {
    // A negative cursor means the end of the text.
    const int place = cursor < 0 ? int(text.size()) : cursor;
    replaceBy({text, place, place});
}

void ChatDraft::suggest() {
    const std::optional<MentionMatch> match = detectMentionAtCursor(edited_);
    auto suggestions = match ? suggestMentions(members_, match->query) : std::vector<ChatMember>();
    // An equal list keeps the highlighted entry; a different one starts again at the first.
    if (suggestions == suggestions_)
        return;
    suggestions_ = std::move(suggestions);
    highlighted_ = 0;
    emit suggestionsChanged();
}

QVariantList ChatDraft::suggestions() const {
    QVariantList all;
    for (const ChatMember& member : suggestions_)
        all.append(QVariant::fromValue(member));
    return all;
}

void ChatDraft::setHighlighted(int suggestion) {
    const int count = int(suggestions_.size());
    // Wraps at both ends: of three suggestions, -1 becomes 2 and 3 becomes 0.
    highlighted_ = count > 0 ? (suggestion + count) % count : 0;
    emit suggestionsChanged();
}

void ChatDraft::choose(int suggestion) {
    const std::optional<MentionMatch> match = detectMentionAtCursor(edited_);
    if (match && suggestion >= 0 && suggestion < int(suggestions_.size()))
        replaceBy(completeMention(edited_, *match, suggestions_[suggestion].name));
}

void ChatDraft::dismissSuggestions() {
    suggestions_.clear();
    emit suggestionsChanged();
}

void ChatDraft::send() {
    const QString text = edited_.text.trimmed();
    // The draft is cleared only if sender_ accepts the text; otherwise it stays for another try.
    if (!text.isEmpty() && sender_(text))
        clear();
}
