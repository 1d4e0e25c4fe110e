#pragma once

#include "app/core/screen.h"
#include "platform/async/task.h"

/// State of the page where people choose the emojis they react with ("反应表情管理"). Each change is stored
/// at once. Owned by its view, which closes with `isChanged`.
class ReactionEmojiEditorPage : public Screen {
    Q_OBJECT
    QML_ELEMENT
    Q_PROPERTY(QStringList emojis READ emojis NOTIFY changed)
    Q_PROPERTY(bool isChanged READ isChanged NOTIFY changed)

public:
    const QStringList& emojis() const { return emojis_; }
    bool isChanged() const { return isChanged_; }

    Q_INVOKABLE void askForNew() { askForEmoji(); }
    Task<> askForEmoji();
    /// A text that is blank or there already changes nothing.
    void add(const QString& text);
    Q_INVOKABLE void remove(int place);
    Q_INVOKABLE void move(int from, int to);
    Q_INVOKABLE void restoreDefaults();

signals:
    void changed();

protected:
    void opened() override;

private:
    void saveReactionEmojis();

    QStringList emojis_;
    bool isChanged_ = false;
};
