/*
 * Asks the drive which resolutions each video has, several at a time and for a limited while, then
 * settles on a quality for the form. The answers gather in known_ until isProbing_ turns false,
 * which shuts out latecomers. Options and texts are worked out from known_, fids_ and the choice
 * whenever they are read, so changed() has to follow a change to one of these.
 */
#include "app/sources/quark_browser/quality_probe.h"

#include "app/sources/quark/quark_drive_client.h"
#include "platform/async/in_parallel.h"
#include "platform/text/log.h"

namespace {

const QString automatic = QStringLiteral("auto");
/// Nobody can make the room meanwhile, however many videos there are.
constexpr milliseconds patience = 10s;

} // namespace

void QuarkQualityProbe::setQuality(const QString& quality) {
    if (quality == quality_)
        return;
    quality_ = quality;
    emit changed();
}

Task<> QuarkQualityProbe::probe() {
    // isAllKnown() compares the sizes of known_ and fids_, and known_ holds an id only once. A
    // duplicate left in the list would keep the two from ever being equal.
    fids_.removeAll(QString());
    fids_.removeDuplicates();
    const std::vector<QString> fids(fids_.begin(), fids_.end());
    const std::function<Task<bool>(QString)> ask = [this](QString fid) { return probeOne(fid); };
    const auto asking = inParallel(4, fids, ask);
    co_await doneWithin(app<Clock>(), asking, patience);
    // Lowered once the wait ends, so that probeOne drops answers that are still under way and the
    // options stay as they are while somebody chooses.
    isProbing_ = false;
    quality_ = proposal();
    emit changed();
}

Task<bool> QuarkQualityProbe::probeOne(QString fid) {
    if (!isProbing_)
        co_return false;
    // Has no value when asking fails. An empty list is something else: that video is known to have
    // no transcoded stream.
    std::optional<QStringList> qualities;
    try {
        qualities = co_await app<QuarkDriveClient>().probeQuarkResolutions(fid);
    } catch (const Failure& failure) {
        logLine(QStringLiteral("探测视频清晰度失败: ") + failure.message());
    }
    // By now somebody chooses among the options.
    if (!isProbing_)
        co_return false;
    if (qualities)
        known_.insert(fid, *qualities);
    // Failures count as done too, so the progress can reach 12/12 while known_ holds only 10.
    ++doneCount_;
    emit changed();
    co_return true;
}

qsizetype QuarkQualityProbe::countOf(const QString& quality) const {
    return std::count_if(known_.begin(), known_.end(),
                         [&](const QStringList& has) { return has.contains(quality); });
}

// With nothing known the earlier choice stays. Otherwise a single unanswered video rules out each
// quality and leaves auto. If two videos have {A, B} and {B}, A counts 1 of 2 and B 2 of 2, so B
// is proposed.
QString QuarkQualityProbe::proposal() const {
    if (known_.isEmpty())
        return quality_;
    const auto suitsAll = [this](const QString& quality) {
        return isAllKnown() && countOf(quality) == fids_.size();
    };
    if (quarkQualityRank(quality_) >= 0 && suitsAll(quality_))
        return quality_;
    const QStringList& ladder = quarkQualityLadder();
    // The first match wins, so the order of the ladder decides which quality is the best.
    const auto best = std::ranges::find_if(ladder, suitsAll);
    return best == ladder.end() ? automatic : *best;
}

QString QuarkQualityProbe::progress() const {
    return QStringLiteral("正在检测可用画质 %1/%2").arg(doneCount_).arg(fids_.size());
}

/// Every quality while some videos could have others than those that are known.
QStringList QuarkQualityProbe::offered() const {
    QStringList offered = quarkQualityLadder();
    if (!known_.isEmpty() && isAllKnown())
        offered.removeIf([this](const QString& quality) { return countOf(quality) == 0; });
    return offered;
}

QVariantList QuarkQualityProbe::options() const {
    QVariantList options{QVariantMap{{"code", automatic}, {"label", "自动"}, {"count", ""}}};
    const bool areCounted = !known_.isEmpty() && fids_.size() >= 2;
    for (const QString& quality : offered()) {
        const QString count =
            areCounted ? QStringLiteral("%1/%2").arg(countOf(quality)).arg(fids_.size()) : QString();
        options.append(
            QVariantMap{{"code", quality}, {"label", quarkQualityLabel(quality)}, {"count", count}});
    }
    return options;
}

QString QuarkQualityProbe::shownQuality() const {
    return offered().contains(quality_) ? quality_ : automatic;
}

QString QuarkQualityProbe::summary() const {
    if (known_.isEmpty())
        return QStringLiteral("暂时无法检测可用画质，已列出全部档位；缺失的档位会自动降级。");
    QStringList parts;
    // Counts only videos that answered. Of 12 with 10 known and 8 that have the quality, 2 lack
    // it; the other 2 are reported below as unconfirmed.
    const qsizetype missing = known_.size() - countOf(quality_);
    if (offered().isEmpty())
        parts.append(QStringLiteral("这些视频都没有可用的转码流，导入时使用原画"));
    else if (shownQuality() == automatic)
        parts.append(QStringLiteral("每一集自动使用各自最高的可用画质"));
    else if (missing > 0)
        parts.append(QStringLiteral("有 %1 集没有该档位，将自动使用最接近的可用画质").arg(missing));
    else if (isAllKnown())
        parts.append(QStringLiteral("每一集都有该档位"));
    const auto original = std::count_if(known_.begin(), known_.end(),
                                        [](const QStringList& qualities) { return qualities.isEmpty(); });
    if (original > 0)
        parts.append(QStringLiteral("%1 集没有转码流，将使用原画").arg(original));
    if (const qsizetype unknown = fids_.size() - known_.size(); unknown > 0)
        parts.append(QStringLiteral("%1 集未能确认画质，导入时会重新获取").arg(unknown));
    return parts.join(QStringLiteral("；"));
}
