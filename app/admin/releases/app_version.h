#pragma once

#include "platform/text/json.h"

#include <QQmlEngine>

/// A system that the client runs on. One that is not known is called by its value.
class AppSystem {
    Q_GADGET
    QML_VALUE_TYPE(appSystem)
    Q_PROPERTY(QString value MEMBER value CONSTANT)
    Q_PROPERTY(QString label MEMBER label CONSTANT)
    Q_PROPERTY(QString icon MEMBER icon CONSTANT)

public:
    static const std::vector<AppSystem>& all();
    static AppSystem of(const QString& value);

    QString value, label, icon;
};

/// A released version of the client for one system.
class AppVersion {
    Q_GADGET
    QML_VALUE_TYPE(appVersion)
    Q_PROPERTY(QString id MEMBER id CONSTANT)
    Q_PROPERTY(QString version MEMBER version CONSTANT)
    Q_PROPERTY(AppSystem system READ shownSystem CONSTANT)
    Q_PROPERTY(QString releaseDate MEMBER releaseDate CONSTANT)
    /// Clients below it have to update.
    Q_PROPERTY(QString minVersion MEMBER minVersion CONSTANT)
    Q_PROPERTY(QString description MEMBER description CONSTANT)
    Q_PROPERTY(bool isForceUpdate MEMBER isForceUpdate CONSTANT)

public:
    AppSystem shownSystem() const { return AppSystem::of(system); }

    QString id, version, system, releaseDate, minVersion, description, downloadUrl;
    bool isForceUpdate = false;
};

AppVersion readAppVersion(const Json& record);
