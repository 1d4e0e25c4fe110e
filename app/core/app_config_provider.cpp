#include "app/core/app_config_provider.h"

#include "app/core/json_path.h"
#include "platform/text/date_text.h"
#include "platform/text/log.h"

namespace {

const QString cacheKey = QStringLiteral("app_config_cache");
const QString cacheTimeKey = QStringLiteral("app_config_cache_time");

/// Others are errors in disguise, and would hold for an hour.
bool isConfiguration(const std::optional<Json>& answer) {
    return answer && valueAt(*answer, "features").is_object();
}

} // namespace

AppConfigProvider::AppConfigProvider(ApiClient& api, Clock& clock, Preferences& preferences)
    : api_(api)
    , clock_(clock)
    , preferences_(preferences) {}

Task<bool> AppConfigProvider::ensureInitialized() {
    if (isInitialised_)
        co_return true;
    if (!initialising_ || initialising_->isDone())
        initialising_ = initialize();
    const Task<bool> initialising = *initialising_;
    co_return co_await initialising;
}

Task<bool> AppConfigProvider::initialize() {
    const bool cached = loadCachedConfig();
    const bool fetched = co_await fetchFromServer(!cached);
    isInitialised_ = cached || fetched;
    if (!isInitialised_)
        logLine(QStringLiteral("无缓存且服务器获取失败，初始化失败"));
    co_return isInitialised_;
}

bool AppConfigProvider::loadCachedConfig() {
    const auto cached = preferences_.record(cacheKey);
    if (!isConfiguration(cached))
        return false;
    config_ = *cached;
    fetched_ = jsonBytes(config_);
    if (const auto time = preferences_.text(cacheTimeKey))
        lastChange_ = tryParseDateTime(*time);
    configChanged();
    return true;
}

Task<bool> AppConfigProvider::fetchFromServer(bool force) {
    if (!force && isFresh())
        co_return true;
    // Who forces it asks for somebody new, and a fetch that is under way was for nobody.
    if (force || !fetching_ || fetching_->isDone())
        fetching_ = fetch();
    const Task<bool> fetching = *fetching_;
    co_return co_await fetching;
}

bool AppConfigProvider::isFresh() const {
    if (lastAnswer_ && clock_.elapsed() - *lastAnswer_ < 1min)
        return true;
    // A last change that lies ahead comes from a wrong clock and must not stop the fetching.
    const qint64 age = lastChange_ ? lastChange_->secsTo(clock_.now()) : -1;
    return age >= 0 && age <= 3600;
}

Task<bool> AppConfigProvider::fetch() {
    logLine(QStringLiteral("从服务器获取配置..."));
    const int number = ++fetches_;
    try {
        const HttpReply reply = co_await api_.get("/api/config", HttpHeaders(), 15s);
        if (number != fetches_) {
            // Somebody signed in meanwhile, and the newer answer is theirs.
            const Task<bool> newer = *fetching_;
            co_return co_await newer;
        }
        const auto config = reply.json();
        if (reply.status != 200 || !isConfiguration(config))
            throw Failure(QString::number(reply.status));
        logLine(QStringLiteral("获取到新配置: ") + jsonText(valueAt(*config, "features")));
        lastAnswer_ = clock_.elapsed();
        const QByteArray fetched = jsonBytes(*config);
        if (fetched == fetched_) {
            logLine(QStringLiteral("配置无变化"));
            co_return true;
        }
        logLine(QStringLiteral("配置有变化，更新本地配置"));
        fetched_ = fetched;
        config_ = *config;
        lastChange_ = clock_.now();
        saveCache();
        configChanged();
        co_return true;
    } catch (const Failure& failure) {
        logLine(QStringLiteral("获取配置失败: ") + failure.message());
        co_return false;
    }
}

void AppConfigProvider::saveCache() {
    preferences_.setRecord(cacheKey, config_);
    preferences_.set(cacheTimeKey, lastChange_->toString(Qt::ISODateWithMs));
}

const Json& AppConfigProvider::valueAtPath(const QString& path) const { return ::valueAtPath(config_, path); }

bool AppConfigProvider::isFeatureEnabled(const QString& name, bool byDefault) const {
    const Json& onPlatform = valueAtPath(QStringLiteral("features.android.") + name);
    const Json& flag = onPlatform.is_null() ? valueAtPath(QStringLiteral("features.") + name) : onPlatform;
    return flag.is_null() ? byDefault : flag == Json(true);
}

void AppConfigProvider::setDebugModeActive() {
    preferences_.set("debug_mode_active", true);
    configChanged();
}

void AppConfigProvider::enableFeatureOnAllPlatforms(const QString& name) {
    if (const auto features = config_.find("features"); features != config_.end() && features->is_object()) {
        const std::string key = name.toStdString();
        for (const char* platform : {"android", "ios"})
            if (const auto flags = features->find(platform); flags != features->end() && flags->is_object())
                (*flags)[key] = true;
        (*features)[key] = true;
    }
    configChanged();
}

void AppConfigProvider::configChanged() {
    ++revision_;
    emit changed();
}
