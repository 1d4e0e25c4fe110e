/*
 * Keeps the messages sent to a chat until they are answered, given up or taken out. A letter is on
 * its way when added, or waits while the outbox is held; lose() marks what was out as lost, and
 * release() hands out everything unsent or lost again in the order of writing. A timer reports
 * late letters and drops those that stay unanswered too long.
 */
#include "app/chat/chat_outbox.h"

namespace {

constexpr milliseconds usualTime = 1s;
/// A broken connection is noticed sooner.
constexpr milliseconds longestTime = 60s;

} // namespace

bool ChatOutbox::add(Json frame, ChatMessagePtr message) {
    const milliseconds now = clock_.elapsed();
    letters_.push_back(
        {std::move(frame), std::move(message), now, now, isHeld_ ? State::Waiting : State::OnItsWay});
    // late() cannot name the new letter before this time has passed, so nothing is reported as
    // changed until the timer fires.
    timer_.once(usualTime);
    return !isHeld_;
}

std::vector<ChatOutbox::Letter>::iterator ChatOutbox::find(const ChatMessage& message, bool isLost) {
    return std::find_if(letters_.begin(), letters_.end(), [&](const Letter& letter) {
        return letter.state == (isLost ? State::Lost : State::OnItsWay) &&
               letter.message->text == message.text && letter.message->sticker == message.sticker;
    });
}

void ChatOutbox::removeLost(const ChatMessage& known) {
    const auto same = find(known, true);
    if (same == letters_.end())
        return;
    letters_.erase(same);
    changed_();
}

void ChatOutbox::remove(const ChatMessage& arrived) {
    const auto same = find(arrived, false);
    if (same == letters_.end())
        return;
    // Everything ahead of the match goes too: with A, B and C out, the arrival of B leaves just C.
    letters_.erase(letters_.begin(), same + 1);
    changed_();
}

ChatMessagePtr ChatOutbox::takeOldest() {
    if (letters_.empty() || letters_.front().state != State::OnItsWay)
        return {};
    ChatMessagePtr oldest = letters_.front().message;
    letters_.erase(letters_.begin());
    changed_();
    return oldest;
}

void ChatOutbox::lose() {
    // This comes before the marking, or letters old enough to count as answered would be sent a
    // second time.
    forgetAnswered();
    for (Letter& letter : letters_)
        if (letter.state == State::OnItsWay)
            letter.state = State::Lost;
    isHeld_ = isHeld_ || !letters_.empty();
    changed_();
}

std::vector<Json> ChatOutbox::release() {
    isHeld_ = false;
    std::vector<Json> frames;
    for (Letter& letter : letters_) {
        if (letter.state == State::OnItsWay)
            continue;
        // The frame is copied and the letter stays, so it can be lost and released again. Its
        // writtenAt is kept, and late() goes on counting from the writing.
        frames.push_back(letter.frame);
        letter.state = State::OnItsWay;
        letter.sentAt = clock_.elapsed();
    }
    if (!frames.empty())
        timer_.once(usualTime);
    changed_();
    return frames;
}

int ChatOutbox::onTheirWay() const {
    return int(std::count_if(letters_.begin(), letters_.end(),
                             [](const Letter& letter) { return letter.state == State::OnItsWay; }));
}

void ChatOutbox::lookAtTheTime() {
    forgetAnswered();
    // A letter sent at 0 s is looked at after 1 s and, if no other comes, again at 61 s, when it
    // is past the limit and dropped.
    if (onTheirWay() > 0)
        timer_.once(longestTime);
    changed_();
}

void ChatOutbox::forgetAnswered() {
    std::erase_if(letters_, [now = clock_.elapsed()](const Letter& letter) {
        return letter.state == State::OnItsWay && now - letter.sentAt >= longestTime;
    });
}

QStringList ChatOutbox::late() const {
    QStringList texts;
    for (const Letter& letter : letters_)
        if (letter.state == State::Lost || clock_.elapsed() - letter.writtenAt >= usualTime)
            texts.append(letter.message->text.isEmpty() ? QStringLiteral("GIF") : letter.message->text);
    return texts;
}
