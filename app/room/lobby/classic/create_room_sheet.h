#pragma once

#include "app/core/screen.h"
#include "app/room/making/room_form.h"

/// The form of the classic home that makes a room of a name and a link. Owned by its view.
class CreateRoomSheet : public Screen {
    Q_OBJECT
    QML_ELEMENT
    /// Its name, size and privacy.
    Q_PROPERTY(RoomForm* form READ form CONSTANT)
    Q_PROPERTY(QString link READ link WRITE setLink NOTIFY changed)
    /// What is wrong with the link, and what helps; empty for one that can be played as it is.
    Q_PROPERTY(QString linkWarning READ linkWarning NOTIFY changed)
    Q_PROPERTY(QString linkTip READ linkTip NOTIFY changed)

public:
    const QString& link() const { return link_; }
    void setLink(const QString& link);
    RoomForm* form();
    QString linkWarning() const;
    QString linkTip() const;

    Q_INVOKABLE void submit() { create(); }
    /// The form stays as it is when the room could not be made.
    Task<> create();

signals:
    void changed();
    void closeRequested();

private:
    Task<bool> confirmLink();

    std::unique_ptr<RoomForm> form_;
    QString link_;
};
