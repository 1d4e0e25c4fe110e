/*
 * Declares the ranking panel and the row it lists. The list calls fetchPage() with a page number
 * and receives RankedCouple rows, while the total and the own couple are kept beside it in the
 * panel. Both reach the view through properties that share the changed() signal.
 */
#pragma once

#include "app/social/couple/couple_screen.h"
#include "app/social/couple/couple_state.h"
#include "app/ui/lists/paged_list.h"

/// A couple's place among all of them.
struct RankedCouple {
    Q_GADGET
    QML_VALUE_TYPE(rankedCouple)
    Q_PROPERTY(qint64 rank MEMBER rank CONSTANT)
    Q_PROPERTY(bool isOwn MEMBER isOwn CONSTANT)
    Q_PROPERTY(qint64 daysTogether MEMBER daysTogether CONSTANT)
    Q_PROPERTY(QString firstName MEMBER firstName CONSTANT)
    Q_PROPERTY(QString firstAvatar MEMBER firstAvatar CONSTANT)
    Q_PROPERTY(QString secondName MEMBER secondName CONSTANT)
    Q_PROPERTY(QString secondAvatar MEMBER secondAvatar CONSTANT)

public:
    qint64 rank = 0;
    bool isOwn = false;
    qint64 daysTogether = 0;
    // Filled by displayName(), which puts a general word where the service gives neither nickname
    // nor username.
    QString firstName;
    QString firstAvatar;
    QString secondName;
    QString secondAvatar;
};

/// The couples of the whole service, the longest ones first. Owned by its view.
class CoupleRankingPanel : public CoupleScreen {
    Q_OBJECT
    QML_ELEMENT
    Q_PROPERTY(PagedListModel* rankings READ rankings CONSTANT)
    Q_PROPERTY(qint64 total READ total NOTIFY changed)
    /// The person's own couple; empty when it is not among them.
    Q_PROPERTY(QString ownRank READ ownRank NOTIFY changed)
    Q_PROPERTY(QString ownDays READ ownDays NOTIFY changed)

public:
    PagedListModel* rankings() { return &rankings_; }
    qint64 total() const { return total_; }
    QString ownRank() const;
    QString ownDays() const;

signals:
    void changed();

private:
    using Rankings = PagedList<RankedCouple>;

    Task<Rankings::Page> fetchPage(int page);

    qint64 total_ = 0;
    // Kept as the service sent it; ownRank() and ownDays() read their numbers from it when asked.
    Json own_;
    // Declared after total_ and own_, which fetchPage() writes, so they are set up before the list
    // and outlive it.
    Rankings rankings_{
        [this](int page) { return fetchPage(page); },
        [](const RankedCouple& couple) {
            // The rows carry no id, so rank and both names form the key. The line break keeps the
            // parts apart: rank 1 with "2A" would otherwise read the same as rank 12 with "A".
            return QStringList{QString::number(couple.rank), couple.firstName, couple.secondName}.join('\n');
        }};
};
