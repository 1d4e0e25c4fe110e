#pragma once

#include "app/core/screen.h"
#include "app/sources/plugins/market_plugin.h"
#include "app/ui/lists/paged_list.h"

/// The rules that can be had and those that are there. Owned by its view.
class PluginMarketPage : public Screen {
    Q_OBJECT
    QML_ELEMENT
    /// MarketPlugins.
    Q_PROPERTY(PagedListModel* plugins READ plugins CONSTANT)
    /// The name of the rule that is being fetched or removed.
    Q_PROPERTY(QString busyName READ busyName NOTIFY busyNameChanged)

public:
    PagedListModel* plugins() { return &plugins_; }
    const QString& busyName() const { return busyName_; }

    /// Also brings an installed one up to date.
    Q_INVOKABLE void install(const QString& name) { installOne(name); }
    Q_INVOKABLE void uninstall(const QString& name) { uninstallOne(name); }
    Q_INVOKABLE void edit(const QString& name) { openEditor(name); }
    Q_INVOKABLE void create() { openEditor({}); }

signals:
    void busyNameChanged();

private:
    Task<PagedList<MarketPlugin>::Page> load();
    Task<> installOne(QString name);
    Task<> uninstallOne(QString name);
    Task<> openEditor(QString name);
    /// Runs one change, and says when it fails; true when it is done.
    Task<bool> change(QString name, QString problem, Task<> work);
    /// Shows in its row what is installed now. The row stays under the pointer until the list is read anew.
    void updateRow(const QString& name);

    PagedList<MarketPlugin> plugins_{[this](int) { return load(); },
                                     [](const MarketPlugin& plugin) { return plugin.name; }};
    std::vector<MarketPlugin> offered_;
    QString busyName_;
};
