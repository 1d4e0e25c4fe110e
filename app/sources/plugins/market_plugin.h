#pragma once

#include "app/sources/plugins/rule_plugin.h"

#include <QQmlEngine>

/// A rule in the list of the repository, or one that only this client has.
class MarketPlugin {
    Q_GADGET
    QML_ANONYMOUS
    Q_PROPERTY(QString name MEMBER name CONSTANT)
    Q_PROPERTY(QString title READ title CONSTANT)
    /// "v1.2", or "v1.1 → v1.2" when there is an update.
    Q_PROPERTY(QString versionLabel READ versionLabel CONSTANT)
    Q_PROPERTY(QString typeLabel READ typeLabel CONSTANT)
    Q_PROPERTY(QString author MEMBER author CONSTANT)
    Q_PROPERTY(bool isInstalled READ isInstalled CONSTANT)
    Q_PROPERTY(bool hasUpdate READ hasUpdate CONSTANT)

public:
    /// Throws a Failure for what is no entry.
    static MarketPlugin fromJson(const Json& json);

    const QString& title() const { return displayName.isEmpty() ? name : displayName; }
    QString versionLabel() const;
    QString typeLabel() const;
    bool isInstalled() const { return installedVersion.has_value(); }
    bool hasUpdate() const;
    /// Takes over what is installed of it; null for nothing.
    void setInstalled(const RulePlugin* plugin);

    QString name;
    QString version;
    QString description;
    QString author;
    QString type;
    /// Of the installed rule.
    QString displayName;
    std::optional<QString> installedVersion;
};

/// What is offered and what is installed, as one list: first the installed ones, each by name.
std::vector<MarketPlugin> marketEntries(std::vector<MarketPlugin> offered,
                                        const std::vector<RulePlugin>& installed);
