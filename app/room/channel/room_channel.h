#pragma once

#include "platform/clock/clock.h"
#include "platform/text/json.h"

#include <QObject>

/// The way into a room that is shared by everything inside it: chat, voice, panels and the page itself. What
/// one sends, the service hands to the others. Owned by the room page, on the UI thread.
///
/// It reconnects by itself. What a feature has to tell anew after a break it sends when it hears opened().
class RoomChannel : public QObject {
    Q_OBJECT

public:
    using QObject::QObject;

    virtual bool isOpen() const = 0;
    /// False when it could not be sent; nothing is kept for later.
    virtual bool send(const Json& message) = 0;
    /// How long a message is on its way to the service, or from there; 0 while that is unknown.
    virtual milliseconds delay() const { return 0ms; }

signals:
    /// One message of the room, an object with a "type".
    void received(const Json& message);
    /// Connected, for the first time or again.
    void opened();
    /// The connection is gone; a new one is on its way.
    void lost();
};
