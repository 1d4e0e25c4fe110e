#pragma once

#include "platform/text/json.h"

#include <QQmlEngine>

/// A room on its owner's profile.
struct ProfileRoom {
    Q_GADGET
    QML_VALUE_TYPE(profileRoom)
    Q_PROPERTY(QString name MEMBER name CONSTANT)
    Q_PROPERTY(QString code MEMBER code CONSTANT)
    /// "2/10人"
    Q_PROPERTY(QString members MEMBER members CONSTANT)
    /// The person's own, to be deleted from here.
    Q_PROPERTY(bool isOwn MEMBER isOwn CONSTANT)
    /// As the service describes it.
    Q_PROPERTY(QVariantMap record MEMBER record CONSTANT)

public:
    QString name;
    QString code;
    QString members;
    bool isOwn = false;
    QVariantMap record;
};
