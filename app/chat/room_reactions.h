#pragma once

#include "app/chat/reaction_settings.h"
#include "app/room/channel/room_channel.h"
#include "app/ui/room/floating_reactions.h"

#include <QSizeF>

/// The emojis that the people in a room send each other: they rise over the picture. Owned by the room's
/// chat.
class RoomReactions : public QObject {
    Q_OBJECT
    QML_ELEMENT
    QML_UNCREATABLE("Owned by a chat")
    Q_PROPERTY(FloatingReactions* floating READ floating CONSTANT)
    /// Of the picture they rise over, in pixels.
    Q_PROPERTY(QSizeF area MEMBER area_ NOTIFY areaChanged)

public:
    RoomReactions(ReactionSettings& settings, RoomChannel& channel);

    Q_INVOKABLE void sendReaction(const QString& emoji);
    /// A "reaction" message of the room.
    void spawnFloatingReaction(const Json& message);

    FloatingReactions* floating() { return &floating_; }

signals:
    void areaChanged();
    /// There is no connection to the room.
    void notSent();

private:
    RoomChannel& channel_;
    FloatingReactions floating_;
    QSizeF area_;
};
