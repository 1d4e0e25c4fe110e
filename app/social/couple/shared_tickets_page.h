#pragma once

#include "app/social/couple/couple_screen.h"
#include "app/social/couple/couple_state.h"
#include "app/social/couple/shared_ticket.h"
#include "app/ui/lists/paged_list.h"

/// The favourites of both partners, or the films that both have watched in one room. Owned by its view.
class SharedTicketsPage : public CoupleScreen {
    Q_OBJECT
    QML_ELEMENT
    /// Else the favourites.
    Q_PROPERTY(bool listsMovies MEMBER listsMovies_ NOTIFY changed REQUIRED)
    Q_PROPERTY(PagedListModel* tickets READ tickets CONSTANT)
    Q_PROPERTY(CouplePerson partner READ partner NOTIFY changed)
    Q_PROPERTY(qint64 total READ total NOTIFY changed)
    /// How many favourites are whose: each a label and a number. Empty when the service does not count them.
    Q_PROPERTY(QVariantList statistics READ statistics NOTIFY changed)

public:
    PagedListModel* tickets() { return &tickets_; }
    const CouplePerson& partner() const { return partner_; }
    qint64 total() const { return total_; }
    const QVariantList& statistics() const { return statistics_; }

signals:
    void changed();

private:
    using Tickets = PagedList<SharedTicket>;

    Task<Tickets::Page> fetchPage(int page);

    bool listsMovies_ = false;
    CouplePerson partner_;
    qint64 total_ = 0;
    QVariantList statistics_;
    Tickets tickets_{[this](int page) { return fetchPage(page); },
                     [](const SharedTicket& ticket) { return ticket.key; }};
};
