#include "app/sources/media_server/emby_provider.h"

#include "platform/text/log.h"

namespace {
const QString enabledKey = QStringLiteral("emby_cache_enabled");
const QString durationKey = QStringLiteral("emby_cache_duration_minutes");
const QString resumeKey = QStringLiteral("resume_all_all_12");
const QString nextUpKey = QStringLiteral("nextup_12");
} // namespace

EmbyProvider::EmbyProvider(EmbyService& service, EmbyAccountStore& accounts, Preferences& preferences,
                           Clock& clock, const QString& cacheFile)
    : service_(service)
    , accounts_(accounts)
    , preferences_(preferences)
    , clock_(clock)
    , cache_(cacheFile, clock)
    , cacheEnabled_(preferences.boolean(enabledKey).value_or(true))
    , cacheMinutes_(int(preferences.integer(durationKey).value_or(5))) {
    connect(&service, &EmbyService::sessionChanged, this, &EmbyProvider::changed);
    connect(&accounts, &EmbyAccountStore::changed, this, &EmbyProvider::followAccount);
    connect(&service, &EmbyService::playbackStopped, this, [this] {
        cache_.remove(resumeKey);
        cache_.remove(nextUpKey);
        emit watchedChanged();
    });
    followAccount();
}

void EmbyProvider::followAccount() {
    const auto current = accounts_.currentAccount();
    const QString account =
        current ? QStringList{current->id, current->serverUrl, current->username}.join(' ') : QString();
    cache_.belongTo(account);
    if (account != account_) {
        account_ = account;
        inFlight_.clear();
        emit accountChanged();
    }
    emit changed();
}

Task<> EmbyProvider::initialize() {
    problem_.clear();
    needsPassword_ = false;
    isConnecting_ = true;
    emit changed();
    try {
        co_await opening_(service_.initialize());
    } catch (const Failure& failure) {
        logLine(QStringLiteral("Emby Provider: 初始化失败: ") + failure.message());
        problem_ = failure.message();
        needsPassword_ = dynamic_cast<const EmbyPasswordMissing*>(&failure) != nullptr;
    }
    isConnecting_ = false;
    emit changed();
    if (isLoggedIn() && problem_.isEmpty())
        co_await learnServerName();
}

Task<> EmbyProvider::refreshLoginState() {
    if (!hasAccount() || isConnecting_ || (isLoggedIn() && problem_.isEmpty()))
        co_return;
    co_await initialize();
}

Task<> EmbyProvider::learnServerName() {
    const auto account = accounts_.currentAccount();
    if (!account || !account->serverName.isEmpty())
        co_return;
    try {
        const QString name = co_await service_.serverNameOf(account->serverUrl);
        if (!name.isEmpty())
            accounts_.change(account->id, [&name](EmbyAccount& edited) { edited.serverName = name; });
    } catch (const Failure& failure) {
        logLine(QStringLiteral("Emby Provider: 获取服务器名称失败: ") + failure.message());
    }
}

QString EmbyProvider::serverName() const {
    const auto account = accounts_.currentAccount();
    return account && !account->serverName.isEmpty() ? account->serverName : QStringLiteral("Emby");
}

Task<Json> EmbyProvider::getLibraries(bool isForced) {
    return cached(QStringLiteral("libraries"), isForced, [](EmbyApi& api) { return api.getViews(); });
}

Task<Json> EmbyProvider::getLatestItems(bool isForced, int count, QString libraryId) {
    const QString key = QStringLiteral("latest_%1_all_%2")
                            .arg(libraryId.isEmpty() ? QStringLiteral("all") : libraryId)
                            .arg(count);
    return cached(key, isForced, [=](EmbyApi& api) { return api.getLatestItems(count, libraryId); });
}

Task<Json> EmbyProvider::getNextUp(bool isForced) {
    return cached(nextUpKey, isForced, [](EmbyApi& api) { return api.getNextUp(); });
}

Task<Json> EmbyProvider::getResumeItems(bool isForced) {
    return cached(resumeKey, isForced, [](EmbyApi& api) { return api.getResumeItems(); });
}

Task<Json> EmbyProvider::getRecommendedItems() {
    return ask([](EmbyApi& api) { return api.getRecommendedItems(); });
}

Task<Json> EmbyProvider::getSearchRecommendations() {
    return cached(QStringLiteral("search_recommendations_20_Movie,Series_IsFavoriteOrLiked,Random"), false,
                  [](EmbyApi& api) { return api.getSearchRecommendations(); });
}

Task<Json> EmbyProvider::getStreamUrl(QString itemId, Json mediaSource) {
    return ask(
        [=, now = clock_.now()](EmbyApi& api) { return api.getStreamAddress(itemId, mediaSource, now); });
}

Task<Json> EmbyProvider::cached(QString key, bool isForced, EmbyService::Question question) {
    if (!isForced) {
        if (cacheEnabled_)
            if (std::optional<Json> known = cache_.read(key, std::chrono::minutes(cacheMinutes_)))
                co_return std::move(*known);
        if (const auto running = inFlight_.find(key);
            running != inFlight_.end() && !running->second.isDone()) {
            logLine(QStringLiteral("等待已存在的请求: ") + key);
            const Task<Json> fetching = running->second;
            co_return co_await fetching;
        }
    }
    const Task<Json> fetching = fetch(key, question);
    inFlight_.insert_or_assign(key, fetching);
    co_return co_await fetching;
}

Task<Json> EmbyProvider::fetch(QString key, EmbyService::Question question) {
    const QString account = account_;
    const Json list = co_await ask(question);
    if (cacheEnabled_ && account == account_)
        cache_.store(key, list);
    co_return list;
}

void EmbyProvider::setCacheEnabled(bool isEnabled) {
    cacheEnabled_ = isEnabled;
    preferences_.set(enabledKey, isEnabled);
    if (!isEnabled)
        cache_.clear();
    emit changed();
}

void EmbyProvider::setCacheDuration(int minutes) {
    cacheMinutes_ = minutes;
    preferences_.set(durationKey, minutes);
    emit changed();
}

void EmbyProvider::clearCache() {
    cache_.clear();
    // Older versions kept the answers among the settings.
    for (const QString& key : preferences_.keys(QStringLiteral("emby_cache_")))
        if (key != enabledKey && key != durationKey)
            preferences_.remove(key);
    emit changed();
}
