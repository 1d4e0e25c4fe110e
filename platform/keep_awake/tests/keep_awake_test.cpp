#include "platform/keep_awake/keep_awake.h"
#include "tests/support/private_bus.h"
#include "tests/support/wait_for.h"

/// The desktop's side.
class ScreenSaver : public QObject {
    Q_OBJECT
    Q_CLASSINFO("D-Bus Interface", "org.freedesktop.ScreenSaver")

public:
    QSet<uint> requests;
    uint asked = 0;

public slots:
    uint Inhibit(const QString&, const QString&) {
        requests.insert(++asked);
        return asked;
    }
    void UnInhibit(uint request) { requests.remove(request); }
};

TEST(KeepAwake, GivesTheScreenBackAtTheEnd) {
    PrivateBus bus;
    ScreenSaver saver;
    bus.desktop().registerObject("/org/freedesktop/ScreenSaver", &saver, QDBusConnection::ExportAllSlots);
    bus.desktop().registerService("org.freedesktop.ScreenSaver");
    {
        const KeepAwake film;
        EXPECT_TRUE(waitUntil([&] { return saver.requests.size() == 1; }));
        waitUntil([] { return false; }, 100); // the answer is on its way
    }
    EXPECT_TRUE(waitUntil([&] { return saver.requests.isEmpty(); }, 3000));
    // Gone before it was answered.
    { const KeepAwake glance; }
    EXPECT_TRUE(waitUntil([&] { return saver.asked == 2 && saver.requests.isEmpty(); }, 3000));
}

#include "keep_awake_test.moc"
