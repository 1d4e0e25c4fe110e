#pragma once

#include "app/core/api_client.h"
#include "app/sources/bangumi/bangumi_records.h"

/// The service answered, and has no schedule to give.
class BangumiApiException : public Failure {
public:
    BangumiApiException(int status, QString message)
        : Failure(std::move(message))
        , status_(status) {}

    /// 0 for an answer of another form.
    int status() const { return status_; }

private:
    int status_;
};

/// Seasons and titles of the service. Each is kept as a file: a young one spares the request, and an old one
/// is better than nothing while the service is out of reach. App-wide.
class BangumiService : public QObject {
    Q_OBJECT

public:
    BangumiService(ApiClient& api, const Clock& clock, const QString& dataFolder)
        : api_(api)
        , clock_(clock)
        , folder_(dataFolder + QStringLiteral("/bangumi_v2")) {}

    /// The season's key is that of seasonKeyOf(). With `force` the service is asked in any case. A copy that
    /// had to do is marked as stale.
    Task<BangumiCalendar> fetchBangumiCalendar(QString seasonKey, bool force = false);
    Task<BangumiSubjectDetail> fetchBangumiSubject(qint64 subjectId, bool force = false);

private:
    struct Wanted {
        QString entry;
        QString address;
        milliseconds freshness{};
        QString formProblem;
        QString problem;
    };

    template <class Record> Task<Record> fetch(Wanted wanted, bool force);
    template <class Record> Task<Record> ask(Wanted wanted);
    QString fileOf(const Wanted& wanted) const { return folder_ + '/' + wanted.entry + ".json"; }

    ApiClient& api_;
    const Clock& clock_;
    QString folder_;
};
