#pragma once

#include "app/chat/chat_message.h"
#include "platform/clock/clock.h"

/// What was handed to the connection and has not come back from the service yet. A connection that breaks
/// takes with it what was on its way, and without this nobody would know.
///
/// The service names no line of its sender's, so only an equal text tells that one has arrived: the same
/// person may be writing on another device.
class ChatOutbox {
public:
    /// `changed` is called when late() may read differently.
    ChatOutbox(Clock& clock, std::function<void()> changed)
        : clock_(clock)
        , changed_(std::move(changed))
        , timer_(clock, [this] { lookAtTheTime(); }) {}

    /// `message` is what will come back. False when the frame may not go out yet: it follows with release(),
    /// so that all arrive in their order.
    bool add(Json frame, ChatMessagePtr message);
    /// The service has passed on one's own message, so it has seen everything before it too.
    void remove(const ChatMessage& arrived);
    /// The history has a line that this client did not know: one that was lost may have arrived after all.
    void removeLost(const ChatMessage& known);
    /// What has waited longest for an answer on this connection; null when nothing does. It is forgotten.
    ChatMessagePtr takeOldest();

    /// The connection is gone. What was on its way waits, and whatever comes after it.
    void lose();
    /// Everything waits from now on.
    void hold() { isHeld_ = true; }
    bool isHeld() const { return isHeld_; }
    /// Gives what waits, to be sent now.
    std::vector<Json> release();

    bool isEmpty() const { return letters_.empty(); }
    /// How many are out on this connection.
    int onTheirWay() const;
    /// What takes unusually long, in words.
    QStringList late() const;

private:
    enum class State { Waiting, OnItsWay, Lost };
    struct Letter {
        Json frame;
        ChatMessagePtr message;
        milliseconds writtenAt;
        milliseconds sentAt;
        State state;
    };

    std::vector<Letter>::iterator find(const ChatMessage& message, bool isLost);
    void lookAtTheTime();
    /// What has no answer for so long on a connection that holds was taken in some other form.
    void forgetAnswered();

    Clock& clock_;
    std::function<void()> changed_;
    Timer timer_;
    std::vector<Letter> letters_;
    bool isHeld_ = false;
};
