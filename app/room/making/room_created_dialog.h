#pragma once

#include "app/core/screen.h"

/// Shows the code of a new room and copies what is to be sent to friends. Owned by its view.
class RoomCreatedDialog : public Screen {
    Q_OBJECT
    QML_ELEMENT
    Q_PROPERTY(QString roomCode MEMBER roomCode_)
    Q_PROPERTY(bool isClassic MEMBER isClassic_)

public:
    Q_INVOKABLE void copyInvite() { copyInvitation(); }
    Q_INVOKABLE void copyCode();

private:
    Task<> copyInvitation();

    QString roomCode_;
    bool isClassic_ = false;
};
