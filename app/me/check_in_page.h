#pragma once

#include "app/core/screen.h"

/// Checks in, once a day. What there is to show is in CheckIn. Owned by its view.
class CheckInPage : public Screen {
    Q_OBJECT
    QML_ELEMENT

public:
    Q_INVOKABLE void checkIn() { sendDailyCheckIn(); }
    Q_INVOKABLE void refresh();

signals:
    void checkedIn();

private:
    void opened() override { refresh(); }
    Task<> sendDailyCheckIn();
};
