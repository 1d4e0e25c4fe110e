/*
 * Turns a played file and the file to open next into the texts of a resume card: status and badge
 * are worked out from `entry` on each call, while `meta` is fixed by the constructor.
 */
#include "app/sources/quark/continue_item.h"

#include "app/sources/quark/drive_texts.h"

// Members are initialised in the order the class declares them, so `device` and `lastPlayedAt`
// must stay declared before `meta`, which reads both.
QuarkContinueItem::QuarkContinueItem(Json next, QString name, bool isNext, const Json& played,
                                     const QDateTime& now)
    : entry(std::move(next))
    , title(std::move(name))
    , isNextEpisode(isNext)
    , device(textAt(played, "_device"))
    , lastPlayedAt(quarkLastPlayedAt(played))
    , meta(joinFacts({isNext ? QString() : describeWatchProgress(played),
                      formatPlayedAgo(lastPlayedAt, now) + describePlayDevice(device)})) {}

QString QuarkContinueItem::status() const {
    const qint64 duration = quarkFileDuration(entry.record());
    return isNextEpisode
               ? QStringLiteral("接着看下一集 · ") + formatWatchTimeLong(duration)
               : QStringLiteral("还剩 ") + formatWatchTimeLong(duration - quarkLastPlayTime(entry.record()));
}

QString QuarkContinueItem::badge() const {
    QStringList badges;
    if (quarkResolutionLabel(entry.record()) == QLatin1String("4K"))
        badges.append(QStringLiteral("4K"));
    if (isDolbyVision(entry.record()))
        badges.append(QStringLiteral("杜比视界"));
    return badges.join(' ');
}
