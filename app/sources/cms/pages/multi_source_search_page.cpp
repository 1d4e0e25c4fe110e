#include "app/sources/cms/pages/multi_source_search_page.h"

#include "app/core/auth_session.h"
#include "app/core/notices.h"
#include "app/sources/cms/pages/source_changes.h"
#include "app/sources/cms/search_source_store.h"
#include "app/sources/cms/source_exchange.h"
#include "app/sources/cms/source_request.h"
#include "platform/text/log.h"
#include "platform/text/url_text.h"

namespace {

const QString proxyKey = QStringLiteral("proxy_settings");
const QString proxyHelpKey = QStringLiteral("proxy_help_shown");
const QString guideKey = QStringLiteral("search_guide_shown");
const QString suggestionsKey = QStringLiteral("search_suggestions_enabled");

} // namespace

void MultiSourceSearchPage::opened() {
    connect(&app<SearchSourceStore>(), &SearchSourceStore::changed, this,
            &MultiSourceSearchPage::readEngines);
    // Room for the results, once there are some.
    connect(&results_, &PagedListModel::stateChanged, this, [this] {
        if (results_.isLoading() || results_.count() == 0 || std::exchange(hasMadeRoom_, true))
            return;
        sideBarCollapsed_ = true;
        emit changed();
    });
    hotSearches_.load();
    start();
}

Task<> MultiSourceSearchPage::start() {
    co_await loadEngines();
    if (!initialKeyword_.isEmpty())
        search(initialKeyword_);
    if (engines_.empty() || app<Preferences>().boolean(guideKey).value_or(false))
        co_return;
    co_await app<Clock>().wait(800ms);
    isTourShown_ = true;
    emit changed();
}

Task<> MultiSourceSearchPage::loadEngines() {
    QString problem;
    try {
        const ApiBody nothing;
        const HttpReply reply =
            co_await app<AuthSession>().sendAuthorized("/api/search_sources", "GET", nothing, 10s);
        const Json records = reply.json().value_or(Json());
        if (reply.status != 200)
            problem = QString::number(reply.status);
        else if (!records.is_array())
            problem = QStringLiteral("数据格式错误");
        else
            for (const Json& record : records)
                if (const SearchSource source{.record = record}; source.isEnabled())
                    serviceEngines_.push_back({source.name(), source.url(), source.usesProxy()});
    } catch (const Failure& failure) {
        problem = failure.message();
    }
    if (!problem.isEmpty())
        app<Notices>().showSnackBar(QStringLiteral("加载搜索源失败: ") + problem);
    isLoadingSources_ = false;
    readEngines();
    logLine(QStringLiteral("加载到 %1 个可用搜索源").arg(engines_.size()));
}

void MultiSourceSearchPage::readEngines() {
    const QStringList oldNames = engineNames();
    const std::vector<SearchEngine> before = std::exchange(engines_, serviceEngines_);
    for (const SearchSource& source : app<SearchSourceStore>().sources())
        engines_.push_back({source.name(), source.url(), source.usesProxy(), source.id});
    const Json choices = app<Preferences>().record(proxyKey, Json::object());
    for (SearchEngine& engine : engines_)
        engine.usesProxy = flagAt(choices, engine.name.toUtf8(), engine.usesProxy);

    const SearchEngine selected = before.empty() ? SearchEngine() : before[size_t(selectedEngine_)];
    const auto same = std::ranges::find_if(
        engines_, [&selected](const SearchEngine& engine) { return engine.isSameAs(selected); });
    selectedEngine_ = same == engines_.end() ? 0 : int(same - engines_.begin());
    emit enginesChanged();
    if (engineNames() != oldNames)
        emit engineNamesChanged();
    emit changed();
    // What is shown belongs to a source that is gone, or that lies elsewhere now.
    if (!keyword_.isEmpty() && (same == engines_.end() || same->url != selected.url))
        results_.reset();
}

QVariantList MultiSourceSearchPage::engines() const {
    QVariantList engines;
    for (const SearchEngine& engine : engines_)
        engines.append(QVariant::fromValue(engine));
    return engines;
}

QStringList MultiSourceSearchPage::engineNames() const {
    QStringList names;
    for (const SearchEngine& engine : engines_)
        names.append(engine.name);
    return names;
}

void MultiSourceSearchPage::search(const QString& text) {
    const QString keyword = text.trimmed();
    suggestions_.dismiss();
    if (keyword.isEmpty())
        return app<Notices>().showSnackBar(QStringLiteral("请输入搜索关键词"));
    rememberQuery(keyword);
    if (isLoadingSources_)
        return app<Notices>().showSnackBar(QStringLiteral("搜索源未加载完成，请稍后重试"));
    if (engines_.empty())
        return;
    keyword_ = keyword;
    hasMadeRoom_ = false;
    emit changed();
    results_.reset();
}

