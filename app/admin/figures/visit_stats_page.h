#pragma once

#include "app/admin/figures/figures_page.h"

/// The visits of a week, added up from the records of each user and day.
struct VisitSums {
    struct Day {
        QString date;
        qint64 count = 0;
    };
    /// Today first, and back to six days ago. Others that the service tells of follow.
    std::vector<Day> days;
    qint64 today = 0;
    qint64 total = 0;
};
/// Throws a Failure for a record without a day or a number.
VisitSums sumVisits(const Json& records, QDate today);

/// "今天", "昨天" or "3月5日"; what is no day stays as it is.
QString dayLabel(const QString& day, QDate today);

/// How often people came in the last seven days, and who came today. Owned by its view.
class VisitStatsPage : public FiguresPage {
    Q_OBJECT
    QML_ELEMENT
    Q_PROPERTY(qint64 todayCount READ todayCount NOTIFY changed)
    Q_PROPERTY(qint64 weekCount READ weekCount NOTIFY changed)
    /// The oldest first: each with "label", "amount" and "share" (0 to 1, of all).
    Q_PROPERTY(QVariantList days READ days NOTIFY changed)
    /// Of today: each with "name", "lastVisit", "amount" and "details", which have "icon", "label" and
    /// "value".
    Q_PROPERTY(QVariantList visitors READ visitors NOTIFY changed)

public:
    VisitStatsPage()
        : FiguresPage({"/api/usage/stats", 7, "加载失败: ", "加载失败: "}) {}

    qint64 todayCount() const { return todayCount_; }
    qint64 weekCount() const { return weekCount_; }
    const QVariantList& days() const { return days_; }
    const QVariantList& visitors() const { return visitors_; }

private:
    void take(const Json& reply, const DayRange& days) override;

    qint64 todayCount_ = 0;
    qint64 weekCount_ = 0;
    QVariantList days_;
    QVariantList visitors_;
};
