#pragma once

#include "platform/text/json.h"

#include <QQmlEngine>

/// A source of videos that the person has added. Its record is kept as it came, whoever wrote it.
class SearchSource {
    Q_GADGET
    QML_ANONYMOUS
    Q_PROPERTY(int id MEMBER id CONSTANT)
    Q_PROPERTY(QString name READ name CONSTANT)
    Q_PROPERTY(QString url READ url CONSTANT)
    Q_PROPERTY(QString subtitle READ subtitle CONSTANT)
    Q_PROPERTY(bool usesProxy READ usesProxy CONSTANT)

public:
    /// As the editors and the import write it.
    static Json newRecord(const QString& name, const QString& url, bool usesProxy);

    QString name() const { return textAt(record, "name").trimmed(); }
    QString url() const { return textAt(record, "url").trimmed(); }
    /// The host where there is one.
    QString subtitle() const;
    /// Whether it is searched by way of the service.
    bool usesProxy() const { return flagAt(record, "use_proxy", true); }
    bool isEnabled() const { return valueAt(record, "enabled") == Json(true); }

    /// Lasts for the run; two sources may be alike in all else.
    int id = 0;
    Json record;
};
