#pragma once

#include "app/ui/lists/paged_list_model.h"

/// For a list that shows one page of the service's rows at a time: which page that is, and the way to the
/// others. Its PagedList has only the wanted page to load, which is the last one to it:
///
///     const int page = pager_.wantedPage();
///     Task<Json> asking = pager_.newest(sendAdminRequest(context(), request));
///     const Json reply = co_await asking;
///     pager_.arriveAt(page, intAt(reply, "total_pages"));
class PageTurner : public QObject {
    Q_OBJECT
    QML_ELEMENT
    QML_UNCREATABLE("Given by a page")
    /// The one whose rows are shown, also while another is on its way or has not come.
    Q_PROPERTY(int page READ page NOTIFY turned)
    Q_PROPERTY(int pageCount READ pageCount NOTIFY turned)

public:
    explicit PageTurner(PagedListModel& rows)
        : rows_(rows) {}

    int page() const { return page_; }
    int pageCount() const { return pageCount_; }
    int wantedPage() const { return wantedPage_; }
    Q_INVOKABLE void turnTo(int page);
    /// The rows of the page that is shown, as they are now.
    void reload() { turnTo(page_); }

    template <class T> Task<T> newest(Task<T> request) { return newest_(std::move(request)); }
    void arriveAt(int page, qint64 pageCount);

signals:
    void turned();

private:
    PagedListModel& rows_;
    LatestRun newest_;
    int page_ = 1;
    int pageCount_ = 1;
    int wantedPage_ = 1;
};
