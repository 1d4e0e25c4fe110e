#pragma once

#include "app/core/screen.h"
#include "app/social/reviews/reviews.h"
#include "app/ui/lists/paged_list.h"

/// Everybody's reviews, as far as the person may see them. Owned by its view.
class ReviewsPage : public Screen {
    Q_OBJECT
    QML_ELEMENT
    Q_PROPERTY(PagedListModel* reviews READ reviews CONSTANT)
    /// "all" or "friendsOnly": what is not for everybody.
    Q_PROPERTY(QString filterMode READ filterMode WRITE changeFilter NOTIFY filterModeChanged)

public:
    PagedListModel* reviews() { return &reviews_; }
    QString filterMode() const;
    void changeFilter(const QString& mode);
    Q_INVOKABLE void openComposer() { write(); }

signals:
    void filterModeChanged();

private:
    using List = PagedList<Review*>;

    void opened() override;
    Task<List::Page> load();
    Task<> write();

    std::vector<Review*> loaded_;
    /// Another filter needs no new answer.
    bool asksService_ = true;
    List reviews_{[this](int) { return load(); }, [](Review* review) { return review->key(); }, this};
};
