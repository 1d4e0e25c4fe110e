#pragma once

#include <QDBusConnection>
#include <gtest/gtest.h>

#include <csignal>

/// A message bus that only this test knows, in place of the desktop's. Needed before the session's is first
/// used.
class PrivateBus {
public:
    PrivateBus() {
        FILE* bus = popen("dbus-daemon --session --fork --print-address=1 --print-pid=1", "r");
        char address[256] = {};
        if (fscanf(bus, "%255s %d", address, &process_) != 2)
            ADD_FAILURE() << "no message bus";
        pclose(bus);
        setenv("DBUS_SESSION_BUS_ADDRESS", address, 1);
        desktop_ = QDBusConnection::connectToBus(address, "desktop");
    }
    ~PrivateBus() { kill(process_, SIGTERM); }
    Q_DISABLE_COPY_MOVE(PrivateBus)

    /// The desktop's own connection.
    QDBusConnection& desktop() { return desktop_; }

private:
    int process_ = 0;
    QDBusConnection desktop_{QString()};
};
