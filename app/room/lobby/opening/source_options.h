#pragma once

#include "app/core/app_context.h"

#include <QVariantMap>

/// A place where videos come from, with the page that leads there.
struct SourceOption {
    Q_GADGET
    QML_ANONYMOUS
    Q_PROPERTY(QString page MEMBER page CONSTANT)
    Q_PROPERTY(QVariantMap arguments MEMBER arguments CONSTANT)
    Q_PROPERTY(QString iconName MEMBER iconName CONSTANT)
    Q_PROPERTY(QString title MEMBER title CONSTANT)
    Q_PROPERTY(QString subtitle MEMBER subtitle CONSTANT)

public:
    bool operator==(const SourceOption&) const = default;

    QString page, iconName, title, subtitle;
    QVariantMap arguments;
};

/// The first four stand on the sheet that opens a room, the last two with the link tools on the page of
/// sources.
enum class SourceGroup { drive, linkTool, anime, library, ownLibrary, animeTool };

/// Those of the group that the service offers at present and that this client has a page for.
QList<SourceOption> sourceOptions(const AppContext& context, SourceGroup group);
/// The pages that make something playable of a link.
inline QList<SourceOption> listLinkTools(const AppContext& context) {
    return sourceOptions(context, SourceGroup::linkTool);
}
