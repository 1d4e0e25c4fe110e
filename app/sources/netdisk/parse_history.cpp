#include "app/sources/netdisk/parse_history.h"

#include "app/core/user_key.h"
#include "platform/text/date_text.h"

namespace {
constexpr size_t most = 30;
}

/// They have pass codes, which are nothing for whoever signs in next.
QString NetdiskParseHistoryStore::key() const {
    return userKey(preferences_, session_, QStringLiteral("netdisk_parse_history_v1"));
}

NetdiskParseHistoryStore::Records NetdiskParseHistoryStore::load(const QDateTime& now) const {
    Records records;
    for (const Json& saved : preferences_.record(key(), Json::array())) {
        const NetdiskParseRecord record{textAt(saved, "url"), textAt(saved, "passcode"),
                                        textAt(saved, "provider"),
                                        tryParseDateTime(textAt(saved, "created_at")).value_or(now)};
        if (!record.url.isEmpty())
            records.push_back(record);
    }
    return records;
}

NetdiskParseHistoryStore::Records NetdiskParseHistoryStore::add(const NetdiskParseRecord& record) const {
    Records records = load(record.createdAt);
    std::erase_if(records, [&record](const NetdiskParseRecord& other) { return other.isSameAs(record); });
    records.insert(records.begin(), record);
    if (records.size() > most)
        records.resize(most);
    save(records);
    return records;
}

NetdiskParseHistoryStore::Records NetdiskParseHistoryStore::remove(const NetdiskParseRecord& record) const {
    Records records = load(record.createdAt);
    std::erase_if(records, [&record](const NetdiskParseRecord& other) { return other.isSameAs(record); });
    save(records);
    return records;
}

void NetdiskParseHistoryStore::clear() const { preferences_.remove(key()); }

void NetdiskParseHistoryStore::save(const Records& records) const {
    Json list = Json::array();
    for (const NetdiskParseRecord& record : records)
        list.push_back({{"url", record.url},
                        {"passcode", record.passcode},
                        {"provider", record.provider},
                        {"created_at", record.createdAt.toString(Qt::ISODateWithMs)}});
    preferences_.setRecord(key(), list);
}
