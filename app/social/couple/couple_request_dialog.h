#pragma once

#include "app/social/couple/couple_screen.h"

/// Asks somebody to become a couple, or a former partner to be one again. Stays open until the service has
/// taken it. Owned by its view.
class CoupleRequestDialog : public CoupleScreen {
    Q_OBJECT
    QML_ELEMENT
    Q_PROPERTY(bool isRestoring MEMBER isRestoring_)

public:
    Q_INVOKABLE void submit(const QString& email, const QString& message) { sendRequest(email, message); }
    Task<> sendRequest(QString email, QString message);

signals:
    void sent();

private:
    bool isRestoring_ = false;
};
