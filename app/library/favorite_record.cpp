/*
 * Prepares favourites for the service and merges its list with the local one. The trimmed address
 * is what both sides are matched by. Whether the service has a favourite is a mark inside the
 * record itself: it is saved with the record, set while merging or by `markedAs`, and taken out
 * before the record is sent.
 */
#include "app/library/favorite_record.h"

#include "platform/text/local_path.h"

namespace {
constexpr const char* isOnServerKey = "isOnServer";
}

QString addressOf(const LibraryItem& favorite) { return favorite.videoUrl().trimmed(); }

bool isKnownToServer(const QString& address) { return !address.isEmpty() && !localFileForPath(address); }

bool isOnServer(const LibraryItem& favorite) {
    // Only a JSON true counts; a text or a number in its place does not.
    return valueAt(favorite.record(), isOnServerKey) == Json(true);
}

LibraryItem markedAs(bool isOnServer, const LibraryItem& favorite, const QDateTime& now) {
    Json record = favorite.record();
    if (isOnServer)
        record[isOnServerKey] = true;
    else
        record.erase(isOnServerKey);
    return LibraryItem::fromJson(std::move(record), now);
}

Json recordForServer(const LibraryItem& favorite) {
    Json record = favorite.record();
    record.erase(isOnServerKey);
    record["videoUrl"] = addressOf(favorite);
    return record;
}

void forgetDerivedKeys(Json& record) {
    for (const char* key : {"contentKey", "groupKey", "progressKey"})
        record.erase(key);
}

std::vector<LibraryItem> mergedFavorites(std::vector<LibraryItem> local, const Json& fromServer,
                                         const QSet<QString>& known, const QDateTime& now) {
    QHash<QString, size_t> localByAddress;
    for (size_t index = 0; index < local.size(); ++index)
        localByAddress.insert(addressOf(local[index]), index);
    std::vector<LibraryItem> merged;
    QSet<QString> there;
    QSet<size_t> taken;
    for (const Json& record : fromServer) {
        const QString address = textAt(record, "videoUrl").trimmed();
        const auto found = localByAddress.constFind(address);
        const bool isLocal = found != localByAddress.cend();
        // With a and b known, only a still local, and a, b and c coming from the service, the
        // result is a and c: b was removed here since the question.
        if (address.isEmpty() || there.contains(address) || (!isLocal && known.contains(address)))
            continue;
        there.insert(address);
        // The local record is the base and the service's values go over it. A null there is passed
        // over, or it would wipe out what only this machine knows.
        Json combined = isLocal ? local[*found].record() : Json::object();
        for (const auto& [key, value] : record.items())
            if (!value.is_null())
                combined[key] = value;
        // `fromJson` keeps keys that it finds, so old ones would survive a changed title or
        // address.
        forgetDerivedKeys(combined);
        combined[isOnServerKey] = true;
        merged.push_back(LibraryItem::fromJson(std::move(combined), now));
        if (isLocal)
            taken.insert(*found);
    }
    // What the service cannot know, did not take or has not heard of yet.
    for (size_t index = 0; index < local.size(); ++index)
        if (!taken.contains(index))
            merged.push_back(std::move(local[index]));
    return merged;
}
