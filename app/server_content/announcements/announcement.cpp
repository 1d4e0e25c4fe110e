/*
 * Turns one JSON record of the service into the texts that the views show: a type label, a
 * one-line preview and two forms of the date. readAnnouncement() calls the other functions, which
 * can also be used alone. The texts are computed once at reading and do not follow a later change
 * of day.
 */
#include "app/server_content/announcements/announcement.h"

#include "platform/text/date_text.h"
#include "platform/text/regex_text.h"

Announcement readAnnouncement(const Json& record, QDate today) {
    const QString createdAt = textAt(record, "created_at");
    Announcement announcement;
    announcement.id = intAt(record, "id");
    announcement.title = textAt(record, "title");
    announcement.content = textAt(record, "content");
    announcement.typeLabel = announcementTypeLabel(record);
    announcement.previewText = announcementPreviewText(announcement.content);
    announcement.createdAt = createdAt;
    announcement.date = formatAnnouncementDate(createdAt, today);
    announcement.longDate = formatAnnouncementDate(createdAt, today, true);
    return announcement;
}

QString announcementTypeLabel(const Json& announcement) {
    const QString type = textAt(announcement, "type");
    if (type == QLatin1String("feature"))
        return QStringLiteral("新功能");
    if (type == QLatin1String("update"))
        return QStringLiteral("更新");
    // Other types are told apart by their title: "春节活动" is labelled "活动", a title with none of the
    // three words "通知".
    const QString title = textAt(announcement, "title");
    const auto isNamed = [&title](const char* word) { return title.contains(QString::fromUtf8(word)); };
    return isNamed("活动") || isNamed("优惠") || isNamed("特惠") ? QStringLiteral("活动")
                                                                 : QStringLiteral("通知");
}

QString announcementPreviewText(const QString& markdown) {
    // A dash, a star or a number begins a point of a list only before a space: "3.5 版本" and "**新**" do
    // not.
    static const QRegularExpression marker =
        browserRegex(QStringLiteral("^\\s*(#+|>|([-*]|\\d+\\.)(?=\\s|$))\\s*"));
    QStringList lines;
    for (QString line : markdown.split('\n'))
        if (line.remove(marker); !line.trimmed().isEmpty())
            lines.append(line);
    // For "# 更新", an empty line and "- **快**", the lines left are "更新" and "**快**"; joined and
    // without the marks they give "更新 快".
    QString text = lines.join(' ');
    for (const char* mark : {"**", "__", "`"})
        text.remove(QLatin1String(mark));
    return text.trimmed();
}

QString formatAnnouncementDate(const QString& createdAt, QDate today, bool isLong) {
    const auto time = tryParseDateTime(createdAt);
    if (!time)
        return {};
    // The local day counts: 2025-03-06T20:00:00Z is 7 March at UTC+8. With today in 2026 the short
    // form is "2025/3/7", with today in 2025 "3月7日".
    const QDate day = time->toLocalTime().date();
    return day.toString(isLong                       ? QStringLiteral("yyyy年M月d日")
                        : day.year() == today.year() ? QStringLiteral("M月d日")
                                                     : QStringLiteral("yyyy/M/d"));
}
