/*
 * Fetches the popup announcements and opens a sheet for each in turn, waiting for a quiet moment
 * before it and for its closing after it. Acknowledging a sheet tells the service that its
 * announcement was read and then reports the sheet as done. Failures end in the log and not in
 * front of the person.
 */
#include "app/server_content/announcements/announcement_popups.h"

#include "platform/text/date_text.h"
#include "platform/text/log.h"
#include "platform/text/url_text.h"

Task<> AnnouncementPopups::showPopupAnnouncements() {
    try {
        co_await showAll();
    } catch (const Failure& failure) {
        logLine(QStringLiteral("加载公告失败: ") + failure.message());
    }
}

Task<> AnnouncementPopups::showAll() {
    const HttpReply reply = co_await session_.sendAuthorized("/announcements/popup");
    if (reply.status != 200)
        co_return;
    const auto announcements = reply.json();
    // Caught in showPopupAnnouncements(), which logs it; a status other than 200 ends without a
    // word.
    if (!announcements || !announcements->is_array())
        throw Failure(QStringLiteral("答复不是公告列表"));
    logLine(QStringLiteral("获取到未读弹窗公告: %1个").arg(announcements->size()));
    for (const Json& announcement : *announcements) {
        if (!announcement.is_object())
            continue;
        // The rest is not for whoever signs in next.
        if (!co_await moments_.next())
            co_return;
        const QVariantMap arguments{{"announcement", jsonToVariant(announcement)}};
        const Task<QVariant> closed = navigator_.open("AnnouncementSheet", arguments);
        moments_.holdHandsBack();
        // Without this wait the loop would go on to the next sheet while this one is still open.
        co_await closed;
    }
}

QString formatAnnouncementDay(const QString& dateText) {
    const auto date = tryParseDateTime(dateText);
    // Takes the day as written, without converting to local time as formatAnnouncementDate() does:
    // 2025-03-06T20:00:00Z stays 2025-03-06.
    return date ? date->date().toString(QStringLiteral("yyyy-MM-dd")) : QString();
}

QString AnnouncementSheet::iconName() const {
    return type() == "feature" ? "new_releases" : type() == "update" ? "system_update" : "campaign";
}

QString AnnouncementSheet::typeLabel() const {
    return type() == "feature" ? "新功能" : type() == "update" ? "更新" : "通知";
}

Task<> AnnouncementSheet::markAnnouncementRead() {
    // The flag is not lowered again, so a second tap sends nothing, even after the first request
    // has ended.
    if (isBusy_)
        co_return;
    isBusy_ = true;
    emit isBusyChanged();
    try {
        const QString path = QStringLiteral("/announcements/%1/read").arg(pathSegment(text("id")));
        const HttpReply reply = co_await app<AuthSession>().sendAuthorized(path, "POST");
        if (reply.status != 200)
            throw Failure(QString::number(reply.status));
    } catch (const Failure& failure) {
        logLine(QStringLiteral("标记公告已读失败: ") + failure.message());
    }
    emit done();
}
