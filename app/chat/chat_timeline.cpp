/*
 * Lays out messages as rows: time separators, groups of system activities and runs of one sender's
 * messages. ChatTimelineWalk takes one message at a time and answers with a step, which the caller
 * applies by replacing the last row and then appending the added ones. It remembers just the start
 * and the last known time, so messages must come in order and the caller must pass the true last
 * row.
 */
#include "app/chat/chat_timeline.h"

namespace {

constexpr qint64 quietMilliseconds = 300'000;

bool isSameSender(const ChatMessage& earlier, const ChatMessage& message) {
    return !earlier.sender.isNull() && earlier.sender == message.sender;
}

} // namespace

QString chatTimelineKey(const ChatTimelineItem& item) {
    if (const auto* separator = std::get_if<TimeSeparatorItem>(&item))
        return QStringLiteral("time-") + separator->key;
    // A group grows at its end, so the key of its first activity stays valid. The prefixes keep a
    // separator apart from the message below it, whose key it shares.
    if (const auto* group = std::get_if<ActivityGroupItem>(&item))
        return QStringLiteral("activity-") + group->activities.front().source->key;
    return std::get<MessageRunItem>(item).message->key;
}

bool ChatTimelineWalk::isSeparatorDue(const ChatMessage& message) const {
    if (!message.time || isAtStart_)
        return message.time.has_value();
    // The gap is measured from the previous dated message, not from the last separator: 09:00,
    // 09:04 and 09:09 get separators before the first and the third.
    return previousTime_ && previousTime_->msecsTo(*message.time) >= quietMilliseconds;
}

ChatTimelineStep ChatTimelineWalk::next(const ChatTimelineItem* last, const ChatMessagePtr& message) {
    ChatTimelineStep step;
    if (isSeparatorDue(*message)) {
        step.added.push_back(TimeSeparatorItem{*message->time, message->key});
        // The separator is now the last row, so neither a group nor a run may continue across it.
        last = nullptr;
    }
    isAtStart_ = false;
    if (message->time)
        previousTime_ = message->time;

    if (message->isSystem) {
        const auto* group = last ? std::get_if<ActivityGroupItem>(last) : nullptr;
        ActivityGroupItem grown = group ? *group : ActivityGroupItem();
        grown.activities.push_back(parseChatActivity(message));
        if (group)
            step.changedLast = std::move(grown);
        else
            step.added.push_back(std::move(grown));
        return step;
    }

    const auto* run = last ? std::get_if<MessageRunItem>(last) : nullptr;
    const bool goesOn = run && isSameSender(*run->message, *message);
    // The former last message gives up its end of the run but keeps its start. Three in a row end
    // as first, middle and last, with (firstOfRun, lastOfRun) of (true, false), (false, false) and
    // (false, true).
    if (goesOn)
        step.changedLast = MessageRunItem{run->message, run->firstOfRun, false};
    step.added.push_back(MessageRunItem{message, !goesOn, true});
    return step;
}

std::vector<ChatTimelineItem> buildChatTimeline(const ChatMessages& messages, bool showSystemMessages,
                                                ChatTimelineWalk& walk) {
    std::vector<ChatTimelineItem> rows;
    walk = {};
    for (const ChatMessagePtr& message : messages) {
        // Skipped before the walk sees it, so a hidden line neither breaks a run nor counts as the
        // previous time.
        if (message->isSystemLine && !showSystemMessages)
            continue;
        ChatTimelineStep step = walk.next(rows.empty() ? nullptr : &rows.back(), message);
        if (step.changedLast)
            rows.back() = std::move(*step.changedLast);
        std::move(step.added.begin(), step.added.end(), std::back_inserter(rows));
    }
    return rows;
}

QString formatChatTimeLabel(const QDateTime& time, const QDate& today) {
    const QDate date = time.date();
    const QString clock = time.time().toString(QStringLiteral("HH:mm"));
    // Negative for a day still to come, which therefore gets its full date.
    const qint64 days = date.daysTo(today);
    if (days == 0)
        return QStringLiteral("今天 ") + clock;
    if (days == 1)
        return QStringLiteral("昨天 ") + clock;
    const QString year = date.year() == today.year() ? QString() : QStringLiteral("%1年").arg(date.year());
    return year + QStringLiteral("%1月%2日 ").arg(date.month()).arg(date.day()) + clock;
}
