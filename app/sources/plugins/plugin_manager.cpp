/*
 * Keeps the installed rules twice, as files in the plugins folder and as a list in memory, and
 * runs downloads and searches with them. Work that uses the list first waits for one shared load.
 * A change goes to disk on a worker and reaches the list once that has succeeded; then the new
 * count is told and changed() is emitted. Searches and page reads work on copies of a rule, since
 * the list can change while they wait.
 */
#include "app/sources/plugins/plugin_manager.h"

#include "app/core/outside_addresses.h"
#include "app/core/outside_host.h"
#include "app/core/process_settings.h"
#include "app/library/video_sources.h"
#include "app/settings/plugin_settings.h"
#include "platform/saved_file/saved_file.h"
#include "platform/text/log.h"
#include "platform/text/url_text.h"

#include <QDir>
#include <QElapsedTimer>

namespace {

constexpr OutsideHost repository{"rule_repository", OutsideAddresses::ruleRepository};
/// Takes the whole address of what it fetches behind its own.
constexpr OutsideHost mirror{"rule_mirror", OutsideAddresses::ruleMirror};

constexpr qint64 mostFileBytes = 1'000'000;

struct StoredRule {
    QString path;
    RulePlugin rule;
};

/// For workers, like all that touches the folder.
std::vector<StoredRule> readRules(const QString& folder) {
    std::vector<StoredRule> rules;
    // In order of file name, because load() keeps the first of several rules with one name: the
    // same file should win at each start.
    for (const QFileInfo& info : QDir(folder).entryInfoList({}, QDir::Files, QDir::Name)) {
        if (!info.fileName().endsWith(QLatin1String(".json")))
            continue;
        // One bad file is logged and passed over, so the rest still load.
        try {
            QFile file(info.filePath());
            // A longer file is read up to the limit, and an object cut short there no longer
            // parses, so it is skipped like other bad JSON.
            const auto json = file.open(QFile::ReadOnly) ? parseJson(file.read(mostFileBytes)) : std::nullopt;
            if (!json)
                throw Failure(QStringLiteral("不是 JSON"));
            rules.push_back({info.filePath(), RulePlugin::fromJson(*json)});
        } catch (const Failure& failure) {
            logLine(
                QStringLiteral("解析本地插件文件失败: %1, 错误: %2").arg(info.filePath(), failure.message()));
        }
    }
    return rules;
}

/// Whatever its files are called: people also put some there by hand.
void removeRule(const QString& folder, const QString& name, const QString& exceptPath = {}) {
    for (const StoredRule& stored : readRules(folder)) {
        // Paths are compared as text, so exceptPath must be spelled as the folder listing spells
        // it, or the file just written would go too. Left empty, it spares none.
        if (stored.rule.name != name || stored.path == exceptPath)
            continue;
        if (QFile file(stored.path); !file.remove())
            throw Failure(file.errorString());
    }
}

} // namespace

// The data folder is read once, here. It must be set in ProcessSettings before the manager is
// made; a later change does not move the rules.
PluginManager::PluginManager(AppContext& context)
    : context_(context)
    , http_(context.get<HttpClient>())
    , folder_(context.get<ProcessSettings>().dataFolder + QStringLiteral("/plugins")) {}

Task<> PluginManager::ensureLoaded() {
    // The task is kept after it is done. Callers that come during the load share it, and later
    // ones wait on a finished task instead of reading the folder again.
    if (!loading_)
        loading_ = load();
    const Task<> loading = *loading_;
    co_await loading;
}

Task<> PluginManager::load() {
    const Task<std::vector<StoredRule>> reading =
        inBackground([folder = folder_] { return readRules(folder); });
    const std::vector<StoredRule> rules = co_await reading;
    for (const StoredRule& stored : rules)
        if (!findPlugin(stored.rule.name))
            plugins_.push_back(stored.rule);
    tellCount();
}

