#pragma once

#include "app/core/app_context.h"
#include "platform/async/task.h"
#include "platform/text/json.h"

#include <QQmlEngine>

/// A share of a cloud drive that the search has found.
class PanSearchItem {
    Q_GADGET
    QML_ANONYMOUS
    Q_PROPERTY(QString title MEMBER title CONSTANT)
    Q_PROPERTY(QString url MEMBER url CONSTANT)
    Q_PROPERTY(QString metaLine READ shortMetaLine CONSTANT)
    Q_PROPERTY(QString longMetaLine READ longMetaLine CONSTANT)

public:
    /// Fails when the record is none.
    static PanSearchItem fromJson(const Json& record);

    /// "3.2GB · 12 个文件 · 345 浏览", and with the day of its last change when that is wanted.
    QString metaLine(bool withUpdateTime = false) const;
    QString shortMetaLine() const { return metaLine(); }
    QString longMetaLine() const { return metaLine(true); }

    QString title;
    QString url;
    /// As the service writes it; where it counts files, these two say the same.
    QString sizeText;
    QString sizeDetail;
    std::optional<int> fileCount;
    qint64 views = 0;
    QString updateTime;
};

struct PanSearchRequest {
    QString keyword;
    int page = 1;
    int pageSize = 10;
    /// A PanSearchSort.
    int sort = 0;
};

struct PanSearchReply {
    std::vector<PanSearchItem> items;
    /// How many there are in all, when the service says so.
    std::optional<qint64> total;
};

/// The service answered, and cannot or will not search.
class PanSearchRefusal : public Failure {
public:
    using Failure::Failure;
};

/// Asks the search for shares of cloud drives.
Task<PanSearchReply> searchShareLinks(AppContext& context, PanSearchRequest wanted);
