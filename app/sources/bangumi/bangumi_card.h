/*
 * A plain value that the schedule page builds for each title and hands to its row model. The
 * properties have no change signal, so a changed mark or score reaches the view as a new card.
 */
#pragma once

#include <QQmlEngine>

/// What the schedule shows of one title.
class BangumiCard {
    Q_GADGET
    QML_ANONYMOUS
    Q_PROPERTY(QString title MEMBER title CONSTANT)
    Q_PROPERTY(QString cover MEMBER cover CONSTANT)
    /// "8.7"; empty when nobody has voted.
    Q_PROPERTY(QString score MEMBER score CONSTANT)
    Q_PROPERTY(bool isUpcoming MEMBER isUpcoming CONSTANT)
    Q_PROPERTY(bool isTonight MEMBER isTonight CONSTANT)
    Q_PROPERTY(bool isWatching MEMBER isWatching CONSTANT)
    Q_PROPERTY(QString statusLine MEMBER statusLine CONSTANT)

public:
    // Compares field by field; a field added later is included automatically.
    bool operator==(const BangumiCard&) const = default;

    qint64 id = 0;
    QString title;
    QString cover;
    QString score;
    bool isUpcoming = false;
    bool isTonight = false;
    bool isWatching = false;
    QString statusLine;
};
