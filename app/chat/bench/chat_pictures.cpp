// temporary: pictures of the chat without a room page
#include "app/chat/chat.h"
#include "app/chat/room_chat.h"
#include "app/chat/stickers/stickers.h"
#include "service/test_service.h"
#include "app/core/auth_session.h"
#include "app/core/app_config_provider.h"
#include "tests/support/test_client.h"
#include "tests/support/wait_for.h"
#include <QGuiApplication>
#include <QQuickWindow>
#include <QDir>
#include <QQuickItem>

// Accepts whatever is sent and drops it; the messages in the pictures are handed straight to the
// RoomChat below.
class Silence : public RoomChannel {
public:
    bool isOpen() const override { return true; }
    bool send(const Json&) override { return true; }
};

int main(int argc, char** argv) {
    QQuickWindow::setGraphicsApi(QSGRendererInterface::OpenGL);
    QGuiApplication application(argc, argv);
    // Comes before the client, which needs its origin, and also gives the addresses of the
    // pictures in the messages.
    TestService service({"--demo"});
    TestClient client{service.origin(), {addStickers, addChat}};
    auto& session = client.session;
    // The login has to be done before the history is finished, since session.username() marks the
    // user's own messages there.
    waitFor(session.login("demo", "kivora-demo"));
    Silence channel;
    RoomChat chat(client.context, channel);
    chat.setOwnerName("lin");
    chat.setMembers({{{"username", "demo"}}, {{"username", "小雨"}}, {{"username", "alice"}}, {{"username", "bob"}}});
    Json history = Json::array();
    int id = 0;
    // Starts twenty minutes back. The messages add 470 seconds in all, so the last one is still
    // 730 seconds in the past.
    QDateTime time = client.clock.now().addSecs(-1200);
    // Moves the time on first and then appends, so after is the pause before this message. Ids
    // count from 1, one more than the index in history. The user_id is the same for all, so only
    // the name tells senders apart.
    const auto add = [&](const char* name, Json content, bool system = false, int after = 5) {
        time = time.addSecs(after);
        history.push_back({{"id", ++id}, {"user_id", 3}, {"username", name}, {"content", content}, {"timestamp", time.toString(Qt::ISODate)}, {"is_system", system}});
    };
    add("alice", "很久以前的一句");
    // A pause of 400 seconds, where the others are 5, sets the first message apart in time from
    // the rest.
    add("小雨", "加入了房间", true, 400);
    add("lin", "加入了房间", true);
    add("lin", "我将进度调整到了 12:30", true);
    add("小雨", "这一段的配乐真好听");
    add("小雨", "等等我，我去倒杯水 😂");
    // The empty name is a gap for the logged-in user, filled in after the last message.
    add("", "好的，等你 👍🏽 👨‍👩‍👧‍👦 🇨🇳");
    add("alice", "The boat in the background was there from the very first scene on, did nobody see it?");
    add("alice", "مرحبا، هذا فيلم جميل جدا");
    // One word of 300 letters has no space to break at, which tests how a bubble wraps.
    add("", QString(300, 'w'));
    add("bob", Json{{"type", "gif"}, {"url", service.origin() + "/storage/picture/cat-happy.gif"}});
    add("bob", Json{{"type", "lottie"}, {"url", "assets/emoji/love.json"}, {"content", "爱心"}});
    add("", Json{{"type", "gif"}, {"url", service.origin() + "/storage/picture/none.gif"}});
    add("lin", "我切换到第 2 集", true);
    add("bob", "开始啦");
    // These are the places of the three messages added without a name, counted from 0. A message
    // inserted before them shifts the numbers, and then the wrong senders are overwritten.
    history[6]["username"] = session.username(); history[9]["username"] = session.username(); history[12]["username"] = session.username();
    // One window for all pictures: part chooses which component the Loader shows, and nothing is
    // loaded until chat is set.
    const std::unique_ptr<QObject> holder = client.create(R"(import Kivora.Chat
        Window { id: window; width: 420; height: 820; visible: true; color: Theme.surface
            property RoomChat chat
            property string part: "area"
            Loader { anchors.fill: parent; active: window.chat; sourceComponent: window.part === "area" ? area : window.part === "panel" ? panel : info }
            Component { id: area; Item { ChatHeaderBar { id: bar; width: parent.width; chat: window.chat; episodeCount: 12; currentEpisode: 2; hasVoice: true }
                RoomChatArea { anchors { top: bar.bottom; bottom: parent.bottom } width: parent.width; chat: window.chat } } }
            Component { id: panel; Row { Rectangle { width: 640; height: parent.height; color: "#335577"
                    ReactionLayer { anchors.fill: parent; reactions: window.chat.reactions }
                    MemberJoinToast { anchors.fill: parent; chat: window.chat } ChatReconnectBanner { anchors.fill: parent; attempt: 10; visible: false } }
                FullscreenChatPanel { width: 340; height: parent.height; chat: window.chat; isOpen: true } } }
            Component { id: info; Item { RoomInfoCard { height: parent.height; room: ({name: "周末放映室", owner_username: "lin"}); episodes: [{name: "湖上的夜晚"}, {}]; currentEpisode: 1; memberCount: 4; isOwner: true } } }
        })");
    auto& window = *qobject_cast<QQuickWindow*>(holder.get());
    // The history is there before the window gets the chat, so the area opens with a full list.
    chat.onChatHistory({{"messages", history}});
    window.setProperty("chat", QVariant::fromValue(&chat));
    QDir().mkpath("/tmp/chatshots");
    const auto shot = [&](const QString& name) {
        // The condition never holds, so the full 1500 ms pass for loading and animations before
        // the window is grabbed.
        waitUntil([] { return false; }, 1500);
        window.grabWindow().save("/tmp/chatshots/" + name + ".png");
    };
    // Three pictures for each theme, six in all; the panel follows once after the loop.
    for (auto mode : {AppThemeMode::Light, AppThemeMode::Dark}) {
        client.appearance.setThemeMode(mode);
        const QString suffix = mode == AppThemeMode::Light ? "-light" : "-dark";
        // Needed in the second round, because the first one ends on the info card.
        window.setProperty("part", "area");
        window.resize(420, 820);
        shot("area" + suffix);
        // Looked up in each round, since the Loader destroys the old list when part changes and a
        // kept pointer would dangle.
        auto* list = window.findChild<QQuickItem*>("chat-list");
        if (!list) qFatal("no list");
        // Scrolls up by 560 before a message arrives, to show the list while its reader is away
        // from the newest one.
        list->setProperty("contentY", list->property("contentY").toDouble() - 560);
        chat.onChatMessage({{"message", {{"username", "x"}, {"content", "new"}}}});
        shot("upper" + suffix);
        QMetaObject::invokeMethod(list, "toNewest");
        window.setProperty("part", "info");
        shot("info" + suffix);
    }
    // The loop ended with the dark theme, so the panel is pictured in dark colours.
    window.resize(980, 640);
    window.setProperty("part", "panel");
    // Gives the panel time to load, so that its layers exist when the reactions and the joining
    // member arrive.
    waitUntil([] { return false; }, 600);
    chat.onReaction({{"emoji", "🎉"}}); chat.onReaction({{"emoji", "❤️"}});
    // The cursor stands at 4, right behind the @, which makes the draft look for members to
    // suggest.
    chat.onChatMessage({{"message", {{"username", "lin"}, {"content", "加入了房间"}, {"is_system", true}}}}); chat.draft()->edit("hi @", 4, 4);
    shot("panel");
}
