#pragma once

#include "app/core/screen.h"
#include "app/sources/netdisk/pan_search.h"
#include "app/ui/lists/paged_list.h"

/// The shares of cloud drives that were found for a word, page by page. A page that searches owns it.
class FoundShares : public QObject {
    Q_OBJECT
    QML_ELEMENT
    QML_UNCREATABLE("Belongs to the page that searches")
    /// What was searched for; the results belong to it, whatever stands in the field by now.
    Q_PROPERTY(QString keyword READ keyword NOTIFY changed)
    /// A PanSearchSort.
    Q_PROPERTY(int sort READ sort NOTIFY changed)
    Q_PROPERTY(int total READ total NOTIFY changed)
    Q_PROPERTY(PagedListModel* list READ list CONSTANT)

public:
    /// How a page searches.
    struct Manner {
        int pageSize = 10;
        int sort = 0;
        /// What a person reads when it goes wrong; the service may have refused.
        std::function<QString(const Failure& failure, bool isRefusal)> problemOf;
    };

    FoundShares(const Screen& page, Manner manner)
        : page_(page)
        , manner_(std::move(manner)) {}

    const QString& keyword() const { return keyword_; }
    int sort() const { return manner_.sort; }
    int total() const { return total_; }
    PagedListModel* list() { return &list_; }

    /// Finds nothing for an empty word, and asks nobody.
    void search(const QString& keyword);
    /// Another order begins anew, with that word.
    Q_INVOKABLE void sortBy(int sort, const QString& keyword);
    Q_INVOKABLE void open(int row);
    Q_INVOKABLE void showActions(int row) { askForAction(row); }
    Task<> askForAction(int row);

signals:
    void changed();

private:
    using List = PagedList<PanSearchItem>;

    Task<List::Page> searchResources(int page);
    Task<PanSearchReply> ask(PanSearchRequest wanted);

    const Screen& page_;
    Manner manner_;
    QString keyword_;
    int total_ = 0;
    List list_{[this](int page) { return searchResources(page); },
               [](const PanSearchItem& item) { return item.url + '\n' + item.title; }, this};
};
