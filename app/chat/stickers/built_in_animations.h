#pragma once

#include <QString>
#include <QStringList>

/// The interactive emojis that every client has. On the wire they go by their asset path.
struct BuiltInAnimation {
    QString name;
    QString asset;
};
const QList<BuiltInAnimation>& builtInAnimations();

/// Where this client keeps the animation of that path; empty when it is none of them.
QString builtInAnimationUrl(const QString& asset);
