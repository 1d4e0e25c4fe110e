/*
 * Offers QML the list of favourites, the state of search and synchronising, and the actions on
 * them. The invokable functions start the tasks declared below them and drop the result, while C++
 * can call those tasks itself and wait for their end. One signal, changed(), stands for query,
 * search and synchronising alike.
 */
#pragma once

#include "app/core/screen.h"
#include "app/library/pages/favorite_card.h"
#include "app/ui/lists/paged_list.h"

/// The favourites of every source, by the day they were added.
class FavoritesPage : public Screen {
    Q_OBJECT
    QML_ELEMENT
    Q_PROPERTY(PagedListModel* favorites READ favorites CONSTANT)
    Q_PROPERTY(QString query READ query NOTIFY changed)
    Q_PROPERTY(bool isSearching READ isSearching NOTIFY changed)
    Q_PROPERTY(bool isSyncing READ isSyncing NOTIFY changed)

public:
    FavoritesPage();

    PagedListModel* favorites() { return &favorites_; }
    const QString& query() const { return query_; }
    bool isSearching() const { return isSearching_; }
    bool isSyncing() const { return isSyncing_; }

    Q_INVOKABLE void toggleSearch();
    Q_INVOKABLE void applyFilter(const QString& query);
    Q_INVOKABLE void open(const QString& key) { openEntry(key); }
    Q_INVOKABLE void remove(const QString& key) { confirmRemove(key); }
    Q_INVOKABLE void sync() { syncWithServer(); }

    Task<> openEntry(QString key);
    Task<> confirmRemove(QString key);
    Task<> syncWithServer();

signals:
    void changed();

private:
    void opened() override;
    Task<PagedList<FavoriteCard>::Page> load();
    Task<bool> mayRemove(int count);
    void setSyncing(bool isSyncing);

    PagedList<FavoriteCard> favorites_;
    // Filters the list in load(); empty lets every favourite through.
    QString query_;
    // Whether the search is open, which it can be with an empty query.
    bool isSearching_ = false;
    bool isSyncing_ = false;
};
