#pragma once

#include "app/chat/chat_message.h"
#include "platform/clock/clock.h"

/// What was handed to the connection and has not come back from the service yet. A connection that breaks
/// takes with it what was on its way, and without this nobody would know.
class ChatOutbox {
public:
    explicit ChatOutbox(Clock& clock)
        : clock_(clock) {}

    /// `message` is what will come back. False when the frame may not go out yet: others are lost, and it
    /// follows them in takeLost(), so that all arrive in their order.
    bool add(Json frame, ChatMessagePtr message);
    /// The service has passed on one's own message, so it has seen everything before it too.
    void remove(const ChatMessage& arrived);
    /// The history has this one, which says nothing about any other.
    void removeOnly(const ChatMessage& known);
    /// What has waited longest on this connection; null when nothing does. It is forgotten.
    ChatMessagePtr takeOldest();
    int count() const { return int(letters_.size()); }
    /// The connection is gone.
    void lose();
    bool hasLost() const;
    /// What has to be sent again, once those are removed that arrived after all.
    std::vector<Json> takeLost();
    /// What takes unusually long, in words.
    QStringList late() const;

    static constexpr milliseconds usualTime = 1s;

private:
    struct Letter {
        Json frame;
        ChatMessagePtr message;
        milliseconds sentAt;
        bool isLost = false;
    };

    std::vector<Letter>::iterator find(const ChatMessage& message);

    Clock& clock_;
    std::vector<Letter> letters_;
};
