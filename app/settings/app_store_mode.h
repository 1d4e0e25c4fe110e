#pragma once

#include "app/core/notices.h"
#include "platform/preferences/preferences.h"

/// The reduced form of the client: media servers only, no rooms. A change takes effect at the next start.
/// App-wide.
class AppStoreMode : public QObject {
    Q_OBJECT

public:
    AppStoreMode(Preferences& preferences, Notices& notices);

    bool isOn() const { return isOn_; }
    /// Flips the mode and says so in a dialog that can restart the client.
    Task<> toggleAppStoreMode();

signals:
    void restartWanted();

private:
    Preferences& preferences_;
    Notices& notices_;
    bool isOn_;
};
