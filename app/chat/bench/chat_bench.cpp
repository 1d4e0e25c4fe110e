// A busy room: 5,000 messages in the list and 20 new ones a second. Tells how long frames take while they
// come, beside a list at rest, and what a message costs in memory.

#include "app/chat/chat.h"
#include "app/chat/room_chat.h"
#include "app/chat/stickers/stickers.h"
#include "tests/support/measuring.h"
#include "tests/support/test_client.h"
#include "tests/support/wait_for.h"

#include <QGuiApplication>
#include <QQuickItem>
#include <QQuickWindow>

#include <cstdio>

namespace {

constexpr int messageCount = 5000;
// Sets the timer interval in reportFrames: 1000 / 20 gives a tick every 50 ms.
constexpr int messagesPerSecond = 20;
constexpr int seconds = 10;

// Stands in for the connection of a room: it reports itself open and takes whatever is sent
// without passing it on, so no network work enters the measurement.
class Silence : public RoomChannel {
public:
    bool isOpen() const override { return true; }
    bool send(const Json&) override { return true; }
};

// Three messages in a row share a sender, and twelve senders take turns: numbers 33 to 35 come
// from member 11, 36 to 38 from member 0 again. Texts rotate by number, times are two seconds
// apart, and every 25th message, beginning with 0, is a system line.
Json message(int number) {
    static const QStringList texts{
        QStringLiteral("这一段的配乐真好听"), QStringLiteral("等等我，我去倒杯水"), QStringLiteral("😂😂😂"),
        QStringLiteral("Did you see the boat in the background? It was there from the very first scene on.")};
    return {
        {"id", number},
        {"user_id", number / 3 % 12},
        {"username", QStringLiteral("member %1").arg(number / 3 % 12)},
        {"content", texts[number % texts.size()]},
        {"timestamp", QDateTime(QDate(2026, 3, 6), QTime(20, 0)).addSecs(number * 2).toString(Qt::ISODate)},
        {"is_system", number % 25 == 0}};
}

/// Median, 95th percentile and longest time between two frames, while something moves all the time.
void reportFrames(const char* name, QQuickWindow& window, const std::function<void()>& everyTick) {
    std::vector<double> frames;
    QElapsedTimer sinceLast;
    sinceLast.start();
    // Ties the connection to this call. It is declared after the values the lambda captures, so it
    // goes first, and a later frame of the same window cannot write into a vector that is gone.
    const QObject listener;
    QObject::connect(&window, &QQuickWindow::frameSwapped, &listener, [&] {
        frames.push_back(double(sinceLast.nsecsElapsed()) / 1e6);
        sinceLast.restart();
        // Asks for the next frame at once; a window at rest would otherwise stop drawing and leave
        // nothing to time.
        window.update();
    });
    window.update();
    QTimer ticks;
    QObject::connect(&ticks, &QTimer::timeout, everyTick);
    ticks.start(1000 / messagesPerSecond);
    runFor(seconds * 1000);
    std::printf("%s: %zu frames in %d s, median %.1f ms, 95th percentile %.1f ms, longest %.1f ms\n", name,
                frames.size(), seconds, median(frames), percentile(frames, 0.95), percentile(frames, 1));
}

} // namespace

int main(int argc, char** argv) {
    // Must come before the first window is made, as the graphics API cannot be changed afterwards.
    QQuickWindow::setGraphicsApi(QSGRendererInterface::OpenGL);
    QGuiApplication application(argc, argv);
    TestClient client{addStickers, addChat};
    Silence channel;
    RoomChat chat(client.context, channel);

    const std::unique_ptr<QObject> holder =
        client.create("import Kivora.Chat\n"
                      "Window { id: window; width: 420; height: 820; visible: true\n"
                      "    property RoomChat chat\n"
                      "    Loader { anchors.fill: parent; active: window.chat\n"
                      "        sourceComponent: RoomChatArea { chat: window.chat } } }");
    auto& window = *qobject_cast<QQuickWindow*>(holder.get());
    // The Loader is active only once chat is set, so the chat area is built here and not with the
    // window.
    window.setProperty("chat", QVariant::fromValue(&chat));
    waitUntil([&] { return window.isExposed(); });
    // Lets the empty chat settle, so that its own memory is already part of the figure taken next.
    runFor(1000);

    const double before = memoryOf(getpid());
    Json history = Json::array();
    int next = 0;
    while (next < messageCount)
        history.push_back(message(next++));
    QElapsedTimer timer;
    timer.start();
    // Hands the array over and leaves history null, so that this variable holds no messages when
    // memory is read again. The time printed below covers this call, not the frames that follow
    // it.
    chat.onChatHistory({{"messages", std::exchange(history, nullptr)}});
    std::printf("%d messages in the list after %lld ms\n", messageCount, timer.elapsed());
    runFor(1000);
    // Growth spread over the messages: a difference of 50 gives 50 * 1024 / 5000 = 10.24.
    std::printf("memory of a message: %.2f KB\n", (memoryOf(getpid()) - before) * 1024 / messageCount);

    reportFrames("at rest", window, [] {});
    // next goes on from 5000, so the new messages continue the ids and times of the history.
    reportFrames("20 new a second", window, [&] { chat.onChatMessage({{"message", message(next++)}}); });
}
