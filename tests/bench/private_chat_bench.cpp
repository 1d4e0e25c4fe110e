/*
 * Two signed-in clients open the private chat with each other, then one types a letter and presses
 * Enter, sixty times over, while the other's window is watched. A sample ends with the first frame
 * reported there after the reader's timeline has grown. A line not seen within two seconds adds no
 * sample, so the printed count can be below sixty.
 */
#include "app/social/messaging/private_chat_page.h"
#include "tests/support/client_application.h"
#include "tests/support/measuring.h"
#include "tests/support/room_viewer.h"

#include <QElapsedTimer>
#include <QTest>

#include <cstdio>

/// How long a line of a private chat takes from Enter in one whole client to the first picture with it in the
/// window of another.

namespace {

constexpr int lines = 60;

// Looks the page up anew at each check, as it may not exist yet right after show(). Gives null if
// the history has not loaded by the time waitUntil gives up.
ChatTimelineModel* openChat(Viewer& viewer, int partner, const char* name) {
    viewer.context().get<Preferences>().set("community_rules_shown", true);
    const QVariantMap arguments{{"chatId", 1}, {"otherUserId", partner}, {"otherUsername", name}};
    viewer.context().get<Navigator>().show(QStringLiteral("PrivateChatPage"), arguments);
    const auto chat = [&] {
        const auto* page = findIn<PrivateChatPage>(viewer.window()->contentItem());
        return page ? page->chat() : nullptr;
    };
    return waitUntil([&] { return chat() && chat()->historyLoaded(); }) ? chat()->timeline() : nullptr;
}

} // namespace

int main(int argc, char** argv) {
    ClientApplication application(argc, argv);
    TestService service({"--demo"});
    Viewer writer(service, "demo");
    Viewer reader(service, "xiaoyu");
    ChatTimelineModel* heard = openChat(reader, 1, "demo");
    if (!heard || !openChat(writer, 2, "xiaoyu"))
        return 1;
    writer.window()->requestActivate();
    runFor(2000);

    std::vector<double> times;
    for (int line = 0; line < lines; ++line) {
        const size_t before = heard->messages().size();
        QTest::keyClick(writer.window(), char('a' + line % 26));
        runFor(100);
        bool isSeen = false;
        QObject listener;
        // With the listener as context the lambda runs in the main thread, even when a render
        // thread swaps the frames.
        QObject::connect(reader.window(), &QQuickWindow::frameSwapped, &listener,
                         [&] { isSeen = heard->messages().size() > before; });
        QElapsedTimer time;
        time.start();
        QTest::keyClick(writer.window(), Qt::Key_Return);
        if (waitUntil([&] { return isSeen; }, 2000))
            times.push_back(double(time.nsecsElapsed()) / 1e6);
    }
    std::printf("private chat, Enter to the friend's window: median %.0f ms, 95%% %.0f ms of %zu lines\n",
                median(times), percentile(times, 0.95), times.size());
    return 0;
}