void MultiSourceSearchPage::selectEngine(int index, const QString& text) {
    if (index < 0 || index >= int(engines_.size()))
        return;
    selectedEngine_ = index;
    // The results are of another source.
    keyword_.clear();
    emit changed();
    if (!text.trimmed().isEmpty())
        search(text);
}

Task<MultiSourceSearchPage::Results::Page> MultiSourceSearchPage::findVideos() {
    QString problem;
    if (engines_.empty())
        co_return Results::Page{{}, true};
    try {
        const SearchEngine engine = engines_[size_t(selectedEngine_)];
        Task<CmsSearchResults> searching =
            engine.usesProxy ? searchByProxy(engine.url, keyword_) : searchDirectly(engine.url, keyword_);
        CmsSearchResults found = co_await searching;
        Results::Page all{std::move(found), true};
        co_return all;
    } catch (const Failure& failure) {
        problem = failure.message();
    }
    throw Failure(QStringLiteral("搜索失败: ") + problem);
}

Task<CmsSearchResults> MultiSourceSearchPage::searchDirectly(QString address, QString keyword) {
    const QString url = withParameters(address, {{"ac", "detail"}, {"wd", keyword}});
    const HttpReply reply = co_await askSource(app<HttpClient>(), url);
    if (reply.status != 200)
        throw Failure(QString::number(reply.status));
    const auto inWorker = inBackground([text = reply.body] {
        CmsSearchResults results;
        appendDirectResults(results, parseJson(text).value_or(Json()));
        return results;
    });
    CmsSearchResults results = co_await inWorker;
    co_return results;
}

Task<CmsSearchResults> MultiSourceSearchPage::searchByProxy(QString address, QString keyword) {
    const QString url = withParameters("/api/proxy_search", {{"source_url", address}, {"keyword", keyword}});
    const ApiBody nothing;
    const HttpReply reply = co_await app<AuthSession>().sendAuthorized(url, "GET", nothing, 10s);
    if (reply.status != 200)
        throw Failure(extractErrorDetail(reply, QString::number(reply.status)));
    const auto inWorker = inBackground([text = reply.body] {
        CmsSearchResults results;
        appendProxyResults(results, valueAt(parseJson(text).value_or(Json()), "data"));
        return results;
    });
    CmsSearchResults results = co_await inWorker;
    co_return results;
}

void MultiSourceSearchPage::openResult(int row) {
    app<Navigator>().show(QStringLiteral("VideoDetailPage"), {{"video", results_.at(row).record()}});
}

bool MultiSourceSearchPage::suggestionsEnabled() const {
    return app<Preferences>().boolean(suggestionsKey).value_or(true);
}

void MultiSourceSearchPage::toggleSuggestions() {
    const bool areWanted = !suggestionsEnabled();
    app<Preferences>().set(suggestionsKey, areWanted);
    suggestions_.dismiss();
    emit changed();
    app<Notices>().showSnackBar(
        areWanted ? QStringLiteral("已开启搜索提示") : QStringLiteral("已关闭搜索提示"), 1000);
}

Task<> MultiSourceSearchPage::askToClearHistory() {
    Notices::Question question{.title = QStringLiteral("清除搜索历史"),
                               .message = QStringLiteral("确定要清除全部搜索历史吗？"),
                               .confirmLabel = QStringLiteral("清除"),
                               .isDestructive = true};
    const bool isMeant = co_await app<Notices>().confirm(std::move(question));
    if (isMeant)
        recent_.clear();
}

void MultiSourceSearchPage::editEngine(int index) {
    const int id = engines_.at(size_t(index)).sourceId;
    if (id != 0)
        editSource(context(), QStringLiteral("SearchEngineDialog"), id);
}

void MultiSourceSearchPage::openHelp() { openImportGuide(context()); }

void MultiSourceSearchPage::openProxySettings() {
    app<Navigator>().show(QStringLiteral("ProxySettingsDialog"), {{"page", QVariant::fromValue(this)}});
}

void MultiSourceSearchPage::setEngineProxy(int index, bool usesProxy) {
    Json choices = app<Preferences>().record(proxyKey, Json::object());
    choices[engines_.at(size_t(index)).name.toStdString()] = usesProxy;
    app<Preferences>().setRecord(proxyKey, choices);
    readEngines();
}

void MultiSourceSearchPage::resetProxySettings() {
    app<Preferences>().setRecord(proxyKey, Json::object());
    readEngines();
}

bool MultiSourceSearchPage::proxyHelpVisible() const {
    return !app<Preferences>().boolean(proxyHelpKey).value_or(false);
}

void MultiSourceSearchPage::dismissProxyHelp() {
    app<Preferences>().set(proxyHelpKey, true);
    emit changed();
}

void MultiSourceSearchPage::markGuideShown() {
    app<Preferences>().set(guideKey, true);
    isTourShown_ = false;
    emit changed();
}
