#pragma once

#include "app/core/recent_words.h"
#include "app/sources/cms/cms_search.h"
#include "app/sources/cms/hot_searches.h"
#include "app/sources/cms/suggestions.h"
#include "app/ui/lists/paged_list.h"

/// A source that can be searched: one that the service offers, or one of the person's own.
class SearchEngine {
    Q_GADGET
    QML_ANONYMOUS
    Q_PROPERTY(QString name MEMBER name CONSTANT)
    Q_PROPERTY(bool usesProxy MEMBER usesProxy CONSTANT)

public:
    /// The person's own may have been edited meanwhile.
    bool isSameAs(const SearchEngine& other) const {
        return sourceId == other.sourceId && (sourceId != 0 || (name == other.name && url == other.url));
    }

    QString name;
    QString url;
    /// As the person has chosen, else as the source itself says.
    bool usesProxy = true;
    /// 0 for one of the service.
    int sourceId = 0;
};

/// Searches one source at a time for films and series. Owned by its view.
class MultiSourceSearchPage : public Screen {
    Q_OBJECT
    QML_ELEMENT
    /// Searched for as soon as the sources are there. Set once.
    Q_PROPERTY(QString initialKeyword MEMBER initialKeyword_)
    Q_PROPERTY(QVariantList engines READ engines NOTIFY enginesChanged)
    Q_PROPERTY(QStringList engineNames READ engineNames NOTIFY engineNamesChanged)
    Q_PROPERTY(int selectedEngine READ selectedEngine NOTIFY changed)
    Q_PROPERTY(bool isLoadingSources READ isLoadingSources NOTIFY changed)
    /// What the results belong to; empty before the first search.
    Q_PROPERTY(QString keyword READ keyword NOTIFY changed)
    Q_PROPERTY(PagedListModel* results READ results CONSTANT)
    Q_PROPERTY(RecentWords* recent READ recent CONSTANT)
    Q_PROPERTY(HotSearches* hotSearches READ hotSearches CONSTANT)
    Q_PROPERTY(Suggestions* suggestions READ suggestions CONSTANT)
    Q_PROPERTY(bool suggestionsEnabled READ suggestionsEnabled NOTIFY changed)
    Q_PROPERTY(bool sideBarCollapsed MEMBER sideBarCollapsed_ NOTIFY changed)
    Q_PROPERTY(bool isTourShown READ isTourShown NOTIFY changed)
    Q_PROPERTY(bool proxyHelpVisible READ proxyHelpVisible NOTIFY changed)

public:
    QVariantList engines() const;
    QStringList engineNames() const;
    int selectedEngine() const { return selectedEngine_; }
    bool isLoadingSources() const { return isLoadingSources_; }
    const QString& keyword() const { return keyword_; }
    PagedListModel* results() { return &results_; }
    RecentWords* recent() { return &recent_; }
    HotSearches* hotSearches() { return &hotSearches_; }
    Suggestions* suggestions() { return &suggestions_; }
    bool suggestionsEnabled() const;
    bool isTourShown() const { return isTourShown_; }
    bool proxyHelpVisible() const;

    Q_INVOKABLE void search(const QString& text);
    /// What stands in the field is searched for there at once.
    Q_INVOKABLE void selectEngine(int index, const QString& text);
    Q_INVOKABLE void openResult(int row);
    Q_INVOKABLE void toggleSuggestions();
    Q_INVOKABLE void clearHistory() { askToClearHistory(); }
    /// Only the person's own can be changed.
    Q_INVOKABLE void editEngine(int index);
    Q_INVOKABLE void openHelp();

    Q_INVOKABLE void setEngineProxy(int index, bool usesProxy);
    Q_INVOKABLE void resetProxySettings();
    Q_INVOKABLE void dismissProxyHelp();
    Q_INVOKABLE void openProxySettings();
    Q_INVOKABLE void markGuideShown();

signals:
    void changed();
    void enginesChanged();
    void engineNamesChanged();

private:
    using Results = PagedList<CmsSearchResult>;

    void opened() override;
    Task<> start();
    Task<> loadEngines();
    void readEngines();
    void rememberQuery(const QString& keyword) { recent_.add(keyword); }
    Task<Results::Page> findVideos();
    Task<CmsSearchResults> searchDirectly(QString address, QString keyword);
    Task<CmsSearchResults> searchByProxy(QString address, QString keyword);
    Task<> askToClearHistory();

    QString initialKeyword_;
    std::vector<SearchEngine> serviceEngines_;
    std::vector<SearchEngine> engines_;
    int selectedEngine_ = 0;
    bool isLoadingSources_ = true;
    QString keyword_;
    bool sideBarCollapsed_ = false;
    /// Once for each search; the person may open it again.
    bool hasMadeRoom_ = false;
    bool isTourShown_ = false;
    RecentWords recent_{*this, "search_history", 20};
    HotSearches hotSearches_{*this};
    Suggestions suggestions_{*this,
                             [this](const QString& text) { return fetchSuggestions(context(), text); }};
    Results results_{[this](int) { return findVideos(); },
                     [](const CmsSearchResult& result) { return result.key(); }, this};
};
