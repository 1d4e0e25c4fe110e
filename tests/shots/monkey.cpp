/*
 * Runs one signed-in client after another against a single local service until the minutes are
 * used up. Each client gets a fresh profile and a Monkey, whose timer calls act() inside the
 * application's event loop; act() draws a random action, does it and sets the timer for the next.
 * Once the session has ended or the client's minute is over, act() quits the loop and the next
 * client starts. All choices come from one random generator, which goes on from client to client.
 */
#include "app/core/auth_session.h"
#include "app/core/navigator.h"
#include "app/startup/startup.h"
#include "service/test_service.h"
#include "tests/shots/shots.h"
#include "tests/support/client_application.h"
#include "tests/support/signed_in_profile.h"
#include "tests/support/wait_for.h"

#include <QDeadlineTimer>
#include <QElapsedTimer>
#include <QQuickItem>
#include <QQuickWindow>
#include <QTemporaryDir>
#include <QTest>

#include <cstdio>
#include <random>

/// Uses the real client without sense: opens screens over each other, clicks, types, scrolls and leaves
/// before the last thing is done, while the service fails now and then. What breaks ends the program or
/// stands in its output; a build with sanitizers finds most: kivora-monkey [SEED] [MINUTES] [expression for
/// the names of screens].

namespace {

// Keeps references to the service, the client and the generator, so these have to outlive it; in
// main() it is declared last in the loop and therefore goes first. The timer is its member, so
// act() cannot be called once it is gone.
class Monkey {
public:
    Monkey(TestService& service, Startup& client, std::mt19937& random, const QRegularExpression& only)
        : service_(service)
        , client_(client)
        , random_(random) {
        // Shots for signed-out people are left out, as act() ends without a session. Only pointers
        // are kept, so the list from shots() has to stay where it is.
        for (const Shot& screen : shots())
            if (screen.isSignedIn && only.match(screen.name).hasMatch())
                screens_.push_back(&screen);
        // Single-shot, and started again only at the end of act(): an action that runs an event
        // loop of its own cannot be interrupted by a second act().
        next_.setSingleShot(true);
        QObject::connect(&next_, &QTimer::timeout, [this] { act(); });
        next_.start();
    }

private:
    void act() {
        // Returns without starting the timer again, so nothing more is done to this client. A
        // click that signs out ends it early in this way.
        if (!client_.context().get<AuthSession>().isSignedIn() || end_.hasExpired())
            return QCoreApplication::quit();
        QQuickWindow& window = *client_.window();
        // Out of 24 draws, three open a screen, and the twelve from 12 to 23 have no case of their
        // own, so half of all actions are clicks.
        switch (upTo(24)) {
        case 0:
        case 1:
        case 2:
            open(*screens_[size_t(upTo(int(screens_.size())))]);
            break;
        case 3:
            navigator().back();
            break;
        case 4:
            upTo(4) ? QTest::keyClick(&window, Qt::Key_Escape) : navigator().closeAll();
            break;
        case 5:
            // Widths from 360 to 1359 and heights from 400 to 899, so both narrow and wide layouts
            // come up, also while a page is opening.
            window.resize(360 + upTo(1000), 400 + upTo(500));
            break;
        case 6:
            breakService();
            break;
        case 7:
        case 8:
            scroll(window);
            break;
        case 9:
        case 10:
            type(window);
            break;
        case 11:
            drag(window);
            break;
        default:
            QTest::mouseClick(&window, upTo(12) ? Qt::LeftButton : Qt::RightButton, {}, somewhere(window));
        }
        // Seven times in eight the pause is under 80 ms, too short for much to finish; otherwise
        // it is up to 1.5 seconds, so that some replies and animations do get their end.
        next_.start(upTo(8) ? upTo(80) : upTo(1500));
    }

    // From 0 to end - 1, so upTo(5) is true four times in five. The end has to be at least 1.
    int upTo(int end) { return std::uniform_int_distribution(0, end - 1)(random_); }
    Navigator& navigator() { return client_.context().get<Navigator>(); }

    void open(const Shot& screen) {
        std::fprintf(stderr, "monkey: %s\n", qPrintable(screen.name));
        // What it needs may be what the service refuses just now.
        if (screen.prepare)
            guardCallback([&] { screen.prepare(client_.context()); });
        if (!screen.page.isEmpty())
            navigator().show(screen.page, screen.arguments);
    }

    void breakService() {
        // One to four times; the switch then sets one kind of fault, so kinds are not mixed within
        // a single call.
        ServiceFault fault{.path = "/", .times = 1 + upTo(4)};
        switch (upTo(5)) {
        case 0:
            fault.drop = true;
            break;
        case 1:
            fault.loseReply = true;
            break;
        case 2:
            fault.status = upTo(2) ? 500 : 404;
            break;
        case 3:
            fault.cutAfter = upTo(200);
            break;
        default:
            fault.delayMs = upTo(3000);
        }
        // A client that closes meanwhile ends the wait for the service.
        guardCallback([&] { service_.breakNext(fault); });
    }

