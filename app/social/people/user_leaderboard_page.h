#pragma once

#include "app/core/screen.h"
#include "app/social/people/user_summary.h"
#include "app/ui/lists/paged_list.h"

/// Somebody's place among the most active.
struct RankedUser {
    Q_GADGET
    QML_VALUE_TYPE(rankedUser)
    Q_PROPERTY(UserSummary user MEMBER user CONSTANT)
    Q_PROPERTY(int rank MEMBER rank CONSTANT)
    Q_PROPERTY(QString title MEMBER title CONSTANT)
    Q_PROPERTY(QString score MEMBER score CONSTANT)
    Q_PROPERTY(bool isSelf MEMBER isSelf CONSTANT)

public:
    UserSummary user;
    int rank = 0;
    QString title;
    QString score;
    bool isSelf = false;
};

/// State of the ranking of the most active people, of a day, a week, a month or all time. Owned by its view.
class UserLeaderboardPage : public Screen {
    Q_OBJECT
    QML_ELEMENT
    /// The place of the period in `periodLabels`.
    Q_PROPERTY(int period READ period WRITE setPeriod NOTIFY periodChanged)
    Q_PROPERTY(QStringList periodLabels READ periodLabels CONSTANT)
    Q_PROPERTY(PagedListModel* rankings READ rankings CONSTANT)

public:
    int period() const { return period_; }
    void setPeriod(int period);
    static QStringList periodLabels();
    PagedListModel* rankings() { return &rankings_; }

signals:
    void periodChanged();

private:
    using Rankings = PagedList<RankedUser>;

    Task<Rankings::Page> loadRankings();

    int period_ = 0;
    Rankings rankings_{[this](int) { return loadRankings(); },
                       [](const RankedUser& entry) { return QString::number(entry.user.userId); }};
};
