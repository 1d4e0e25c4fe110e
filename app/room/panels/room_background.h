#pragma once

#include "app/core/app_context.h"
#include "platform/async/task.h"
#include "platform/preferences/preferences.h"

#include <QUrl>

/// The picture behind one room, and how dark it lies there. Both are kept for the room; the picture is a copy
/// of the person's own. Owned by the room page.
class RoomBackground : public QObject {
    Q_OBJECT
    QML_ELEMENT
    QML_UNCREATABLE("Owned by a room page")
    /// Empty when there is none.
    Q_PROPERTY(QUrl picture READ picture NOTIFY changed)
    Q_PROPERTY(bool isSet READ isSet NOTIFY changed)
    /// From 0 to 1.
    Q_PROPERTY(double level READ level WRITE setRoomBackgroundLevel NOTIFY changed)

public:
    RoomBackground(AppContext& context, const QString& roomCode);

    QUrl picture() const { return isSet() ? QUrl::fromLocalFile(path_) : QUrl(); }
    bool isSet() const { return !path_.isEmpty(); }
    double level() const { return level_; }

    Q_INVOKABLE void pick() { pickRoomBackground(); }
    Q_INVOKABLE void clear() { removeRoomBackground(); }
    Task<> pickRoomBackground();
    Task<> removeRoomBackground();
    void setRoomBackgroundLevel(double level);

    /// The picture of that file takes the place of the present one. Fails with a text for the person.
    Task<> use(QString file);

signals:
    void changed();

private:
    AppContext& context_;
    Preferences& preferences_;
    QString code_;
    QString key_;
    QString path_;
    double level_ = 0;
};
