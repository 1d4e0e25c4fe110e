#pragma once

#include "app/core/auth_session.h"
#include "app/core/screen.h"

/// What the screens of the couple's space share: how they ask the service, one change at a time.
class CoupleScreen : public Screen {
    Q_OBJECT
    QML_ANONYMOUS
    Q_PROPERTY(bool isBusy READ isBusy NOTIFY isBusyChanged)

public:
    bool isBusy() const { return isBusy_; }

signals:
    void isBusyChanged();

protected:
    struct Change {
        QString method;
        QString path;
        Json body;
        /// Said when it is done, and when the service refuses without a reason.
        QString done;
        QString problem;
    };

    /// The service's answer; fails with a text for the person.
    Task<Json> read(QString path);
    Task<Json> send(Change change);
    /// Says in a snack bar how it went. No answer when it failed, or while another change is on its way.
    Task<std::optional<Json>> tell(Change change);

private:
    void setBusy(bool isBusy);

    bool isBusy_ = false;
};
