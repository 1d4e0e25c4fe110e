#pragma once

#include "platform/text/json.h"

#include <QQmlEngine>

#include <vector>

/// An entry of the couple's timeline: what one of them recorded, or a film that the service added.
struct CoupleMoment {
    Q_GADGET
    QML_VALUE_TYPE(coupleMoment)
    Q_PROPERTY(qint64 id MEMBER id CONSTANT)
    Q_PROPERTY(bool isRecorded MEMBER isRecorded CONSTANT)
    Q_PROPERTY(bool canDelete MEMBER canDelete CONSTANT)
    Q_PROPERTY(QString photoUrl MEMBER photoUrl CONSTANT)
    Q_PROPERTY(QString date MEMBER date CONSTANT)
    Q_PROPERTY(QString caption MEMBER caption CONSTANT)
    /// The month that heads it.
    Q_PROPERTY(QString section READ section CONSTANT)

public:
    qint64 id = 0;
    bool isRecorded = false;
    bool canDelete = false;
    QString photoUrl;
    QString date;
    QString caption;

    QString section() const;
    QString key() const;
};

/// "2024-03" as "2024年3月"; another text as it is.
QString monthLabel(const QString& monthKey);
/// The entries month by month, in the order in which the months first appear. One without a month is left
/// out.
std::vector<CoupleMoment> groupByMonth(const Json& records);
