#include "app/room/panels/watch_settlement_card.h"

#include "app/core/notices.h"
#include "app/core/picture_gallery.h"
#include "app/ui/media/item_picture.h"

#include <QDateTime>

QString WatchSettlementCard::watchedText() const {
    const qint64 minutes = report_["playedSeconds"].toLongLong() / 60;
    if (minutes < 60)
        return QStringLiteral("%1 分钟").arg(std::max(minutes, qint64(1)));
    return QStringLiteral("%1 小时 %2 分钟").arg(minutes / 60).arg(minutes % 60);
}

QString WatchSettlementCard::countText() const {
    QStringList counts;
    if (const QVariant today = report_["todayCount"]; today.isValid())
        counts << QStringLiteral("今天第 %1 集").arg(today.toLongLong());
    if (const QVariant total = report_["totalCount"]; total.isValid())
        counts << QStringLiteral("累计 %1 集").arg(total.toLongLong());
    return counts.join(QStringLiteral(" · "));
}

void WatchSettlementCard::setSaving(bool isSaving) {
    isSaving_ = isSaving;
    emit changed();
}

Task<> WatchSettlementCard::saveToGallery(QPointer<QQuickItem> card) {
    if (isSaving_ || !card)
        co_return;
    setSaving(true);
    const Finally done(this, [this] { setSaving(false); });
    const QString name = QStringLiteral("kivora_watch_%1").arg(QDateTime::currentSecsSinceEpoch());
    try {
        const QByteArray png = co_await pictureOf(card, 3);
        co_await ::saveToGallery(png, name);
        app<Notices>().showSnackBar(QStringLiteral("结算卡已保存到相册"));
    } catch (const Failure& failure) {
        app<Notices>().showSnackBar(QStringLiteral("保存失败: ") + failure.message());
    }
}
