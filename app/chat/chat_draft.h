#pragma once

#include "app/chat/mentions.h"
#include "platform/clock/clock.h"

/// What a person is writing into a chat. Every input of that chat edits the same draft, so nothing is lost
/// when one takes the other's place. It offers the members whose name is being typed after an "@".
class ChatDraft : public QObject {
    Q_OBJECT
    QML_ELEMENT
    QML_UNCREATABLE("Owned by a chat")
    Q_PROPERTY(QString text READ text NOTIFY textChanged)
    Q_PROPERTY(int selectionStart READ selectionStart NOTIFY replaced)
    /// Who may be meant: a list of chatMember, empty when nobody is being mentioned.
    Q_PROPERTY(QVariantList suggestions READ suggestions NOTIFY suggestionsChanged)
    Q_PROPERTY(int highlighted READ highlighted WRITE setHighlighted NOTIFY suggestionsChanged)

public:
    /// Gives a text to the chat. False when it may not or could not be sent, which the person has been told
    /// then.
    using Sender = std::function<bool(const QString& text)>;

    explicit ChatDraft(Sender sender)
        : sender_(std::move(sender)) {}

    void setMembers(std::vector<ChatMember> members);

    /// What the input that has the focus shows now.
    Q_INVOKABLE void edit(const QString& text, int selectionStart, int selectionEnd);
    Q_INVOKABLE void clear() { replaceBy({}); }
    Q_INVOKABLE void mention(const QString& name) { replaceBy(insertMention(edited_, name)); }
    /// The cursor goes to `cursor`, or to the end.
    void setText(const QString& text, int cursor = -1);
    Q_INVOKABLE void choose(int suggestion);
    /// Esc: the list stays away until something else is typed.
    Q_INVOKABLE void dismissSuggestions();
    /// Empties the draft once its text is on its way. A text that could not be sent stays.
    Q_INVOKABLE void send();

    const QString& text() const { return edited_.text; }
    int selectionStart() const { return edited_.selectionStart; }
    QVariantList suggestions() const;
    int highlighted() const { return highlighted_; }
    void setHighlighted(int suggestion);

signals:
    void textChanged();
    /// The draft was changed from elsewhere: inputs take over its text and cursor.
    void replaced();
    void suggestionsChanged();

private:
    void replaceBy(EditedText edited);
    void suggest();

    Sender sender_;
    std::vector<ChatMember> members_;
    EditedText edited_;
    std::vector<ChatMember> suggestions_;
    int highlighted_ = 0;
};
