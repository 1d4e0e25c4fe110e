#include "tests/shots/shots.h"

#include "app/core/app_config_provider.h"
#include "app/core/navigator.h"
#include "app/sources/quark/quark_drive_client.h"

#include <QElapsedTimer>

namespace {

/// Waits a little while for something of the drive.
template <class T> T settled(Task<T> task) {
    QElapsedTimer waiting;
    waiting.start();
    while (!task.isDone() && waiting.elapsed() < 5000)
        QCoreApplication::processEvents(QEventLoop::AllEvents, 50);
    return task.takeResult();
}

void signedIn(AppContext& context) {
    settled(context.get<AppConfigProvider>().ensureInitialized());
    auto& drive = context.get<QuarkDriveClient>();
    if (!drive.isSignedIn())
        settled(drive.signInWithCookie(QStringLiteral("__pus=demo-1; __puus=first")));
}

/// Opened by id, which the demo's drive tells.
std::function<void(AppContext&)> openFilm(const char* name) {
    return [name](AppContext& context) {
        signedIn(context);
        const auto found = settled(context.get<QuarkDriveClient>().search(QString::fromUtf8(name), 1));
        const Json& film = found.items.front();
        context.get<Navigator>().show("QuarkVideoPage",
                                      {{"fid", quarkFileId(film)}, {"folderId", textAt(film, "pdir_fid")}});
    };
}

/// Without a sign-in it would ask for one.
void openPicker(AppContext& context) {
    signedIn(context);
    context.get<Navigator>().show("QuarkSubtitlePicker");
}

const ScreensOfFeature screens([]() -> std::vector<Shot> {
    return {
        {.name = "quark-login", .page = "QuarkLoginPage"},
        {.name = "quark-film", .prepare = openFilm("听见森林.2018.1080p")},
        {.name = "quark-subtitles", .prepare = openPicker},
    };
});

} // namespace
