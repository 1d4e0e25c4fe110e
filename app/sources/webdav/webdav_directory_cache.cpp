/*
 * Keeps folder listings in memory, timed by the clock it is given. Reading never removes an
 * outdated listing: it stays until it is overwritten, evicted or cleared.
 */
#include "app/sources/webdav/webdav_directory_cache.h"

namespace {

constexpr milliseconds validity = 5min;
constexpr size_t capacity = 360;
constexpr size_t evictedAtOnce = 72;

} // namespace

WebDavFolder WebDavDirectoryCache::find(const WebDavAccount& account, const QString& folder) const {
    const auto seen = folders_.find({account.server, account.username, folder});
    if (seen == folders_.end() || clock_.elapsed() - seen->second.at > validity)
        return nullptr;
    return seen->second.entries;
}

void WebDavDirectoryCache::put(const WebDavAccount& account, const QString& folder, WebDavFolder entries) {
    if (folders_.size() >= capacity)
        evictOldest();
    folders_[{account.server, account.username, folder}] = {std::move(entries), clock_.elapsed()};
}

void WebDavDirectoryCache::evictOldest() {
    std::vector<milliseconds> times;
    for (const auto& [key, seen] : folders_)
        times.push_back(seen.at);
    std::ranges::nth_element(times, times.begin() + evictedAtOnce - 1);
    // The 72nd oldest time stands at index 71. Listings with that same time go as well, so more
    // than 72 may be erased.
    const milliseconds newest = times[evictedAtOnce - 1];
    std::erase_if(folders_, [newest](const auto& folder) { return folder.second.at <= newest; });
}
