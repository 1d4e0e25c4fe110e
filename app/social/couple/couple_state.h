#pragma once

#include "platform/text/json.h"

#include <QDate>
#include <QQmlEngine>

/// The other one of two: a partner, a former one, or somebody who would like to be.
struct CouplePerson {
    Q_GADGET
    QML_VALUE_TYPE(couplePerson)
    Q_PROPERTY(QString username MEMBER username CONSTANT)
    Q_PROPERTY(QString email MEMBER email CONSTANT)
    Q_PROPERTY(QString avatarUrl MEMBER avatarUrl CONSTANT)

public:
    QString username;
    QString email;
    QString avatarUrl;
};
CouplePerson readCouplePerson(const Json& record);

/// When a day comes back; `ordinal` is the number of years since the first one.
struct NextAnniversary {
    QDate date;
    int days = 0;
    int ordinal = 0;
};
/// None without a day. What began on 29 February returns on 1 March in a year that lacks it.
std::optional<NextAnniversary> nextAnniversary(QDate anniversary, QDate today);

/// Two people as the couple's space shows them.
struct BoundCouple {
    Q_GADGET
    QML_VALUE_TYPE(boundCouple)
    Q_PROPERTY(QString ownName MEMBER ownName CONSTANT)
    Q_PROPERTY(QString partnerName MEMBER partnerName CONSTANT)
    Q_PROPERTY(CouplePerson partner MEMBER partner CONSTANT)
    Q_PROPERTY(qint64 daysTogether MEMBER daysTogether CONSTANT)
    /// Empty without one: "2025/03/06".
    Q_PROPERTY(QString anniversaryText READ anniversaryText CONSTANT)
    Q_PROPERTY(QString countdownTitle READ countdownTitle CONSTANT)
    Q_PROPERTY(QString countdown READ countdown CONSTANT)
    Q_PROPERTY(QString countdownDetail READ countdownDetail CONSTANT)
    Q_PROPERTY(bool isNear READ isNear CONSTANT)

public:
    QString ownName;
    /// What the person calls the other one, else the other's own name.
    QString partnerName;
    QString partnerNickname;
    CouplePerson partner;
    qint64 daysTogether = 0;
    QDate anniversary;
    std::optional<NextAnniversary> next;
    bool isRanked = false;

    QString anniversaryText() const { return anniversary.toString(QStringLiteral("yyyy/MM/dd")); }
    QString countdownTitle() const;
    QString countdown() const;
    QString countdownDetail() const;
    bool isNear() const { return next && next->days <= 7; }
};
BoundCouple readBoundCouple(const Json& record, const QString& ownName, QDate today);

/// Two people who have broken up, and for how many days they can still come back.
struct Separation {
    Q_GADGET
    QML_VALUE_TYPE(separation)
    Q_PROPERTY(CouplePerson partner MEMBER partner CONSTANT)
    Q_PROPERTY(bool hasPartner MEMBER hasPartner CONSTANT)
    Q_PROPERTY(bool isCooling MEMBER isCooling CONSTANT)
    Q_PROPERTY(qint64 remainingDays MEMBER remainingDays CONSTANT)
    /// Who ended it; empty when the service does not tell.
    Q_PROPERTY(QString initiator MEMBER initiator CONSTANT)

public:
    CouplePerson partner;
    bool hasPartner = false;
    bool isCooling = false;
    qint64 remainingDays = 0;
    QString initiator;
};
Separation readSeparation(const Json& record);

/// The service marks the address of a deleted account in both of its parts.
bool isDeletedAccountEmail(const QString& email);
