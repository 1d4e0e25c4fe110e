#pragma once

#include "platform/text/json.h"

#include <QDateTime>
#include <QQmlEngine>

/// How the drive's screens say sizes, times and the like.

/// "1.50 KB", "10.0 MB", "512 GB"; empty for 0 and less.
QString formatByteSize(double bytes);
/// "3月5日", with the year when it is another one; empty for what is no time. Milliseconds, as number or
/// text.
QString formatDriveDate(const Json& time);
/// "5:07", "1:05:07"; empty below a second.
QString formatDurationClock(qint64 seconds);
/// "1 小时 5 分", for sums; empty below a second.
QString formatWatchTimeShort(qint64 seconds);
/// The same for what is left of a film: "不到 1 分钟".
QString formatWatchTimeLong(qint64 seconds);
/// "刚刚", "3 小时前", "5 天前", "3月5日"; empty without a time.
QString formatPlayedAgo(const std::optional<QDateTime>& time, const QDateTime& now);
/// "在电脑上", from the drive's own name of the device; empty for one that it does not know.
QString describePlayDevice(const QString& device);
/// "看到 45%", "已看完"; empty when it was not begun.
QString describeWatchProgress(const Json& entry);

/// The parts that say something, with dots between them.
QString joinFacts(QStringList facts);

/// How much of the drive is used, from what `QuarkDriveClient::memberInfo` gives.
class QuarkCapacity {
    Q_GADGET
    QML_ANONYMOUS
    /// False while nothing is known: then nothing is shown.
    Q_PROPERTY(bool isKnown READ isKnown CONSTANT)
    Q_PROPERTY(double ratio READ ratio CONSTANT)
    Q_PROPERTY(bool isNearlyFull READ isNearlyFull CONSTANT)
    Q_PROPERTY(QString used READ used CONSTANT)
    Q_PROPERTY(QString total READ total CONSTANT)
    /// "已用 65%，还剩 2.08 TB".
    Q_PROPERTY(QString usage READ usage CONSTANT)
    /// The drive's own kind of membership: "超级会员"; empty for none.
    Q_PROPERTY(QString memberLabel MEMBER memberLabel_ CONSTANT)

public:
    QuarkCapacity() = default;
    explicit QuarkCapacity(const Json& member);

    bool isKnown() const { return total_ > 0; }
    double ratio() const { return isKnown() ? std::clamp(used_ / total_, 0.0, 1.0) : 0; }
    bool isNearlyFull() const { return ratio() >= 0.9; }
    QString used() const { return formatByteSize(used_); }
    QString total() const { return formatByteSize(total_); }
    QString usage() const;

private:
    double used_ = 0;
    double total_ = 0;
    QString memberLabel_;
};
