/*
 * Lists the WebDAV pictures, taken against a real file server that server() starts on first use
 * and keeps until the program ends. webDavServer connects the client to it, and twoAccounts builds
 * on that with a second account. The player picture needs no account, as film() describes its file
 * completely.
 */
#include "tests/shots/shots.h"

#include "app/sources/webdav/tests/file_servers.h"
#include "app/sources/webdav/webdav_service.h"

#include <QElapsedTimer>

namespace {

const RealFileServer& server() {
    static const RealFileServer nas("demo", "kivora");
    // A static of its own, so the files are added once, however often server() is called. Folders
    // come from the paths, among them the one the second account opens.
    static const bool isFilled = [] {
        for (const char* file :
             {"电影/湖上的夜晚.mkv", "剧集/雪国特快/第01集.mkv", "湖上的夜晚 导演剪辑版 2160p.mkv",
              "片头曲.flac", "海报.jpg", "观影清单.txt", "备份.zip"})
            nas.add(file, QByteArray(734'003, 'x'));
        return true;
    }();
    Q_UNUSED(isFilled)
    return nas;
}

void webDavServer(AppContext& context) {
    auto& webdav = context.get<WebDavService>();
    // An account that is already there is left alone, so a second call adds no duplicate.
    if (webdav.accounts().empty())
        webdav.connect(
            {.name = "nas.local", .server = server().address, .username = "demo", .password = "kivora"});
    QElapsedTimer waiting;
    waiting.start();
    // Events must be processed for the connection to advance. After five seconds the picture is
    // taken as things stand.
    while (!webdav.isConnected() && waiting.elapsed() < 5000)
        QCoreApplication::processEvents(QEventLoop::AllEvents, 50);
}

QVariantMap film() {
    // The size is exactly 2 GiB, one more than a 32-bit int holds, hence the LL.
    const QVariantMap info{{"format", "mkv"}, {"size", 2'147'483'648LL}, {"width", 3840}, {"height", 2160}};
    return {{"url", demoMedia("lake.mp4").replace("://", "://demo:kivora@")},
            {"title", "湖上的夜晚 导演剪辑版 2160p.mkv"},
            {"info", info}};
}

/// The server of somebody's work, beside the one at home.
void twoAccounts(AppContext& context) {
    webDavServer(context);
    auto& webdav = context.get<WebDavService>();
    // Held until it is done, unlike the connection above, and without a time limit.
    const Task<bool> adding = webdav.addAccount(
        {.name = "office", .server = server().address + "/电影", .username = "demo", .password = "kivora"});
    while (!adding.isDone())
        QCoreApplication::processEvents(QEventLoop::AllEvents, 50);
}

const ScreensOfFeature screens([]() -> std::vector<Shot> {
    return {
        {.name = "webdav-welcome", .page = "WebDavBrowserPage"},
        {.name = "webdav-editor", .page = "WebDavAccountEditorPage"},
        {.name = "webdav-accounts-none", .page = "WebDavAccountsPage"},
        {.name = "webdav-files", .page = "WebDavBrowserPage", .prepare = webDavServer},
        {.name = "webdav-accounts", .page = "WebDavAccountsPage", .prepare = twoAccounts},
        {.name = "webdav-film", .page = "WebDavPlayerPage", .arguments = film()},
    };
});

} // namespace
