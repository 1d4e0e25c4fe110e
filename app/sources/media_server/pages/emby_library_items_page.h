#pragma once

#include "app/sources/media_server/pages/media_screen.h"
#include "app/ui/lists/paged_list.h"

/// Everything in one library, in an order of the person's choice. Owned by its view.
class EmbyLibraryItemsPage : public MediaScreen {
    Q_OBJECT
    QML_ELEMENT
    Q_PROPERTY(QString libraryId MEMBER libraryId_)
    Q_PROPERTY(QString collectionType MEMBER collectionType_)
    Q_PROPERTY(PagedListModel* items READ items CONSTANT)
    Q_PROPERTY(QString sortBy READ sortBy NOTIFY changed)
    Q_PROPERTY(bool isDescending READ isDescending NOTIFY changed)
    /// Maps: "name" and "value".
    Q_PROPERTY(QVariantList sortOptions READ sortOptions CONSTANT)

public:
    PagedListModel* items() { return &items_; }
    const QString& sortBy() const { return sortBy_; }
    bool isDescending() const { return isDescending_; }
    QVariantList sortOptions() const;

    Q_INVOKABLE void selectSort(const QString& field);
    Q_INVOKABLE void toggleSortOrder();

private:
    using Items = PagedList<MediaCard>;
    Task<Items::Page> loadPage(int page);

    QString libraryId_;
    QString collectionType_;
    QString sortBy_ = QStringLiteral("DateCreated");
    bool isDescending_ = true;
    /// Where each page begins on the server, which also counts what is not shown. Each run has a list of its
    /// own.
    std::shared_ptr<std::vector<int>> starts_;
    Items items_{[this](int page) { return loadPage(page); }, [](const MediaCard& card) { return card.id; }};
};
