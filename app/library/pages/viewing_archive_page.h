#pragma once

#include "app/core/screen.h"
#include "app/ui/lists/paged_list.h"

/// One film or episode that the user watched in a room, as the service keeps it.
class WatchRecord {
    Q_GADGET
    /// Empty for a record that cannot be deleted.
    Q_PROPERTY(QString id READ id)
    Q_PROPERTY(QString title READ title)
    Q_PROPERTY(QString coverUrl READ coverUrl)
    Q_PROPERTY(bool isEpisode READ isEpisode)
    Q_PROPERTY(QString detail READ detail)
    Q_PROPERTY(bool wasTogether READ wasTogether)

public:
    Json record;
    QDateTime now;

    QString id() const;
    QString title() const;
    QString coverUrl() const { return textAt(record, "cover_url"); }
    bool isEpisode() const { return intAt(record, "episode") > 0; }
    /// "昨天 · 44 分钟", "3月5日 · 看了 12 分钟 · 未看完".
    QString detail() const;
    bool isFinished() const { return valueAt(record, "completed") != Json(false); }
    bool wasTogether() const { return isFinished() && intAt(record, "companion_count") > 1; }
    bool isOfThisMonth() const;
};

/// What one has watched in rooms, in numbers and as a row of cinema tickets.
class ViewingArchivePage : public Screen {
    Q_OBJECT
    QML_ELEMENT
    Q_PROPERTY(PagedListModel* records READ records CONSTANT)
    Q_PROPERTY(QString duration READ duration NOTIFY totalsChanged)
    Q_PROPERTY(QString durationUnit READ durationUnit NOTIFY totalsChanged)
    Q_PROPERTY(qint64 finishedCount READ finishedCount NOTIFY totalsChanged)
    Q_PROPERTY(qint64 togetherCount READ togetherCount NOTIFY totalsChanged)
    Q_PROPERTY(qint64 monthCount READ monthCount NOTIFY totalsChanged)

public:
    ViewingArchivePage();

    PagedListModel* records() { return &records_; }
    QString duration() const { return durationParts(totals_.seconds).first; }
    QString durationUnit() const { return durationParts(totals_.seconds).second; }
    qint64 finishedCount() const { return totals_.finished; }
    qint64 togetherCount() const { return totals_.together; }
    qint64 monthCount() const { return totals_.month; }

    Q_INVOKABLE void remove(const QString& id) { confirmDeleteRecord(id); }

    Task<> confirmDeleteRecord(QString id);

    /// A time as people say it, and its unit: ("59", "分钟"), ("1.5", "小时").
    static std::pair<QString, QString> durationParts(qint64 seconds);
    /// "今天", "昨天", "3月5日", "2025.3.5"; a text that is no date as it is.
    static QString dateLabel(const QString& date, const QDateTime& now);

signals:
    void totalsChanged();

private:
    struct Totals {
        qint64 seconds = 0;
        qint64 finished = 0;
        qint64 together = 0;
        qint64 month = 0;
    };

    Task<PagedList<WatchRecord>::Page> load();
    void applyRecordDeleted(const QString& id);

    PagedList<WatchRecord> records_;
    Totals totals_;
};
