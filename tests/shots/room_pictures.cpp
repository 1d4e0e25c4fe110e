/*
 * Brings two viewers into the demo's room, draws the member's window in both themes, in wide and
 * narrow sizes, and then with the film large, without and with chat. After that the owner moves to
 * a room made by makeRoomWithScenes(), where comments are sent over each scene and drawn. That
 * part follows the film's clock: the position of the player decides when a picture is taken.
 */
#include "app/danmaku/room_bullet_layer.h"
#include "app/room/session/room_state.h"
#include "app/settings/theme_provider.h"
#include "tests/support/client_application.h"
#include "tests/support/room_viewer.h"

#include <QDir>

/// Draws the demo's room with two people in it, in each of its arrangements, into PNG files:
/// kivora-room-pictures FOLDER.

namespace {

// Three scenes of this length make a film of 24 seconds. The waits in main() count on it: four
// seconds of a scene have to be enough for the comments and the picture.
constexpr int sceneSeconds = 8;

/// A room with a film of three scenes, each a trial for what is written over it: bright, dark, busy. It has
/// sub-titles, and comments under its name.
QString makeRoomWithScenes(TestService& service, const Viewer& owner) {
    QFile subtitles(service.mediaFolder() + "/scenes.srt");
    subtitles.open(QIODevice::WriteOnly);
    subtitles.write("1\n00:00:00,000 --> 00:01:00,000\n灯一盏一盏亮起来\nOne by one the lights come on\n");
    // Closed before ffmpeg starts, so that it reads the whole text from the disk. The one line
    // lasts a minute and so covers all the scenes.
    subtitles.close();
    // %1 stands in three places and one arg() fills them all. The sub-titles are the fourth input,
    // hence "-map 3", and are marked as default. The text is split at blanks without a shell, so
    // no argument may hold one.
    const QString command =
        QStringLiteral(
            "-v error -f lavfi -i gradients=c0=white:c1=0xffe9c4:s=1280x720:d=%1 "
            "-f lavfi -i color=0x0b0b10:s=1280x720:d=%1 -f lavfi -i testsrc2=s=1280x720:d=%1 -i %2 "
            "-filter_complex [0][1][2]concat=n=3[v] -map [v] -map 3 -disposition:s:0 default "
            "-c:v libx264 -preset ultrafast -pix_fmt yuv420p %3/scenes.mkv")
            .arg(sceneSeconds)
            .arg(subtitles.fileName(), service.mediaFolder());
    // Waits until ffmpeg has ended, so the room is made when the film is already there.
    QProcess::execute("ffmpeg", command.split(' '));
    const QJsonObject room{{"name", "三种光线"},
                           {"video_name", "湖上的夜晚"},
                           {"video_url", service.origin() + "/media/scenes.mkv"}};
    return service.send("POST", "/rooms/", room, owner.context().get<ApiClient>().accessToken())
        .json()["room_code"]
        .toString();
}

} // namespace

int main(int argc, char** argv) {
    ClientApplication application(argc, argv);
    const QDir folder(application.arguments().value(1, "."));
    folder.mkpath(".");

    TestService service({"--demo"});
    Viewer owner(service, "demo");
    Viewer member(service, "xiaoyu");
    owner.enter("520520");
    member.enter("520520");
    waitUntil([&] { return owner.isReady() && member.isReady(); });

    const auto draw = [&](const Viewer& viewer, const char* name, QSize size) {
        viewer.window()->resize(size);
        // A fixed time, since a running film keeps changing the window and two equal pictures
        // might never come.
        runFor(2500);
        viewer.window()->grabWindow().save(folder.filePath(QString("room-%1.png").arg(name)));
    };
    for (const auto mode : {AppThemeMode::Light, AppThemeMode::Dark}) {
        const bool isDark = mode == AppThemeMode::Dark;
        member.context().get<ThemeProvider>().setThemeMode(mode);
        draw(member, isDark ? "beside-dark" : "beside-light", {1280, 820});
        draw(member, isDark ? "above-dark" : "above-light", {420, 820});
    }
    // The loop ended with the dark theme, so the two film pictures are dark as well.
    draw(member, "film", {1100, 560});
    member.picture()->openChatFromBar();
    draw(member, "film-chat", {1100, 560});

    owner.leave();
    // The old page has to be gone first, so that the wait after enter() is about the new room.
    waitUntil([&] { return !owner.page(); });
    owner.enter(makeRoomWithScenes(service, owner));
    waitUntil([&] { return owner.isReady(); });
    int end = 0;
    for (const char* scene : {"bright", "dark", "busy"}) {
        end += sceneSeconds;
        // For the second scene end is 16, so this waits for second 12. The picture follows 2.5
        // seconds later, at about 14.5, well before the scene changes at 16.
        waitUntil([&] { return owner.player()->position() > std::chrono::seconds(end - 4); });
        for (const char* line : {"这里好美", "Look at that light!", "灯亮了 ✨"})
            findIn<RoomBulletLayer>(owner.window()->contentItem())->spawnRoomBullet(line);
        draw(owner, (QByteArray("comments-") + scene).constData(), {1280, 820});
    }
    return 0;
}
