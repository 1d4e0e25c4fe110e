#pragma once

#include "app/core/screen.h"
#include "app/sources/video_search/anime_results.h"
#include "app/ui/lists/steady_rows.h"
#include "platform/async/latest_run.h"

/// One search in all rule sources, with its results as they come in. A page that searches owns it.
class RuleSearch : public QObject {
    Q_OBJECT
    QML_ELEMENT
    QML_UNCREATABLE("Belongs to the page that searches")
    Q_PROPERTY(bool isSearching READ isSearching NOTIFY changed)
    /// Of so many rules so many have found something.
    Q_PROPERTY(int completed READ completed NOTIFY changed)
    Q_PROPERTY(int total READ total NOTIFY changed)
    /// How much was found in all.
    Q_PROPERTY(int count READ count NOTIFY changed)
    /// AnimeResultGroups: all, and one for each rule that found something.
    Q_PROPERTY(QAbstractItemModel* groups READ groups CONSTANT)
    /// The key of the group whose results are listed.
    Q_PROPERTY(QString group READ group WRITE showGroup NOTIFY changed)
    /// Its AnimeResultEntries.
    Q_PROPERTY(QAbstractItemModel* rows READ rows CONSTANT)

public:
    explicit RuleSearch(const Screen& page)
        : page_(page) {}

    bool isSearching() const { return isSearching_; }
    int completed() const { return completed_; }
    int total() const { return total_; }
    int count() const;
    QAbstractItemModel* groups() { return &groups_; }
    const QString& group() const { return group_; }
    void showGroup(const QString& key);
    QAbstractItemModel* rows() { return &rows_; }

    /// Takes the place of one that runs. Fails only when no source can be searched at all.
    Task<> search(QString keyword);
    /// Forgets what was found, and what still would be.
    void clear();

    /// What stands over the results of a rule: "湖畔动漫 · 12".
    Q_INVOKABLE QString headingOf(const QString& pluginName) const;
    Q_INVOKABLE void open(int row);
    Q_INVOKABLE void copyLink(int row);

signals:
    void changed();

private:
    PluginManager& plugins() const { return page_.context().get<PluginManager>(); }
    /// The whole address of a result; empty, and the person has been told, when it has none.
    QString addressOf(const AnimeResultEntry& entry) const;
    void add(PluginSearchResult result);
    void showResults();
    QString labelOf(const QString& pluginName) const;
    /// Null when there is none.
    const AnimeResultGroup* find(const QString& key) const;

    const Screen& page_;
    std::vector<PluginSearchResult> results_;
    SteadyRows<AnimeResultGroup> groups_;
    QString group_ = allResults;
    SteadyRows<AnimeResultEntry> rows_;
    LatestRun latest_;
    int completed_ = 0;
    int total_ = 0;
    bool isSearching_ = false;
};
