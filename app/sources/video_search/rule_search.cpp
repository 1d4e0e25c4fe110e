/*
 * Runs one search over the rules and turns what streams in into two lists: the groups, and the
 * rows of the chosen group. search() waits for the rules to load, then add() takes each answer
 * into results_, from which showResults() rebuilds both lists. Both waits go through latest_,
 * which clear() cancels, so a new search or a clear() ends the older one. open() and copyLink()
 * work out a row's address only when asked.
 */
#include "app/sources/video_search/rule_search.h"

#include "app/core/navigator.h"
#include "app/core/notices.h"
#include "platform/text/log.h"

#include <QClipboard>
#include <QGuiApplication>

Task<> RuleSearch::search(QString keyword) {
    clear();
    isSearching_ = true;
    emit changed();
    PluginManager& manager = plugins();
    const Task<> loading = manager.ensureLoaded();
    co_await latest_(loading);
    total_ = int(manager.plugins().size());
    emit changed();
    logLine(QStringLiteral("开始搜索关键词: %1，可用插件数量: %2").arg(keyword).arg(total_));
    Stream<PluginSearchResult> found = manager.searchAllParallel(keyword);
    try {
        while (true) {
            const Task<std::optional<PluginSearchResult>> waiting = found.next();
            std::optional<PluginSearchResult> result = co_await latest_(waiting);
            if (!result)
                break;
            add(std::move(*result));
        }
    } catch (const Failure& failure) {
        logLine(QStringLiteral("规则源搜索失败: ") + failure.message());
        // What came in before the failure stays listed; only the running state ends, and the
        // failure goes on to the caller.
        isSearching_ = false;
        emit changed();
        throw;
    }
    isSearching_ = false;
    emit changed();
}

void RuleSearch::clear() {
    latest_.cancel();
    isSearching_ = false;
    completed_ = 0;
    total_ = 0;
    results_.clear();
    group_ = allResults;
    showResults();
}

void RuleSearch::add(PluginSearchResult result) {
    // Counts answers, not hits: one without items moves the progress on too, though it gets no
    // group.
    ++completed_;
    const auto known = std::ranges::find(results_, result.pluginName, &PluginSearchResult::pluginName);
    // A second answer of the same rule replaces the first in its place, so its hits are not listed
    // twice.
    if (known == results_.end())
        results_.push_back(std::move(result));
    else
        *known = std::move(result);
    showResults();
}

void RuleSearch::showResults() {
    // The groups must be shown first, since showGroup() looks the key up in groups_.
    groups_.show(buildAnimeResultGroups(results_, [this](const QString& name) { return labelOf(name); }));
    showGroup(group_);
}

void RuleSearch::showGroup(const QString& key) {
    group_ = key;
    // A key without a group yet gives no rows but stays chosen, so its rows come in once that rule
    // answers with something.
    const AnimeResultGroup* group = find(key);
    rows_.show(group ? group->entries : std::vector<AnimeResultEntry>());
    emit changed();
}

const AnimeResultGroup* RuleSearch::find(const QString& key) const {
    for (int row = 0; row < groups_.rowCount(); ++row)
        if (groups_.at(row).key == key)
            return &groups_.at(row);
    return nullptr;
}

int RuleSearch::count() const {
    const AnimeResultGroup* all = find(allResults);
    return all ? all->count() : 0;
}

QString RuleSearch::labelOf(const QString& pluginName) const {
    const RulePlugin* plugin = plugins().findPlugin(pluginName);
    return plugin ? plugin->title() : pluginName;
}

QString RuleSearch::headingOf(const QString& pluginName) const {
    const AnimeResultGroup* group = find(pluginName);
    return group ? QStringLiteral("%1 · %2").arg(group->label).arg(group->count()) : QString();
}

QString RuleSearch::addressOf(const AnimeResultEntry& entry) const {
    // Stands if the rule has been uninstalled since; a rule that fails to build the address puts
    // its own message here.
    QString problem = QStringLiteral("未找到插件: ") + entry.pluginName;
    try {
        if (const RulePlugin* plugin = plugins().findPlugin(entry.pluginName))
            return plugin->addressOf(entry.url);
    } catch (const Failure& failure) {
        problem = failure.message();
    }
    page_.context().get<Notices>().showSnackBar(problem);
    return {};
}

void RuleSearch::open(int row) {
    const AnimeResultEntry entry = rows_.at(row);
    const QString address = addressOf(entry);
    if (address.isEmpty())
        return;
    const QVariantMap arguments{{"pluginName", entry.pluginName}, {"url", address}, {"title", entry.name}};
    page_.context().get<Navigator>().open("AnimePlayerPage", arguments);
}

void RuleSearch::copyLink(int row) {
    const QString address = addressOf(rows_.at(row));
    if (address.isEmpty())
        return;
    QGuiApplication::clipboard()->setText(address);
    page_.context().get<Notices>().showSnackBar(QStringLiteral("链接已复制"), 1000);
}
