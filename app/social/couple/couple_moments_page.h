/*
 * Declares the timeline page, whose list takes its entries from loadTimeline() and its keys from
 * CoupleMoment::key(). The view starts adding and deleting through plain methods that do not wait
 * for the coroutines behind them.
 */
#pragma once

#include "app/social/couple/couple_moment.h"
#include "app/social/couple/couple_screen.h"
#include "app/ui/lists/paged_list.h"

/// The couple's common time, month by month. Owned by its view.
class CoupleMomentsPage : public CoupleScreen {
    Q_OBJECT
    QML_ELEMENT
    Q_PROPERTY(PagedListModel* moments READ moments CONSTANT)

public:
    PagedListModel* moments() { return &moments_; }

    Q_INVOKABLE void addMoment() { pickAndAddMoment(); }
    Q_INVOKABLE void remove(qint64 id) { deleteMoment(id); }
    Task<> pickAndAddMoment();
    Task<> deleteMoment(qint64 id);

private:
    using Moments = PagedList<CoupleMoment>;

    Task<Moments::Page> loadTimeline();

    // True from the question until the sending has ended, so a second deletion, even of another
    // moment, is ignored meanwhile.
    bool isDeleting_ = false;
    Moments moments_{[this](int) { return loadTimeline(); },
                     [](const CoupleMoment& moment) { return moment.key(); }};
};
