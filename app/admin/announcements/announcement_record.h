#pragma once

#include "platform/text/json.h"

#include <QQmlEngine>

/// An announcement as its author sees it. A new one has no id yet.
class AnnouncementRecord {
    Q_GADGET
    QML_VALUE_TYPE(announcementRecord)
    Q_PROPERTY(QString id MEMBER id CONSTANT)
    Q_PROPERTY(QString title MEMBER title CONSTANT)
    /// In Markdown.
    Q_PROPERTY(QString content MEMBER content CONSTANT)
    /// "notice", "feature" or "update".
    Q_PROPERTY(QString type MEMBER type CONSTANT)
    Q_PROPERTY(bool isInHome MEMBER isInHome CONSTANT)
    Q_PROPERTY(bool isPopup MEMBER isPopup CONSTANT)
    /// "更新于 2026-03-06 20:00 · 创建于 2026-03-01 08:07".
    Q_PROPERTY(QString times MEMBER times CONSTANT)

public:
    QString id, title, content;
    QString type = QStringLiteral("notice");
    bool isInHome = false, isPopup = false;
    QString times;

    bool operator==(const AnnouncementRecord&) const = default;
};

AnnouncementRecord readAnnouncementRecord(const Json& record);
