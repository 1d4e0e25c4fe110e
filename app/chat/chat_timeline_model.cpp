/*
 * Presents the messages of one chat to a list view and tells it of as few inserted and removed
 * rows as it can. A new message goes through the walk and touches the end of rows_; a merged
 * history, a replacement or a changed filter builds all rows anew, and become() fits the existing
 * ones to them by key. rows_ runs from oldest to newest while the view counts from the newest, so
 * place p is view row count() - 1 - p. Texts, ownership and avatars are worked out in describe()
 * whenever a row is read.
 */
#include "app/chat/chat_timeline_model.h"

#include "platform/clock/clock.h"

ChatTimelineModel::ChatTimelineModel(ChatPeople people, Clock& clock)
    : people_(std::move(people))
    , clock_(clock)
    , day_(clock.now().date()) {
    const auto countMayChange = [this] { emit countChanged(); };
    connect(this, &QAbstractItemModel::rowsInserted, this, countMayChange);
    connect(this, &QAbstractItemModel::rowsRemoved, this, countMayChange);
}

void ChatTimelineModel::append(ChatMessagePtr message) {
    // Hidden lines are stored as well, so that setShowsSystemMessages() can bring them back.
    messages_.push_back(message);
    if (message->isSystemLine && !showsSystemMessages_)
        return;
    // "今天" has become "昨天".
    if (const QDate today = clock_.now().date(); std::exchange(day_, today) != today)
        refresh();

    ChatTimelineStep step = walk_.next(rows_.empty() ? nullptr : &rows_.back(), message);
    if (step.changedLast) {
        // The last row is replaced before anything is added, while it is still the one the step
        // was made for.
        rows_.back() = std::move(*step.changedLast);
        changed(qsizetype(rows_.size()) - 1);
    }
    if (!step.added.empty())
        insert(qsizetype(rows_.size()), std::move(step.added));
}

void ChatTimelineModel::mergeHistory(const ChatMessages& history) {
    messages_ = mergeChatHistory(messages_, history);
    rebuild();
}

void ChatTimelineModel::replaceBy(ChatMessages messages) {
    messages_ = std::move(messages);
    rebuild();
}

void ChatTimelineModel::setShowsSystemMessages(bool shows) {
    if (std::exchange(showsSystemMessages_, shows) != shows)
        rebuild();
}

void ChatTimelineModel::refresh() {
    // Rows store nothing about people or the wording of dates, so having the view read them again
    // is enough. An empty model has no valid range to report.
    if (!rows_.empty())
        emit dataChanged(index(0), index(count() - 1));
}

void ChatTimelineModel::rebuild() {
    // Set before the rows are reported, because the view reads its labels with this day.
    day_ = clock_.now().date();
    become(buildChatTimeline(messages_, showsSystemMessages_, walk_));
}

void ChatTimelineModel::become(std::vector<ChatTimelineItem> rows) {
    QSet<QString> wanted;
    for (const ChatTimelineItem& row : rows)
        wanted.insert(chatTimelineKey(row));
    // Rows whose key is no longer wanted go first, neighbours together in one removal. Working
    // from the end leaves the places still to be checked unmoved.
    for (qsizetype end = qsizetype(rows_.size()); end > 0; --end) {
        qsizetype begin = end;
        while (begin > 0 && !wanted.contains(chatTimelineKey(rows_[begin - 1])))
            --begin;
        // remove() receives the old end, while the search goes on below the removed block.
        if (begin < end)
            remove(begin, std::exchange(end, begin + 1));
    }

    for (qsizetype place = 0; place < qsizetype(rows.size()); ++place) {
        const auto isThere = [&](qsizetype next) {
            return place < qsizetype(rows_.size()) &&
                   chatTimelineKey(rows_[place]) == chatTimelineKey(rows[next]);
        };
        if (isThere(place)) {
            rows_[place] = std::move(rows[place]);
            continue;
        }
        // Gathers new rows up to the one that already stands here. With A, C present and A, X, C,
        // D wanted, X is inserted before C, and D at the end.
        qsizetype end = place + 1;
        while (end < qsizetype(rows.size()) && !isThere(end))
            ++end;
        insert(place,
               {std::make_move_iterator(rows.begin() + place), std::make_move_iterator(rows.begin() + end)});
        place = end - 1;
    }
    // A kept row that now belongs earlier was inserted there a second time; its old copy has been
    // pushed to the tail and goes here.
    if (rows_.size() > rows.size())
        remove(qsizetype(rows.size()), qsizetype(rows_.size()));
    // A row with an unchanged key may still have a new place in its run, more activities or
    // another day label.
    if (!rows_.empty())
        emit dataChanged(index(0), index(count() - 1));
}

void ChatTimelineModel::toggleExpanded(int row) {
    const qsizetype place = count() - 1 - row;
    const QString key = chatTimelineKey(rows_.at(place));
    // Kept by key rather than by row number, so a group stays open when rows arrive around it.
    if (!expanded_.remove(key))
        expanded_.insert(key);
    changed(place);
}

void ChatTimelineModel::changed(qsizetype place) {
    const QModelIndex row = index(count() - 1 - int(place));
    emit dataChanged(row, row);
}

void ChatTimelineModel::insert(qsizetype place, std::vector<ChatTimelineItem> rows) {
    // Appending at place count() gives view row 0, the newest end.
    const int first = count() - int(place);
    beginInsertRows({}, first, first + int(rows.size()) - 1);
    rows_.insert(rows_.begin() + place, std::make_move_iterator(rows.begin()),
                 std::make_move_iterator(rows.end()));
    endInsertRows();
}

void ChatTimelineModel::remove(qsizetype from, qsizetype to) {
    // The half-open range turns around: places 1 and 2 of five rows (from 1, to 3) are view rows 2
    // to 3.
    beginRemoveRows({}, count() - int(to), count() - 1 - int(from));
    rows_.erase(rows_.begin() + from, rows_.begin() + to);
    endRemoveRows();
}

QVariant ChatTimelineModel::data(const QModelIndex& index, int role) const {
    if (!index.isValid() || role != Qt::UserRole)
        return {};
    return QVariant::fromValue(rowAt(index.row()));
}

ChatRow ChatTimelineModel::describe(const ChatTimelineItem& item) const {
    ChatRow row;
    if (const auto* separator = std::get_if<TimeSeparatorItem>(&item)) {
        row.text = formatChatTimeLabel(separator->time, day_);
    } else if (const auto* group = std::get_if<ActivityGroupItem>(&item)) {
        row.isActivity = true;
        row.text = summarizeChatActivities(group->activities);
        row.iconName = chatActivityIcon(group->activities);
        row.activityCount = int(group->activities.size());
        // A single activity has nothing to unfold, even if its key is in expanded_.
        row.isExpanded = row.activityCount > 1 && expanded_.contains(chatTimelineKey(item));
        for (const ChatActivity& activity :
             row.isExpanded ? group->activities : std::vector<ChatActivity>()) {
            const std::optional<QDateTime>& time = activity.source->time;
            row.activities.append(describeChatActivity(activity));
            row.activityTimes.append(time ? time->toString(QStringLiteral("HH:mm:ss")) : QString());
        }
    } else {
        const auto& run = std::get<MessageRunItem>(item);
        row.isMessage = true;
        row.message = run.message;
        row.isOwn = people_.isOwn(*run.message);
        row.avatarUrl = row.isOwn ? QString() : people_.avatarUrl(*run.message);
        row.firstOfRun = run.firstOfRun;
        row.lastOfRun = run.lastOfRun;
    }
    return row;
}
