#include "app/sources/cms/cms_reply_cache.h"

#include "app/sources/cms/cms_source_client.h"
#include "platform/text/amount_text.h"

#include <QCryptographicHash>

namespace {
constexpr size_t mostEntries = 50;
}

void CmsReplyCache::put(const QString& key, CmsReply reply, std::chrono::milliseconds now) {
    std::erase_if(entries_, [now](const auto& entry) { return entry.second.isExpired(now); });
    if (entries_.size() >= mostEntries)
        entries_.erase(entries_.begin());
    CmsCacheEntry entry{std::move(reply), now};
    const auto known = std::ranges::find(entries_, key, &std::pair<QString, CmsCacheEntry>::first);
    if (known == entries_.end())
        entries_.emplace_back(key, std::move(entry));
    else
        known->second = std::move(entry);
}

const CmsCacheEntry* CmsReplyCache::find(const QString& key) const {
    const auto known = std::ranges::find(entries_, key, &std::pair<QString, CmsCacheEntry>::first);
    return known == entries_.end() ? nullptr : &known->second;
}

QString cmsCacheKey(const QString& address, const QString& action, const QString& parameters) {
    const QString text = address + '-' + action + '-' + parameters;
    return QString::fromLatin1(QCryptographicHash::hash(text.toUtf8(), QCryptographicHash::Md5).toHex());
}

QString listParameters(std::optional<qint64> typeId, int page, const QString& action) {
    return QStringLiteral("{typeId: %1, page: %2, pageSize: %3, ac: %4}")
        .arg(typeId ? QString::number(*typeId) : QStringLiteral("null"))
        .arg(page)
        .arg(CmsSourceClient::pageSize)
        .arg(action);
}

QString formatResourceCacheSize(qint64 bytes) { return sizeText(double(bytes), {.hasBlank = false}); }
