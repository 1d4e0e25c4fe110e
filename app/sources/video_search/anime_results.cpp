/*
 * Turns each rule's hits into one group for display and copies every hit into a group for
 * everything. The latter is put in front at the end, and only if some rule found something, so two
 * rules with 3 and 2 hits give groups of 5, 3 and 2.
 */
#include "app/sources/video_search/anime_results.h"

std::vector<AnimeResultGroup> buildAnimeResultGroups(const std::vector<PluginSearchResult>& results,
                                                     const std::function<QString(const QString&)>& labelOf) {
    std::vector<AnimeResultGroup> groups;
    AnimeResultGroup all;
    all.key = allResults;
    all.label = QStringLiteral("全部");
    for (const PluginSearchResult& result : results) {
        if (result.items.empty())
            continue;
        AnimeResultGroup group;
        group.key = result.pluginName;
        group.label = labelOf(result.pluginName);
        for (const PluginSearchItem& item : result.items) {
            AnimeResultEntry& entry = group.entries.emplace_back();
            entry.name = item.name;
            entry.url = item.url;
            entry.pluginName = group.key;
            entry.source = group.label;
        }
        // Copied here because the next line moves the group away.
        all.entries.insert(all.entries.end(), group.entries.begin(), group.entries.end());
        groups.push_back(std::move(group));
    }
    if (!groups.empty())
        groups.insert(groups.begin(), std::move(all));
    return groups;
}