    /// Mostly something that can be pressed.
    QPoint somewhere(QQuickWindow& window) {
        std::vector<QPoint> places;
        collect(window.contentItem(), window, places);
        QPoint place(upTo(window.width()), upTo(window.height()));
        // The test for an empty list comes first, since upTo() needs at least one place to choose
        // from. One time in five the random point stays, so that bare areas are hit as well.
        if (!places.empty() && upTo(5))
            place = places[size_t(upTo(int(places.size())))];
        // Up there it would close the client again and again.
        return place.y() < 40 && upTo(10) ? somewhere(window) : place;
    }

    // Walks the tree of items from the top. A hidden or disabled item ends its branch, so its
    // children are not looked at either.
    void collect(QQuickItem* item, const QQuickWindow& window, std::vector<QPoint>& places) {
        if (!item->isVisible() || !item->isEnabled())
            return;
        if (item->activeFocusOnTab() || item->acceptedMouseButtons() & Qt::LeftButton) {
            const QPoint centre = item->mapToScene(item->boundingRect().center()).toPoint();
            // Items scrolled out of view still count as visible, but their centre lies outside the
            // window, where a click would reach nothing.
            if (QRect({}, window.size()).contains(centre))
                places.push_back(centre);
        }
        for (QQuickItem* child : item->childItems())
            collect(child, window, places);
    }

    void scroll(QQuickWindow& window) {
        const QPoint place(upTo(window.width()), upTo(window.height()));
        // A wheel notch is 120, so this is two notches up or four down. Down is the longer way, so
        // that long lists move on over time instead of staying near their top.
        QWheelEvent event(place, window.mapToGlobal(place), {}, {0, upTo(2) ? 240 : -480}, {}, {}, {}, false);
        QCoreApplication::sendEvent(&window, &event);
    }

    void type(QQuickWindow& window) {
        static constexpr Qt::Key keys[] = {Qt::Key_Tab,   Qt::Key_Return, Qt::Key_Space, Qt::Key_Left,
                                           Qt::Key_Right, Qt::Key_Up,     Qt::Key_Down,  Qt::Key_Backspace,
                                           Qt::Key_A,     Qt::Key_F,      Qt::Key_1,     Qt::Key_F5,
                                           Qt::Key_End,   Qt::Key_M,      Qt::Key_N,     Qt::Key_Home};
        for (int count = 1 + upTo(5); count > 0; --count)
            QTest::keyClick(&window, keys[upTo(int(std::size(keys)))]);
    }

    // The press starts mostly on something that can be pressed, the release may be anywhere. From
    // (100, 200) to (500, 400) the pointer passes (300, 300), so the item sees movement while the
    // button is down.
    void drag(QQuickWindow& window) {
        const QPoint from = somewhere(window);
        const QPoint to(upTo(window.width()), upTo(window.height()));
        QTest::mousePress(&window, Qt::LeftButton, {}, from);
        QTest::mouseMove(&window, (from + to) / 2);
        QTest::mouseMove(&window, to);
        QTest::mouseRelease(&window, Qt::LeftButton, {}, to);
    }

    TestService& service_;
    Startup& client_;
    std::mt19937& random_;
    std::vector<const Shot*> screens_;
    QTimer next_;
    /// Each client ends in the midst of what it does.
    QDeadlineTimer end_{60000};
};

} // namespace

int main(int argc, char** argv) {
    ClientApplication application(argc, argv);
    const QStringList arguments = application.arguments();
    // The seed fixes the row of random numbers, but what a click hits also depends on what the
    // window shows at that moment.
    std::mt19937 random(arguments.value(1, "1").toUInt());
    const int minutes = arguments.value(2, "5").toInt();

    TestService service({"--demo"});
    qputenv("KIVORA_API_ORIGIN", service.origin().toUtf8());
    QElapsedTimer running;
    running.start();
    // Looked at between clients only, so the last one may run beyond the given minutes.
    while (running.elapsed() < minutes * 60000) {
        const QTemporaryDir profile;
        qputenv("KIVORA_DATA_DIR", profile.path().toUtf8());
        // Faults left by the client before would otherwise hit the preparation and start of this
        // one.
        service.forgetFaults();
        writeSignedInProfile(service.origin(), profile.path());
        Startup client({});
        // The first act() quits if it finds nobody signed in, so the session has to be read from
        // the profile before the monkey begins.
        waitUntil([&] { return client.context().get<AuthSession>().isInitialised(); });
        const Monkey monkey(service, client, random, QRegularExpression(arguments.value(3)));
        application.exec();
    }
    return 0;
}
