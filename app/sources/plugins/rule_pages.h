#pragma once

#include "app/sources/plugins/rule_plugin.h"
#include "platform/http/http_message.h"

/// What rules ask of their sites, and what they read in the answers.

struct PluginSearchItem {
    QString name;
    /// As the page gives it; RulePlugin::addressOf makes it whole.
    QString url;
};

struct PluginSearchResult {
    QString pluginName;
    std::vector<PluginSearchItem> items;
};

/// The episodes of a title as one of the site's servers plays them. The addresses are those of web pages, as
/// the page gives them.
struct EpisodeLine {
    QString name;
    QStringList episodeUrls;
    QStringList episodeNames;
};

HttpRequest searchRequest(const RulePlugin& rule, const QString& keyword);
HttpRequest titleRequest(const RulePlugin& rule, const QString& address);

/// For workers. They fail for a page that cannot be read, or a selector that is none.
PluginSearchResult readSearchPage(const RulePlugin& rule, const QString& html);
std::vector<EpisodeLine> readTitlePage(const RulePlugin& rule, const QString& html);
