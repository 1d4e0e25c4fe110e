#pragma once

#include "app/core/api_client.h"
#include "app/core/app_context.h"
#include "platform/preferences/preferences.h"

/// The configuration that the service publishes: feature flags, notices, a few contents. The last copy is
/// kept, so the client starts with it even offline.
///
/// QML binds to it through `revision`, which changes with the content:
///     visible: AppConfigProvider.revision, AppConfigProvider.isFeatureEnabled("room")
class AppConfigProvider : public QObject {
    Q_OBJECT
    QML_ELEMENT
    QML_SINGLETON
    APP_WIDE(AppConfigProvider)
    Q_PROPERTY(int revision READ revision NOTIFY changed)

public:
    AppConfigProvider(ApiClient& api, Clock& clock, Preferences& preferences);

    /// True when a configuration is there. Tries again at the next call when there was none.
    Task<bool> ensureInitialized();
    /// At most once an hour unless forced. Never fails; false when the service gave none.
    Task<bool> fetchFromServer(bool force = false);

    /// Only the truth value true enables. The default counts when the service does not say.
    Q_INVOKABLE bool isFeatureEnabled(const QString& name, bool byDefault = true) const;
    /// The value at a path such as "features.promotion"; null when there is none.
    const Json& valueAtPath(const QString& path) const;
    Q_INVOKABLE QVariant value(const QString& path) const { return jsonToVariant(valueAtPath(path)); }

    /// Debug mode is turned on with a code and stays on.
    bool isDebugModeActive() const { return preferences_.boolean("debug_mode_active").value_or(false); }
    void setDebugModeActive();
    /// Counts as enabled until the configuration is replaced.
    void enableFeatureOnAllPlatforms(const QString& name);

    int revision() const { return revision_; }

signals:
    void changed();

private:
    Task<bool> initialize();
    Task<bool> fetch();
    bool isFresh() const;
    bool loadCachedConfig();
    void saveCache();
    void configChanged();

    ApiClient& api_;
    Clock& clock_;
    Preferences& preferences_;
    Json config_ = Json::object();
    /// As the service sent it, so that a forced feature does not pass for a difference.
    QByteArray fetched_;
    std::optional<QDateTime> lastChange_;
    std::optional<Task<bool>> initialising_;
    std::optional<Task<bool>> fetching_;
    int fetches_ = 0;
    /// When the service last answered in this run.
    std::optional<milliseconds> lastAnswer_;
    bool isInitialised_ = false;
    int revision_ = 0;
};
