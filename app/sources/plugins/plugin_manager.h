#pragma once

#include "app/core/app_context.h"
#include "app/sources/plugins/market_plugin.h"
#include "app/sources/plugins/plugin_http_client.h"
#include "app/sources/plugins/rule_pages.h"
#include "platform/async/stream.h"

/// The rules that are installed, and all that is done with them. App-wide. Whatever fails throws a Failure.
///
///     auto& plugins = context.get<PluginManager>();
///     Stream<PluginSearchResult> found = plugins.searchAllParallel(keyword);
///     while (const auto result = co_await found.next())
///         show(*result);
///
/// A result opens with its rule: open("AnimePlayerPage", {{"pluginName", result->pluginName}, {"url",
/// item.url}, {"title", item.name}}).
class PluginManager : public QObject {
    Q_OBJECT

public:
    explicit PluginManager(AppContext& context);

    /// Reads them from disk, once. Whoever asks for `plugins` waits for it first; operations do so
    /// themselves.
    Task<> ensureLoaded();
    const std::vector<RulePlugin>& plugins() const { return plugins_; }
    /// Null when there is none of that name.
    const RulePlugin* findPlugin(const QString& name) const;

    /// Searches the sites of all rules at once. Gives what each found as soon as it is there; a site that
    /// fails or finds nothing is missing.
    Stream<PluginSearchResult> searchAllParallel(QString keyword);
    /// The episodes on a title's page.
    Task<std::vector<EpisodeLine>> fetchLines(QString pluginName, QString address);

    /// Keeps a new rule; refused when another has its name.
    Task<> addPlugin(RulePlugin plugin);
    /// Keeps it in place of the installed one of that name.
    Task<> updatePlugin(RulePlugin plugin);
    Task<> uninstall(QString name);

    /// What the repository offers; marketEntries adds what is installed.
    Task<std::vector<MarketPlugin>> listRepositoryPlugins();
    /// Also brings an installed rule up to date.
    Task<> installFromRepository(QString name);

signals:
    void changed();

private:
    Task<> load();
    Task<> save(RulePlugin plugin);
    void put(RulePlugin plugin);
    void tellCount();
    QString repositoryAddress() const;

    using Found = std::shared_ptr<StreamSource<PluginSearchResult>>;
    Task<> searchAll(QString keyword, Found found);
    Task<> searchOne(RulePlugin rule, QString keyword, Found found);

    AppContext& context_;
    PluginHttpClient http_;
    QString folder_;
    std::vector<RulePlugin> plugins_;
    std::optional<Task<>> loading_;
};
