#pragma once

#include "app/sources/cms/cms_reply.h"

#include <chrono>

struct CmsCacheEntry {
    /// After half an hour a source may have something new.
    bool isExpired(std::chrono::milliseconds now) const {
        return std::chrono::floor<std::chrono::minutes>(now - savedAt).count() > 30;
    }

    CmsReply reply;
    std::chrono::milliseconds savedAt{};
};

/// The last replies, at hand for whoever comes back to a category. The time is that of Clock::elapsed.
class CmsReplyCache {
public:
    void put(const QString& key, CmsReply reply, std::chrono::milliseconds now);
    /// Null when there is none. It may have expired.
    const CmsCacheEntry* find(const QString& key) const;
    void clear() { entries_.clear(); }
    size_t size() const { return entries_.size(); }

private:
    /// In the order in which their keys came.
    std::vector<std::pair<QString, CmsCacheEntry>> entries_;
};

/// Under which a reply is kept; `parameters` as listParameters writes them.
QString cmsCacheKey(const QString& address, const QString& action, const QString& parameters = {});
/// Without a category it is the newest videos that are asked for.
QString listParameters(std::optional<qint64> typeId, int page, const QString& action);

/// "512B", "1.5KB".
QString formatResourceCacheSize(qint64 bytes);