// The match is exact, so "Lake" does not find "lake". The pointer leads into plugins_ and holds
// until the list next changes; copy the rule before waiting for anything.
const RulePlugin* PluginManager::findPlugin(const QString& name) const {
    const auto found = std::ranges::find(plugins_, name, &RulePlugin::name);
    return found == plugins_.end() ? nullptr : &*found;
}

// Has to follow each change of plugins_. load() also calls it when the folder was empty, so that a
// count of 0 is told as well.
void PluginManager::tellCount() {
    context_.get<VideoSources>().setState(QStringLiteral("anime"), {.ruleCount = int(plugins_.size())});
    emit changed();
}

// An updated rule keeps its place in the list; a new one goes to the end.
void PluginManager::put(RulePlugin plugin) {
    const auto found = std::ranges::find(plugins_, plugin.name, &RulePlugin::name);
    if (found == plugins_.end())
        plugins_.push_back(std::move(plugin));
    else
        *found = std::move(plugin);
    tellCount();
}

Task<> PluginManager::save(RulePlugin plugin) {
    // Throws for a name that cannot be a file name, before anything is written.
    const QString path = folder_ + '/' + ruleFileName(plugin.name);
    // Where "Lake" and "lake" are one file, the other rule would be lost.
    for (const RulePlugin& other : plugins_)
        if (other.name != plugin.name && other.name.compare(plugin.name, Qt::CaseInsensitive) == 0)
            throw Failure(QStringLiteral("已有同名插件: ") + other.name);
    // The new file is written before others with that rule name are removed, so a throw while
    // writing leaves the old ones in place. The list is touched last, by put(), and stays as it
    // was when this fails.
    const Task<> saving = inBackground([folder = folder_, path, plugin] {
        QDir().mkpath(folder);
        saveFile(path, jsonBytes(plugin.toJson()));
        removeRule(folder, plugin.name, path);
    });
    co_await saving;
    put(std::move(plugin));
}

Task<> PluginManager::addPlugin(RulePlugin plugin) {
    // The check below needs the loaded list: before that it is empty, and a name already taken
    // would look free.
    co_await ensureLoaded();
    if (findPlugin(plugin.name))
        throw Failure(QStringLiteral("已有同名插件: ") + plugin.name);
    const Task<> saving = save(std::move(plugin));
    co_await saving;
}

Task<> PluginManager::updatePlugin(RulePlugin plugin) {
    // The name is the key, so a rule cannot be renamed this way: under its new name it is not
    // found.
    co_await ensureLoaded();
    if (!findPlugin(plugin.name))
        throw Failure(QStringLiteral("未找到插件: ") + plugin.name);
    const Task<> saving = save(std::move(plugin));
    co_await saving;
}

// A name that is not installed is no error. The files go first, so when one cannot be removed the
// rule stays in the list.
Task<> PluginManager::uninstall(QString name) {
    co_await ensureLoaded();
    const Task<> removing = inBackground([folder = folder_, name] { removeRule(folder, name); });
    co_await removing;
    std::erase_if(plugins_, [&name](const RulePlugin& plugin) { return plugin.name == name; });
    tellCount();
}

// With the mirror on, a repository address R behind a mirror address M becomes M/R, with R whole,
// scheme included.
QString PluginManager::repositoryAddress() const {
    const QString address = addressOf(context_, repository);
    return context_.get<PluginSettings>().isMirrorEnabled() ? addressOf(context_, mirror) + '/' + address
                                                            : address;
}

Task<std::vector<MarketPlugin>> PluginManager::listRepositoryPlugins() {
    HttpRequest request{.url = repositoryAddress() + QStringLiteral("/index.json")};
    const Task<QString> asking = http_.text(std::move(request));
    const std::optional<Json> index = parseJson(co_await asking);
    if (!index || !index->is_array())
        throw Failure(QStringLiteral("规则仓库的目录无法读取"));
    std::vector<MarketPlugin> offered;
    // An entry that cannot be read costs just itself, while an index that is no array fails the
    // whole call.
    for (const Json& entry : *index) {
        try {
            offered.push_back(MarketPlugin::fromJson(entry));
        } catch (const Failure& failure) {
            logLine(QStringLiteral("解析插件项失败: ") + failure.message());
        }
    }
    co_return offered;
}

