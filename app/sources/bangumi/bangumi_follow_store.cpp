/*
 * Keeps the marks in memory by subject id and mirrors them to one preferences record. The
 * constructor loads that record once; afterwards each change rewrites it in full and then emits
 * the signal that the pages listen to.
 */
#include "app/sources/bangumi/bangumi_follow_store.h"

#include "platform/text/enum_text.h"

namespace {
// Stored marks are found under this key; changing it would leave them behind.
const QString storedKey = QStringLiteral("bangumi_follows_v1");
}

std::optional<BangumiFollowStatus::Value> BangumiFollowStatus::named(const QString& name) {
    // The enumerator's own name is the stored text, so renaming one makes older marks unreadable,
    // while reordering them does no harm.
    bool isKnown = false;
    const int value = QMetaEnum::fromType<Value>().keyToValue(name.toUtf8(), &isKnown);
    return isKnown ? std::optional(Value(value)) : std::nullopt;
}

BangumiFollowStore::BangumiFollowStore(Preferences& preferences)
    : preferences_(preferences) {
    load();
}

void BangumiFollowStore::load() {
    const Json stored = preferences_.record(storedKey, Json::object());
    bool isWhole = true;
    for (const auto& [key, value] : stored.items()) {
        bool isNumber = false;
        const qint64 id = QString::fromStdString(key).toLongLong(&isNumber);
        const Status status =
            BangumiFollowStatus::named(value.is_string() ? value.get<QString>() : QString());
        // An entry counts only if both halves are readable: "42" with "watched" is kept, "abc" or
        // an unknown status is skipped.
        if (isNumber && status)
            statuses_.insert(id, *status);
        else
            isWhole = false;
    }
    // The next change writes only what was understood.
    if (!isWhole)
        preferences_.setAside(storedKey);
}

BangumiFollowStore::Status BangumiFollowStore::statusOf(qint64 subjectId) const {
    const auto found = statuses_.find(subjectId);
    return found == statuses_.end() ? std::nullopt : Status(*found);
}

void BangumiFollowStore::setStatus(qint64 subjectId, Status status) {
    if (status)
        statuses_.insert(subjectId, *status);
    else
        statuses_.remove(subjectId);
    // Map, then record, then signal: listeners that call statusOf already get the new mark.
    save();
    emit changed();
}

void BangumiFollowStore::save() {
    // Starts as an object so that removing the last mark stores an empty record, not null. Ids
    // become text because JSON keys must be.
    Json record = Json::object();
    for (auto mark = statuses_.begin(); mark != statuses_.end(); ++mark)
        record[std::to_string(mark.key())] = memberText(mark.value());
    preferences_.setRecord(storedKey, record);
}
