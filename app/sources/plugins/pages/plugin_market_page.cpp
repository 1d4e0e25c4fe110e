/*
 * Shows the repository's rules merged with the installed ones, and installs, removes or edits
 * them. load() keeps the repository's answer in offered_, which updateRow() later uses to redo a
 * single row without asking the repository again. Installing and removing both run through
 * change(), which marks the busy rule and reports a failure, and then touch only the row concerned
 * where they can.
 */
#include "app/sources/plugins/pages/plugin_market_page.h"

#include "app/core/navigator.h"
#include "app/core/notices.h"
#include "app/sources/plugins/plugin_manager.h"

Task<PagedList<MarketPlugin>::Page> PluginMarketPage::load() {
    auto& manager = app<PluginManager>();
    co_await manager.ensureLoaded();
    try {
        offered_ = co_await manager.listRepositoryPlugins();
    } catch (const Failure& failure) {
        // With nothing installed there would be no rows to show, so the failure goes on to the
        // list. Otherwise offered_ keeps what an earlier load brought, or stays empty.
        if (manager.plugins().empty())
            throw;
        // What is installed can be used and changed all the same.
        app<Notices>().showErrorToast(QStringLiteral("加载失败: ") + failure.message());
    }
    PagedList<MarketPlugin>::Page page;
    page.items = marketEntries(offered_, manager.plugins());
    page.isLast = true;
    co_return page;
}

void PluginMarketPage::updateRow(const QString& name) {
    const RulePlugin* installed = app<PluginManager>().findPlugin(name);
    const auto offer = std::ranges::find(offered_, name, &MarketPlugin::name);
    // A rule that was removed keeps its row as long as the repository offers it; one that was only
    // installed loses it.
    if (offer == offered_.end() && !installed)
        return plugins_.remove(name);
    // A rule the repository doesn't offer has its details only in its present row, so that row is
    // copied and put back.
    MarketPlugin plugin = offer == offered_.end() ? plugins_.at(plugins_.rowOf(name)) : *offer;
    plugin.setInstalled(installed);
    plugins_.put(plugin);
}

// The texts are taken by value, since the coroutine outlives the call that started it.
Task<bool> PluginMarketPage::change(QString name, QString problem, Task<> work) {
    busyName_ = name;
    emit busyNameChanged();
    bool isDone = false;
    try {
        co_await work;
        isDone = true;
    } catch (const Failure& failure) {
        app<Notices>().showErrorToast(problem + QStringLiteral(": ") + failure.message());
    }
    busyName_.clear();
    emit busyNameChanged();
    co_return isDone;
}

Task<> PluginMarketPage::installOne(QString name) {
    auto& manager = app<PluginManager>();
    // Chosen before the work starts, because afterwards the rule may be installed and a first
    // installation would read as an update.
    const QString problem =
        manager.findPlugin(name) ? QStringLiteral("更新失败") : QStringLiteral("安装失败");
    const Task<bool> changing = change(name, problem, manager.installFromRepository(name));
    if (!co_await changing)
        co_return;
    if (manager.findPlugin(name))
        updateRow(name);
    else
        plugins_.refresh(); // The rule calls itself otherwise than the repository does.
}

Task<> PluginMarketPage::uninstallOne(QString name) {
    Notices::Question question{.title = QStringLiteral("卸载插件"),
                               .message = QStringLiteral("确定要卸载「%1」吗？").arg(name),
                               .confirmLabel = QStringLiteral("卸载"),
                               .isDestructive = true};
    const Task<bool> asking = app<Notices>().confirm(question);
    if (!co_await asking)
        co_return;
    const Task<bool> changing =
        change(name, QStringLiteral("卸载失败"), app<PluginManager>().uninstall(name));
    if (co_await changing)
        updateRow(name);
}

Task<> PluginMarketPage::openEditor(QString name) {
    if (!name.isEmpty() && !app<PluginManager>().findPlugin(name))
        co_return app<Notices>().showSnackBar(QStringLiteral("未找到已安装的插件: ") + name);
    const QVariantMap arguments{{"pluginName", name}};
    // Waits until the editor is closed. The whole list is read anew after saving, as the rule may
    // be new or have another name.
    const QVariant isSaved = co_await app<Navigator>().open("PluginEditorPage", arguments);
    if (isSaved.toBool())
        plugins_.refresh();
}
