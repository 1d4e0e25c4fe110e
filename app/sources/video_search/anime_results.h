#pragma once

#include "app/sources/plugins/plugin_manager.h"

/// One result, with the rule that found it.
struct AnimeResultEntry {
    Q_GADGET
    QML_ANONYMOUS
    Q_PROPERTY(QString name MEMBER name CONSTANT)
    Q_PROPERTY(QString section MEMBER pluginName CONSTANT)
    /// What people call the rule.
    Q_PROPERTY(QString source MEMBER source CONSTANT)

public:
    bool operator==(const AnimeResultEntry&) const = default;

    QString name;
    /// As the site's page gives it.
    QString url;
    QString pluginName;
    QString source;
};

/// The results of one rule, or all of them.
struct AnimeResultGroup {
    Q_GADGET
    QML_ANONYMOUS
    Q_PROPERTY(QString key MEMBER key CONSTANT)
    Q_PROPERTY(QString label MEMBER label CONSTANT)
    Q_PROPERTY(int count READ count CONSTANT)

public:
    int count() const { return int(entries.size()); }
    bool operator==(const AnimeResultGroup&) const = default;

    /// The rule's name, or allResults.
    QString key;
    QString label;
    std::vector<AnimeResultEntry> entries;
};

inline const QString allResults = QStringLiteral("__all__");

/// One group for each rule that found something, after one with all of it. Nothing gives no group. `labelOf`
/// tells what people call a rule.
std::vector<AnimeResultGroup> buildAnimeResultGroups(const std::vector<PluginSearchResult>& results,
                                                     const std::function<QString(const QString&)>& labelOf);
