/*
 * Shows favourite films and series as two paged lists that load independently. Both go through
 * loadPage() and differ in the type they ask for and the total they fill in.
 */
#pragma once

#include "app/sources/media_server/pages/media_screen.h"
#include "app/ui/lists/paged_list.h"

/// What the person has marked as a favourite on the media server. Owned by its view.
class EmbyFavoritesPage : public MediaScreen {
    Q_OBJECT
    QML_ELEMENT
    Q_PROPERTY(PagedListModel* movies READ movies CONSTANT)
    Q_PROPERTY(PagedListModel* series READ series CONSTANT)
    /// How many there are on the server.
    Q_PROPERTY(int moviesTotal MEMBER moviesTotal_ NOTIFY changed)
    Q_PROPERTY(int seriesTotal MEMBER seriesTotal_ NOTIFY changed)

public:
    void opened() override { refreshAll(); }

    PagedListModel* movies() { return &movies_; }
    PagedListModel* series() { return &series_; }
    Q_INVOKABLE void refreshAll() {
        movies_.refresh();
        series_.refresh();
    }

private:
    using Items = PagedList<MediaCard>;
    // Writes `total` after waiting for the server, so the pointer must stay valid until then.
    Task<Items::Page> loadPage(QString type, int page, int* total);
    // Marks may have changed on the page the person comes back from.
    void returned() override { refreshAll(); }

    // Declared before the lists and so destroyed after them, because their loaders write here.
    int moviesTotal_ = 0;
    int seriesTotal_ = 0;
    Items movies_{[this](int page) { return loadPage(QStringLiteral("Movie"), page, &moviesTotal_); },
                  [](const MediaCard& card) { return card.id; }};
    Items series_{[this](int page) { return loadPage(QStringLiteral("Series"), page, &seriesTotal_); },
                  [](const MediaCard& card) { return card.id; }};
};
