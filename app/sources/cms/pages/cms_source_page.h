#pragma once

#include "app/core/screen.h"
#include "app/sources/cms/cms_reply.h"
#include "app/sources/cms/search_source_store.h"
#include "app/sources/cms/suggestions.h"
#include "app/ui/lists/paged_list.h"

/// What one of the person's own sources has, by its categories. Owned by its view.
class CmsSourcePage : public Screen {
    Q_OBJECT
    QML_ELEMENT
    Q_PROPERTY(State state READ state NOTIFY changed)
    /// Why the source could not be loaded.
    Q_PROPERTY(QString problem READ problem NOTIFY changed)
    /// Empty while there is none.
    Q_PROPERTY(QString sourceName READ sourceName NOTIFY changed)
    Q_PROPERTY(QStringList categories READ categories NOTIFY categoriesChanged)
    Q_PROPERTY(int selectedCategory READ selectedCategory WRITE selectCategory NOTIFY changed)
    /// Those of the selected category.
    Q_PROPERTY(PagedListModel* videos READ videos NOTIFY changed)
    Q_PROPERTY(bool isRefreshing READ isRefreshing NOTIFY changed)
    Q_PROPERTY(Suggestions* suggestions READ suggestions CONSTANT)

public:
    enum State { Loading, WithoutSource, Failed, Ready };
    Q_ENUM(State)

    State state() const { return state_; }
    const QString& problem() const { return problem_; }
    QString sourceName() const;
    QStringList categories() const;
    int selectedCategory() const { return selectedCategory_; }
    PagedListModel* videos() { return categories_[size_t(selectedCategory_)].videos.get(); }
    bool isRefreshing() const { return isRefreshing_; }
    Suggestions* suggestions() { return &suggestions_; }

    Q_INVOKABLE void selectCategory(int index);
    Q_INVOKABLE void selectSource(int index);
    /// Asks the source anew, for the categories and for their videos. What is shown stays until then.
    Q_INVOKABLE void refresh() { loadSource(true); }
    Q_INVOKABLE void openVideo(int row);
    /// In all sources; an empty text only opens the page.
    Q_INVOKABLE void searchFor(const QString& text);
    Q_INVOKABLE void openSourcePicker() { pickSource(); }

    Task<> pickSource();
    Task<> clearCache();

signals:
    void changed();
    void categoriesChanged();

private:
    using Videos = PagedList<CmsVideo>;
    struct Category {
        qint64 typeId = 0;
        QString name;
        std::unique_ptr<Videos> videos;
    };

    void opened() override;
    /// The list of sources is another: the one that is shown stays, if it is still there.
    void readSources();
    const SearchSource* selectedSource() const;
    /// True when all is there.
    Task<bool> loadSource(bool force);
    void takeCategories(const std::vector<CmsCategory>& classes, bool isSameSource);
    Category category(qint64 typeId, const QString& name);
    Task<Videos::Page> loadCategory(QString address, qint64 typeId, int page);
    Task<QStringList> suggestCategories(QString text);
    void onMenuAction(const QString& action);
    Task<> refreshByHand();
    Task<> showCacheInfo();

    State state_ = Loading;
    QString problem_;
    std::vector<SearchSource> sources_;
    int selectedSource_ = 0;
    std::vector<Category> categories_;
    int selectedCategory_ = 0;
    bool isRefreshing_ = false;
    /// Since the person wants to see what is new, what was remembered before counts no longer.
    bool isForced_ = false;
    LatestRun latest_;
    Suggestions suggestions_{*this, [this](const QString& text) { return suggestCategories(text); }};
};