Task<> PluginManager::installFromRepository(QString name) {
    co_await ensureLoaded();
    HttpRequest request{.url = repositoryAddress() + QStringLiteral("/rules/") + pathSegment(name) +
                               QStringLiteral(".json")};
    const Task<QString> asking = http_.text(std::move(request));
    const std::optional<Json> rule = parseJson(co_await asking);
    if (!rule)
        throw Failure(QStringLiteral("规则文件无法读取"));
    // Goes straight to save(), without the checks of addPlugin() and updatePlugin(), so it both
    // adds and replaces.
    const Task<> saving = save(RulePlugin::fromJson(*rule));
    co_await saving;
}

Stream<PluginSearchResult> PluginManager::searchAllParallel(QString keyword) {
    auto found = std::make_shared<StreamSource<PluginSearchResult>>();
    // Taken before the source is moved away in the next line, which leaves `found` empty.
    const Stream<PluginSearchResult> stream = found->stream();
    searchAll(std::move(keyword), std::move(found));
    return stream;
}

Task<> PluginManager::searchAll(QString keyword, Found found) {
    co_await ensureLoaded();
    logLine(QStringLiteral("开始并行搜索: %1，共 %2 个插件").arg(keyword).arg(plugins_.size()));
    if (plugins_.empty())
        logLine(QStringLiteral("没有可用的插件"));
    // The last one to end lets go of the source, and that ends the stream.
    for (const RulePlugin& rule : plugins_)
        searchOne(rule, keyword, found);
}

// Takes its arguments by value, because it runs on after the loop that started it has ended. Its
// copy of `found` holds the stream open until this search is over.
Task<> PluginManager::searchOne(RulePlugin rule, QString keyword, Found found) {
    QElapsedTimer time;
    time.start();
    // Nobody awaits this task, so a Failure has to end here, as a log line; the searches of other
    // sites go on.
    try {
        HttpRequest request = searchRequest(rule, keyword);
        logLine(QStringLiteral("【DEBUG】搜索URL: ") + redactAddress(request.url));
        const Task<QString> asking = http_.text(std::move(request));
        const QString html = co_await asking;
        const Task<PluginSearchResult> reading =
            inBackground([rule, html] { return readSearchPage(rule, html); });
        PluginSearchResult result = co_await reading;
        const QString outcome = result.items.empty()
                                    ? QStringLiteral("无结果")
                                    : QStringLiteral("找到 %1 个结果").arg(result.items.size());
        logLine(
            QStringLiteral("插件 %1 搜索完成，%2，耗时: %3ms").arg(rule.name, outcome).arg(time.elapsed()));
        if (!result.items.empty())
            found->push(std::move(result));
    } catch (const Failure& failure) {
        logLine(QStringLiteral("插件 %1 搜索出错，耗时: %2ms，错误: %3")
                    .arg(rule.name)
                    .arg(time.elapsed())
                    .arg(failure.message()));
    }
}

Task<std::vector<EpisodeLine>> PluginManager::fetchLines(QString pluginName, QString address) {
    co_await ensureLoaded();
    const RulePlugin* found = findPlugin(pluginName);
    if (!found)
        throw Failure(QStringLiteral("未找到插件: ") + pluginName);
    // A copy, since an update or uninstall during the download could leave `found` dangling.
    const RulePlugin rule = *found;
    const Task<QString> asking = http_.text(titleRequest(rule, address));
    const QString html = co_await asking;
    const Task<std::vector<EpisodeLine>> reading =
        inBackground([rule, html] { return readTitlePage(rule, html); });
    co_return co_await reading;
}
