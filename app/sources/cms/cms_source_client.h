#pragma once

#include "app/sources/cms/cms_reply_cache.h"
#include "platform/http/http_client.h"

/// Asks the sources what they have, and remembers their answers: in memory for half an hour, in files for a
/// day. App-wide. What fails has its whole reason for the person in its text.
class CmsSourceClient : public QObject {
    Q_OBJECT

public:
    static constexpr int pageSize = 30;

    CmsSourceClient(HttpClient& http, Clock& clock, QString cacheFolder);

    /// With `force` the source is asked, whatever is remembered.
    /// The reply's "class" names the categories of a source.
    Task<CmsReply> fetchInfo(QString address, bool force);
    /// One page of a category; without one, of the newest videos.
    Task<CmsReply> fetchList(QString address, std::optional<qint64> typeId, int page, bool force);

    /// Of the files, in bytes.
    Task<qint64> cacheSize();
    /// Fails when the files cannot be removed.
    Task<> clearAllCache();

private:
    struct Folder;

    Task<CmsReply> fetch(QString url, QString key, bool force);
    Task<std::optional<CmsReply>> readCache(QString key);
    Task<> saveCache(QString key, CmsReply reply);
    Task<> removeOldFiles();

    HttpClient& http_;
    Clock& clock_;
    /// Shared with the workers.
    std::shared_ptr<Folder> folder_;
    CmsReplyCache cache_;
    bool isTidy_ = false;
};
