#pragma once

#include "app/core/screen.h"
#include "app/ui/lists/paged_list.h"
#include "platform/text/json.h"

/// Somebody's place among those who check in.
struct CheckInEntry {
    Q_GADGET
    QML_VALUE_TYPE(checkInEntry)
    Q_PROPERTY(int rank MEMBER rank CONSTANT)
    Q_PROPERTY(qint64 userId MEMBER userId CONSTANT)
    Q_PROPERTY(QString username MEMBER username CONSTANT)
    Q_PROPERTY(QString avatarUrl MEMBER avatarUrl CONSTANT)
    Q_PROPERTY(bool isSelf MEMBER isSelf CONSTANT)
    /// Of today; empty when the service does not tell.
    Q_PROPERTY(QString time MEMBER time CONSTANT)
    Q_PROPERTY(qint64 days MEMBER days CONSTANT)
    Q_PROPERTY(qint64 points MEMBER points CONSTANT)

public:
    /// In the list; several people may share a rank.
    int place = 0;
    int rank = 0;
    qint64 userId = 0;
    QString username;
    QString avatarUrl;
    bool isSelf = false;
    QString time;
    qint64 days = 0;
    qint64 points = 0;
};

/// "08:05:09" of a date and time as it is written; another text as it is.
QString formatCheckInTime(const QString& time);

/// One ranking of those who check in, and the person's own place in it.
class CheckInBoard : public QObject {
    Q_OBJECT
    QML_ELEMENT
    QML_UNCREATABLE("Given by a CheckInRankingPage")
    Q_PROPERTY(PagedListModel* entries READ entries CONSTANT)
    /// Empty when the person has none.
    Q_PROPERTY(QString ownRank READ ownRank NOTIFY changed)
    Q_PROPERTY(QString ownDetail READ ownDetail NOTIFY changed)

public:
    CheckInBoard(const Screen& page, bool isOfToday)
        : page_(page)
        , isOfToday_(isOfToday) {}

    PagedListModel* entries() { return &entries_; }
    QString ownRank() const;
    QString ownDetail() const;

signals:
    void changed();

private:
    using Entries = PagedList<CheckInEntry>;

    Task<Entries::Page> load();

    const Screen& page_;
    bool isOfToday_;
    qint64 rank_ = 0;
    CheckInEntry own_;
    Entries entries_{[this](int) { return load(); },
                     [](const CheckInEntry& entry) { return QString::number(entry.place); }};
};

/// Who has checked in today, and who has done so most often. Owned by its view.
class CheckInRankingPage : public Screen {
    Q_OBJECT
    QML_ELEMENT
    Q_PROPERTY(CheckInBoard* today READ today CONSTANT)
    Q_PROPERTY(CheckInBoard* allTime READ allTime CONSTANT)

public:
    CheckInBoard* today() { return &today_; }
    CheckInBoard* allTime() { return &allTime_; }

private:
    void opened() override;

    CheckInBoard today_{*this, true};
    CheckInBoard allTime_{*this, false};
};
