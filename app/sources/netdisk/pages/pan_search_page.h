#pragma once

#include "app/core/recent_words.h"
#include "app/sources/netdisk/pan_search.h"
#include "app/ui/lists/paged_list.h"

/// Finds shares of cloud drives by a word. Owned by its view.
class PanSearchPage : public Screen {
    Q_OBJECT
    QML_ELEMENT
    /// What was searched for; the results belong to it, whatever stands in the field by now.
    Q_PROPERTY(QString keyword READ keyword NOTIFY changed)
    /// A PanSearchSort.
    Q_PROPERTY(int sort READ sort NOTIFY changed)
    Q_PROPERTY(int total READ total NOTIFY changed)
    Q_PROPERTY(PagedListModel* results READ results CONSTANT)
    Q_PROPERTY(RecentWords* recent READ recent CONSTANT)

public:
    const QString& keyword() const { return keyword_; }
    int sort() const { return sort_; }
    int total() const { return total_; }
    PagedListModel* results() { return &results_; }
    RecentWords* recent() { return &recent_; }

    /// A blank text searches for nothing.
    Q_INVOKABLE void search(const QString& text);
    /// Another order begins anew, with what the field holds.
    Q_INVOKABLE void sortBy(int sort, const QString& text);
    Q_INVOKABLE void openResult(int row);
    Q_INVOKABLE void showActions(int row) { askForAction(row); }
    Task<> askForAction(int row);

signals:
    void changed();

private:
    using Results = PagedList<PanSearchItem>;

    Task<Results::Page> fetchPage(int page);
    Task<PanSearchReply> ask(PanSearchRequest wanted);

    QString keyword_;
    int sort_ = 0;
    int total_ = 0;
    RecentWords recent_{*this, "pan_search_history", 10};
    Results results_{[this](int page) { return fetchPage(page); },
                     [](const PanSearchItem& item) { return item.url + '\n' + item.title; }, this};
};
