#pragma once

#include "app/social/couple/couple_screen.h"

/// What the person calls the partner. Stays open until the service has taken it. Owned by its view.
class EditNicknameDialog : public CoupleScreen {
    Q_OBJECT
    QML_ELEMENT

public:
    Q_INVOKABLE void submit(const QString& nickname) { save(nickname); }
    Task<> save(QString nickname);

signals:
    void saved();
};
