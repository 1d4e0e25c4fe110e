/*
 * Registers shots of the Quark drive pages. Most name no page: their preparation signs in, looks
 * up files by name and opens the page itself through the Navigator, since the ids are known only
 * once the drive has answered. Every request goes through settled(), which turns a task into a
 * plain value or throws. The login page, the search page and the two action sheets are opened
 * without signing in here.
 */
#include "tests/shots/shots.h"

#include "app/core/app_config_provider.h"
#include "app/core/navigator.h"
#include "app/sources/quark/quark_drive_client.h"

#include <QElapsedTimer>

namespace {

/// Waits a little while for something of the drive.
template <class T> T settled(Task<T> task) {
    // The clock starts anew for each task, so a preparation with several requests may take several
    // times 5 seconds.
    QElapsedTimer waiting;
    waiting.start();
    // Lets events run between the checks, because the answer comes in through the event loop.
    while (!task.isDone() && waiting.elapsed() < 5000)
        QCoreApplication::processEvents(QEventLoop::AllEvents, 50);
    // Asked again because the loop also ends when time is up. Without the exception, a result
    // would be taken from an unfinished task.
    if (!task.isDone())
        throw Failure(QStringLiteral("the drive does not answer"));
    // The task was passed in by value and ends with this call, so its result can be moved out.
    return task.takeResult();
}

void signedIn(AppContext& context) {
    // The configuration has to be there before the drive is asked for anything, so this comes
    // ahead of the login.
    settled(context.get<AppConfigProvider>().ensureInitialized());
    auto& drive = context.get<QuarkDriveClient>();
    // Skips the login when an earlier preparation has already signed in within the same context.
    if (!drive.isSignedIn())
        settled(drive.signInWithCookie(QStringLiteral("__pus=demo-1; __puus=first")));
}

Json find(AppContext& context, const char* name) {
    // Needs a signed-in drive, so each caller runs signedIn() first.
    const auto found = settled(context.get<QuarkDriveClient>().search(QString::fromUtf8(name), 1));
    // Stops with the name of the file; front() on an empty list would be undefined behaviour.
    if (found.items.empty())
        throw Failure(QStringLiteral("the drive has no ") + QString::fromUtf8(name));
    // The first hit wins, so a name must be precise enough to bring the wanted file to the front.
    return found.items.front();
}

/// Opened by id, which the demo's drive tells.
std::function<void(AppContext&)> openFilm(const char* name) {
    // Keeps the bare pointer, not a copy of the text. The string must outlive the function, which
    // the literals in the list below do.
    return [name](AppContext& context) {
        signedIn(context);
        const Json film = find(context, name);
        // The page wants the folder as well as the file, and both come from the same search hit:
        // its id and its pdir_fid.
        context.get<Navigator>().show("QuarkVideoPage",
                                      {{"fid", quarkFileId(film)}, {"folderId", textAt(film, "pdir_fid")}});
    };
}

/// A page that wants somebody to be signed in to the drive.
std::function<void(AppContext&)> openPage(const char* name) {
    // Also keeps only the pointer, so it too must be given a literal.
    return [name](AppContext& context) {
        signedIn(context);
        context.get<Navigator>().show(name);
    };
}

void openShare(AppContext& context) {
    // Signs in beforehand, so the share opens for a user with a drive.
    signedIn(context);
    context.get<Navigator>().show("QuarkSharePage",
                                  {{"link", "https://pan.quark.cn/s/1a2b"}, {"passcode", "k1v0"}});
}

/// The pictures of a folder.
void openPicture(AppContext& context) {
    signedIn(context);
    // The loop below takes two requests: the search gives the folder's id, then the listing gives
    // its files. Each file is wrapped as a QuarkEntry, the type handed to the viewer. The index of
    // 2 given to the viewer needs a folder with enough pictures.
    QVariantList pictures;
    for (const Json& file :
         settled(context.get<QuarkDriveClient>().listFolder(quarkFileId(find(context, "旅行照片")))))
        pictures.append(QVariant::fromValue(QuarkEntry(file)));
    context.get<Navigator>().show("QuarkImageViewer", {{"images", pictures}, {"index", 2}});
}

/// Where some episodes could go.
void openRoomChoice(AppContext& context) {
    signedIn(context);
    // Collects ids rather than names. Each episode is searched for by its full file name, and a
    // missing one ends the preparation with an exception.
    QStringList videos;
    for (const char* name : {"雪国特快.S01E04.1080p.WEB-DL.mp4", "雪国特快.S01E05.1080p.WEB-DL.mp4"})
        videos.append(quarkFileId(find(context, name)));
    context.get<Navigator>().show("AppendToRoomSheet",
                                  {{"rooms", QVariantList{demoRoom()}}, {"fids", videos}});
}

/// A folder of the drive, found by its name.
std::function<void(AppContext&)> openFolder(const char* name) {
    return [name](AppContext& context) {
        signedIn(context);
        // The title is read from the folder that was found and not from the name searched for, so
        // the page shows what the drive calls it.
        const Json folder = find(context, name);
        context.get<Navigator>().show("QuarkDrivePage",
                                      {{"folderId", quarkFileId(folder)}, {"title", quarkFileName(folder)}});
    };
}

// Shots with only a preparation leave the opening of the page to it; those with a page are opened
// from their description. The folders chosen differ in content: episodes, versions of a film,
// seasons and photos.
const ScreensOfFeature screens([]() -> std::vector<Shot> {
    return {
        {.name = "quark-login", .page = "QuarkLoginPage"},
        {.name = "quark-film", .prepare = openFilm("听见森林.2018.1080p")},
        // Without an account they ask for one first.
        {.name = "quark-subtitles", .prepare = openPage("QuarkSubtitlePicker")},
        {.name = "quark-drive", .prepare = openPage("QuarkDrivePage")},
        {.name = "quark-drive-episodes", .prepare = openFolder("雪国特快 全12集")},
        {.name = "quark-drive-versions", .prepare = openFolder("湖上的夜晚 (2023)")},
        {.name = "quark-drive-seasons", .prepare = openFolder("霓虹侦探 1-2季")},
        {.name = "quark-drive-photos", .prepare = openFolder("旅行照片")},
        {.name = "quark-library", .prepare = openPage("QuarkVideoLibraryPage")},
        {.name = "quark-account",
         .prepare =
             [](AppContext& context) {
                 // openPage() only returns a function, so it is called on the spot with the
                 // context; this signs in and shows the drive.
                 openPage("QuarkDrivePage")(context);
                 // Shown second, so that the drive page is already open when the account sheet
                 // appears.
                 context.get<Navigator>().show("QuarkAccountSheet");
             }},
        {.name = "quark-share", .prepare = openShare},
        {.name = "quark-picture", .prepare = openPicture},
        {.name = "quark-room-choice", .prepare = openRoomChoice},
        {.name = "quark-folder-actions",
         .page = "QuarkFolderActionsSheet",
         .arguments = {{"name", "雪国特快 全12集 1080P 国语"}}},
        {.name = "quark-video-actions",
         .page = "QuarkVideoActionsSheet",
         .arguments = {{"name", "雪国特快.S01E04.1080p.WEB-DL.mp4"}}},
        {.name = "quark-search", .page = "QuarkDriveSearchPage"},
    };
});

} // namespace
