#pragma once

#include "app/core/app_context.h"

#include <QColor>
#include <QUrl>
#include <QVariantMap>

/// Where the home page shows a way onward.
enum class ShellPlace {
    tab, ///< of the classic home
    section,
    cloudStorage, ///< this and the next three are the categories of the tools
    video,
    resources,
    social,
    meShortcut, ///< this and the rest belong to the "me" section
    meCommunity,
    meBenefits,
    meOther,
    profileShortcut, ///< this and the rest belong to the page of the classic home
    profileRow,
    profileHighlight,
};

/// One way onward from the home page, as its views draw it.
class ShellDestination {
    Q_GADGET
    Q_PROPERTY(QString page MEMBER page CONSTANT)
    /// Empty while nobody has made the page.
    Q_PROPERTY(QUrl view MEMBER view CONSTANT)
    Q_PROPERTY(QVariantMap arguments MEMBER arguments CONSTANT)
    Q_PROPERTY(QString label MEMBER label CONSTANT)
    Q_PROPERTY(QString iconName MEMBER iconName CONSTANT)
    Q_PROPERTY(bool isIconOutlined MEMBER isIconOutlined CONSTANT)
    /// Of the icon; invalid where the view chooses it.
    Q_PROPERTY(QColor color MEMBER color CONSTANT)

public:
    QString page;
    QUrl view;
    QVariantMap arguments;
    QString label;
    QString iconName;
    bool isIconOutlined = false;
    QColor color;

    bool operator==(const ShellDestination&) const = default;
};

using ShellDestinations = QList<ShellDestination>;

/// Those of a place that can be offered now, in their order: the page exists, the service offers the feature
/// and the person wants the tab. A feature that brings a page adds its line to the table in the .cpp.
ShellDestinations offeredDestinations(const AppContext& context, ShellPlace place);
/// All of a place, whether or not they lead anywhere yet.
ShellDestinations allDestinations(const AppContext& context, ShellPlace place);
/// For QML.
QVariantList asModel(const ShellDestinations& destinations);
