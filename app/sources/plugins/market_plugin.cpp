/*
 * Turns the repository's JSON entries into rules for a list and merges in the rules that are
 * installed. A parsed entry knows no installed version; setInstalled() supplies it, and the
 * version label, the update check and the sort order read it. So marketEntries() marks the entries
 * first and sorts them last.
 */
#include "app/sources/plugins/market_plugin.h"

#include "platform/async/failure.h"
#include "platform/text/versions.h"

MarketPlugin MarketPlugin::fromJson(const Json& json) {
    // Null gives the fallback, while another non-string fails the whole entry and names the key.
    // An empty string is kept, so an empty type does not become "anime".
    const auto text = [&json](const char* key, const char* ifMissing = "") {
        const Json& value = valueAt(json, key);
        if (!value.is_string() && !value.is_null())
            throw Failure(QStringLiteral("插件项无效: ") + QLatin1String(key));
        return value.is_null() ? QString::fromLatin1(ifMissing) : value.get<QString>();
    };
    if (!json.is_object())
        throw Failure(QStringLiteral("插件项无效"));
    MarketPlugin plugin;
    plugin.name = text("name");
    plugin.version = text("version");
    plugin.description = text("description");
    plugin.author = text("author");
    plugin.type = text("type", "anime");
    return plugin;
}

QString MarketPlugin::versionLabel() const {
    // hasUpdate() is true only with an installed version, which makes the dereference valid.
    return hasUpdate() ? QStringLiteral("v%1 → v%2").arg(*installedVersion, version) : 'v' + version;
}

QString MarketPlugin::typeLabel() const {
    const std::pair<const char*, const char*> labels[] = {
        {"anime", "动漫"}, {"movie", "影视"}, {"comic", "漫画"}, {"manga", "漫画"}};
    for (const auto& [known, label] : labels)
        if (type.compare(QLatin1String(known), Qt::CaseInsensitive) == 0)
            return QString::fromUtf8(label);
    return type;
}

bool MarketPlugin::hasUpdate() const {
    return installedVersion && compareVersions(version, *installedVersion) > 0;
}

void MarketPlugin::setInstalled(const RulePlugin* plugin) {
    displayName = plugin ? plugin->displayName : QString();
    installedVersion = plugin ? std::optional(plugin->version) : std::nullopt;
}

std::vector<MarketPlugin> marketEntries(std::vector<MarketPlugin> offered,
                                        const std::vector<RulePlugin>& installed) {
    for (const RulePlugin& rule : installed) {
        const auto known = std::ranges::find(offered, rule.name, &MarketPlugin::name);
        if (known != offered.end()) {
            known->setInstalled(&rule);
            continue;
        }
        // Appending to the list that is searched lets a second installed rule of the same name
        // find this entry instead of adding another.
        MarketPlugin& own = offered.emplace_back();
        own.name = rule.name;
        own.version = rule.version;
        own.type = rule.type;
        own.setInstalled(&rule);
    }
    // False sorts before true, hence the negation to put installed rules first.
    std::ranges::stable_sort(offered, {}, [](const MarketPlugin& entry) {
        return std::pair(!entry.isInstalled(), entry.name.toLower());
    });
    return offered;
}
