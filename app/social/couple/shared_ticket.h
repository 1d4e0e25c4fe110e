#pragma once

#include "platform/text/json.h"

#include <QDateTime>
#include <QQmlEngine>

/// Something that two people share, as a ticket shows it: a favourite of either, or a film that both watched.
struct SharedTicket {
    Q_GADGET
    QML_VALUE_TYPE(sharedTicket)
    Q_PROPERTY(QString title MEMBER title CONSTANT)
    Q_PROPERTY(QString coverUrl MEMBER coverUrl CONSTANT)
    Q_PROPERTY(QString tag MEMBER tag CONSTANT)
    Q_PROPERTY(bool isOwn MEMBER isOwn CONSTANT)
    Q_PROPERTY(QString date MEMBER date CONSTANT)
    Q_PROPERTY(QString detail MEMBER detail CONSTANT)
    /// Before the detail; none when empty.
    Q_PROPERTY(QString detailIcon MEMBER detailIcon CONSTANT)

public:
    QString title;
    QString coverUrl;
    QString tag;
    bool isOwn = false;
    QString date;
    QString detail;
    QString detailIcon;
    /// Tells two of them apart.
    QString key;
};

SharedTicket readSharedFavorite(const Json& record, const QDateTime& now);
SharedTicket readSharedMovie(const Json& record, const QDateTime& now);

/// How long ago, in whole days: "今天", "3天前", "2周前", then the date; "未知" for a text that is none.
QString formatCoupleListDate(const QString& time, const QDateTime& now);
