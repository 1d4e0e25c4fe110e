#pragma once

#include "platform/text/json.h"

#include <QDate>
#include <QQmlEngine>

/// What the service tells everybody, with the texts that its views show.
class Announcement {
    Q_GADGET
    QML_VALUE_TYPE(announcement)
    Q_PROPERTY(qint64 id MEMBER id CONSTANT)
    Q_PROPERTY(QString title MEMBER title CONSTANT)
    /// In Markdown.
    Q_PROPERTY(QString content MEMBER content CONSTANT)
    Q_PROPERTY(QString typeLabel MEMBER typeLabel CONSTANT)
    /// The content as one line of plain text.
    Q_PROPERTY(QString previewText MEMBER previewText CONSTANT)
    /// As the service wrote it.
    Q_PROPERTY(QString createdAt MEMBER createdAt CONSTANT)
    Q_PROPERTY(QString date MEMBER date CONSTANT)
    Q_PROPERTY(QString longDate MEMBER longDate CONSTANT)

public:
    /// 0 when the record has none that can be read.
    qint64 id = 0;
    QString title, content, typeLabel, previewText, createdAt, date, longDate;
};

Announcement readAnnouncement(const Json& record, QDate today);

/// "活动", "新功能", "更新" or "通知".
QString announcementTypeLabel(const Json& announcement);
QString announcementPreviewText(const QString& markdown);
/// "3月7日", with the year where it is another; in the long form always "2025年3月7日". Empty for a text that
/// is no date.
QString formatAnnouncementDate(const QString& createdAt, QDate today, bool isLong = false);
