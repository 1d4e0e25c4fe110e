#pragma once

#include "app/core/screen.h"
#include "app/sources/bangumi/bangumi_card.h"
#include "app/sources/bangumi/bangumi_schedule_filters.h"
#include "app/sources/bangumi/bangumi_service.h"
#include "app/ui/lists/loading.h"
#include "app/ui/lists/steady_rows.h"

/// What airs on each day of a season. Owned by its view.
class BangumiSchedulePage : public Screen {
    Q_OBJECT
    QML_ELEMENT
    Q_PROPERTY(QString seasonTitle READ seasonTitle NOTIFY changed)
    Q_PROPERTY(bool isFuture READ isFuture NOTIFY changed)
    /// "本周 42 部更新".
    Q_PROPERTY(QString countText READ countText NOTIFY changed)
    /// Seven maps, Monday first: "label" and "count".
    Q_PROPERTY(QVariantList days READ days NOTIFY changed)
    /// 1 is Monday.
    Q_PROPERTY(int selectedDay READ selectedDay WRITE selectDay NOTIFY changed)
    /// The titles of that day.
    Q_PROPERTY(QAbstractItemModel* items READ items CONSTANT)
    Q_PROPERTY(Loading* loading READ loading CONSTANT)
    /// "数据更新于 2 小时前"; empty unless the service is out of reach.
    Q_PROPERTY(QString staleText READ staleText NOTIFY changed)
    Q_PROPERTY(bool isFiltered READ isFiltered NOTIFY changed)

public:
    QString seasonTitle() const;
    bool isFuture() const { return calendar_ && calendar_->season.isFuture(); }
    QString countText() const;
    QVariantList days() const;
    int selectedDay() const { return selectedDay_; }
    void selectDay(int weekday);
    QAbstractItemModel* items() { return &rows_; }
    Loading* loading() { return &loading_; }
    QString staleText() const;
    bool isFiltered() const { return filters_.isActive(); }

    Q_INVOKABLE void loadCalendar(bool force);
    Q_INVOKABLE void chooseSeason() { openSeasonPicker(); }
    Q_INVOKABLE void chooseFilters() { openFilterSheet(); }
    Q_INVOKABLE void openDetail(int row);
    Q_INVOKABLE void mark(int row) { pickWatchStatus(rows_.at(row).id); }

    Task<> openSeasonPicker();
    Task<> openFilterSheet();
    Task<> pickWatchStatus(qint64 subjectId);

signals:
    void changed();

private:
    void opened() override;
    void loadFilters();
    void showCalendar(BangumiCalendar calendar);
    /// The rows follow the day, the filters and the marks.
    void refresh();
    int today() const { return app<Clock>().now().date().dayOfWeek(); }
    std::vector<BangumiSubject> itemsOf(int weekday) const;
    const BangumiSubject& subject(qint64 id) const;

    Loading loading_;
    QString seasonKey_;
    std::optional<BangumiCalendar> calendar_;
    int selectedDay_ = 1;
    BangumiScheduleFilters filters_;
    SteadyRows<BangumiCard> rows_;
};
