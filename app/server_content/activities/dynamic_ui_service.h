#pragma once

#include "app/core/api_client.h"
#include "app/server_content/activities/dynamic_ui.h"
#include "platform/preferences/preferences.h"

struct DynamicUiFetchResult {
    /// Nothing exists under this key.
    bool notConfigured = false;
    /// The last good one when the service has none to give now.
    std::optional<DynamicUiConfig> config;
    /// Why it could not be fetched; empty when it could.
    QString error;
};

/// Fetches screens that the service describes, each under its key, and keeps the last good copy: it shows at
/// once at the next start, and goes on showing while the service is out of reach.
class DynamicUiService : public QObject {
    Q_OBJECT

public:
    DynamicUiService(ApiClient& api, Clock& clock, Preferences& preferences)
        : api_(api)
        , clock_(clock)
        , preferences_(preferences) {}

    /// Never fails. A copy that is less than ten minutes old will do, unless `forceRefresh`.
    Task<DynamicUiFetchResult> fetchSlot(QString slot, bool forceRefresh = false);
    /// The last good copy, however old; none when there never was one.
    std::optional<DynamicUiConfig> lastGood(const QString& slot);
    /// For whoever has changed what lies under a key.
    void clearCache(const QString& slot);

signals:
    /// What lies under that key has been changed from here.
    void changed(const QString& slot);

private:
    struct CacheEntry {
        QDateTime savedAt;
        DynamicUiConfig config;
    };

    Task<DynamicUiFetchResult> fetch(QString slot);
    void forget(const QString& slot);
    const CacheEntry* readCache(const QString& slot);
    void writeCache(const QString& slot, const Json& reply, const DynamicUiConfig& config);

    ApiClient& api_;
    Clock& clock_;
    Preferences& preferences_;
    std::map<QString, CacheEntry> cache_;
};
