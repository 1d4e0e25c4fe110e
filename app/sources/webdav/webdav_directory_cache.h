#pragma once

#include "app/sources/webdav/webdav_account.h"
#include "platform/clock/clock.h"

#include <map>

using WebDavFolder = std::shared_ptr<const std::vector<DavEntry>>;

/// What lay in the folders that were seen last, so that the way back takes no time. Each user on each server
/// has folders of their own.
class WebDavDirectoryCache {
public:
    explicit WebDavDirectoryCache(Clock& clock)
        : clock_(clock) {}

    /// Null when it was not seen within five minutes.
    WebDavFolder find(const WebDavAccount& account, const QString& folder) const;
    void put(const WebDavAccount& account, const QString& folder, WebDavFolder entries);
    void clearAll() { folders_.clear(); }

private:
    struct Seen {
        WebDavFolder entries;
        milliseconds at;
    };

    void evictOldest();

    Clock& clock_;
    /// By server, user and path.
    std::map<std::tuple<QString, QString, QString>, Seen> folders_;
};
