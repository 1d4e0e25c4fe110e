#include "app/admin/accounts/page_turner.h"

void PageTurner::turnTo(int page) {
    wantedPage_ = std::max(1, page);
    rows_.refresh();
}

void PageTurner::arriveAt(int page, qint64 pageCount) {
    page_ = page;
    pageCount_ = int(pageCount);
    emit turned();
}
