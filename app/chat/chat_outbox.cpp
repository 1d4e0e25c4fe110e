#include "app/chat/chat_outbox.h"

namespace {

/// A broken connection is noticed sooner. What stays away longer was refused by the service.
constexpr milliseconds longestTime = 60s;

} // namespace

bool ChatOutbox::add(Json frame, ChatMessagePtr message) {
    const bool mustWait = hasLost();
    letters_.push_back({std::move(frame), std::move(message), clock_.elapsed(), mustWait});
    return !mustWait;
}

std::vector<ChatOutbox::Letter>::iterator ChatOutbox::find(const ChatMessage& message) {
    return std::find_if(letters_.begin(), letters_.end(), [&](const Letter& letter) {
        return letter.message->text == message.text && letter.message->sticker == message.sticker;
    });
}

void ChatOutbox::removeOnly(const ChatMessage& known) {
    if (const auto same = find(known); same != letters_.end())
        letters_.erase(same);
}

void ChatOutbox::remove(const ChatMessage& arrived) {
    if (letters_.empty())
        return;
    const auto same = find(arrived);
    // The service may have changed a word of it.
    letters_.erase(letters_.begin(), same == letters_.end() ? letters_.begin() + 1 : same + 1);
}

ChatMessagePtr ChatOutbox::takeOldest() {
    if (letters_.empty() || letters_.front().isLost)
        return {};
    ChatMessagePtr oldest = letters_.front().message;
    letters_.erase(letters_.begin());
    return oldest;
}

void ChatOutbox::lose() {
    std::erase_if(letters_, [&](const Letter& letter) {
        return !letter.isLost && clock_.elapsed() - letter.sentAt > longestTime;
    });
    for (Letter& letter : letters_)
        letter.isLost = true;
}

bool ChatOutbox::hasLost() const {
    return std::any_of(letters_.begin(), letters_.end(), [](const Letter& letter) { return letter.isLost; });
}

std::vector<Json> ChatOutbox::takeLost() {
    std::vector<Json> lost;
    std::erase_if(letters_, [&](const Letter& letter) {
        if (letter.isLost)
            lost.push_back(letter.frame);
        return letter.isLost;
    });
    return lost;
}

QStringList ChatOutbox::late() const {
    QStringList texts;
    for (const Letter& letter : letters_) {
        const milliseconds age = clock_.elapsed() - letter.sentAt;
        if (letter.isLost || (age >= usualTime && age <= longestTime))
            texts.append(letter.message->text.isEmpty() ? QStringLiteral("GIF") : letter.message->text);
    }
    return texts;
}
