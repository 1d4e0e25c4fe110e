/*
 * Opens one big list after the other in a real client window and prints how long the UI thread
 * worked for it. Most parts go the same way: fill a store or prepare the service's next reply,
 * open() the page, scroll() through it, change something, and leave(). Figures are differences
 * between two readings of worked(), so waiting for the service does not count in them. The parts
 * share one client and run in the order that main gives.
 */
#include "app/admin/rooms/admin_rooms_page.h"
#include "app/core/app_config_provider.h"
#include "app/core/user_key.h"
#include "app/library/downloads/downloads_controller.h"
#include "app/library/favorites_store.h"
#include "app/library/pages/favorites_page.h"
#include "app/library/playback_progress_store.h"
#include "app/library/watch_history_store.h"
#include "app/sources/cms/cms_source_client.h"
#include "app/sources/cms/pages/cms_source_page.h"
#include "app/sources/media_server/emby_account_changes.h"
#include "app/sources/quark/quark_drive_client.h"
#include "app/ui/lists/paged_list_model.h"
#include "tests/support/client_application.h"
#include "tests/support/frame_time.h"
#include "tests/support/measuring.h"

/// How long big lists keep the client busy: 5,000 favourites, a full history, a media server with 20,000
/// films, 3,000 videos of a source, a folder of 5,000 episodes, 1,000 downloads, 1,000 reviews, and for
/// administrators 5,000 rooms and 10,000 messages. It counts the time that the UI thread works, which is
/// alike on a busy machine and an idle one. A frame that takes it longer than 16 ms is late on a usual
/// display.

namespace {

constexpr int favoriteCount = 5000;

// Null when the list has a model of another kind.
PagedListModel* rowsOf(const QQuickItem* list) { return list->property("model").value<PagedListModel*>(); }

/// The list that the page or sheet on top shows.
QQuickItem* listIn(QQuickItem* item) {
    // Recognised by what it can do, not by its type: it scrolls and has an item model. A hidden
    // list is passed over.
    if (item->isVisible() && item->property("contentY").isValid() &&
        item->property("model").value<QAbstractItemModel*>())
        return item;
    const QList<QQuickItem*> children = item->childItems();
    // From the last child back, because later children are painted over earlier ones. So a sheet
    // is met before the page beneath it.
    for (auto child = children.rbegin(); child != children.rend(); ++child)
        if (QQuickItem* list = listIn(*child))
            return list;
    return nullptr;
}

/// Until the first `count` rows are on screen.
double open(const Viewer& viewer, const char* page, int count, const QVariantMap& arguments = {}) {
    // Two stretches of work are added up and the search for the list between them is left out.
    // With readings of 10, 14, 15 and 20 ms, -10 + 14 - 15 + 20 gives 9 ms.
    double time = -worked();
    viewer.context().get<Navigator>().show(QLatin1String(page), arguments);
    nextFrame(viewer);
    time += worked();
    const QQuickItem* list = listIn(viewer.window()->contentItem());
    time -= worked();
    // A list that does not fill in time ends the bench, since a figure for fewer rows would
    // mislead. With a count of 0 there is nothing to wait for.
    if (!waitUntil([list, count] { return list->property("count").toInt() >= count; }))
        throw Failure(QStringLiteral("the list stays short"));
    nextFrame(viewer);
    return time + worked();
}

// Moves on by 120 pixels a frame and notes the work for each.
void scroll(const Viewer& viewer, const char* what, int frames) {
    QQuickItem* list = listIn(viewer.window()->contentItem());
    std::vector<double> times;
    for (int frame = 0; frame < frames; ++frame) {
        const double start = worked();
        // Read again for each frame, since the list may grow when more rows are loaded. With a
        // height of 2,000 and 800 of it in view, a list at 1,150 goes to 1,200 and not to 1,270.
        const double most = list->property("contentHeight").toDouble() - list->height();
        list->setProperty("contentY", std::min(most, list->property("contentY").toDouble() + 120));
        nextFrame(viewer);
        times.push_back(worked() - start);
    }
    const auto late = std::count_if(times.begin(), times.end(), [](double time) { return time > 16; });
    std::printf("%-44s %7.1f ms   95%% %.1f ms   longest %.1f ms   late %d of %d\n", what, median(times),
                percentile(times, 0.95), percentile(times, 1), int(late), frames);
    std::fflush(stdout);
}

// The pause lets pages finish closing, so that their work does not fall into the next figure.
void leave(const Viewer& viewer) {
    viewer.context().get<Navigator>().closeAll();
    runFor(500);
}

// Writes the whole list at once under the key of the signed-in user, instead of 5,000 single
// changes. Reading a record and writing it back brings it into the form in which the store keeps
// it.
void fillFavorites(const Viewer& viewer) {
    auto& preferences = viewer.context().get<Preferences>();
    const QDateTime now = QDateTime::currentDateTime();
    Json favorites = Json::array();
    for (int number = 0; number < favoriteCount; ++number) {
        const Json record{
            {"title", "影片 " + std::to_string(number)},
            {"videoUrl", "https://video.example/films/" + std::to_string(number) + ".mp4"},
            {"imageUrl", ""},
            {"subtitle", "剧情 / 2026"},
            {"description", "两个人，一条船，一盏灯。一部安静的短片，适合和远方的朋友一起看。"},
            {"addTime", now.addSecs(-3600 * (favoriteCount - number)).toString(Qt::ISODateWithMs)}};
        favorites.push_back(LibraryItem::fromJson(record, now).record());
    }
    preferences.setRecord(userKey(preferences, viewer.context().get<AuthSession>(), "favorites"), favorites);
}

void measureFavorites(const Viewer& viewer) {
    auto& store = viewer.context().get<FavoritesStore>();
    print("favourites: open with 5,000", open(viewer, "FavoritesPage", favoriteCount));
    leave(viewer);
    print("favourites: open again", open(viewer, "FavoritesPage", favoriteCount));
    scroll(viewer, "favourites: a frame while scrolling", 300);

    auto* page = findIn<FavoritesPage>(viewer.window()->contentItem());
    // The work from a changed search text until the next frame.
    const auto query = [&](const char* text) {
        const double start = worked();
        page->applyFilter(text);
        nextFrame(viewer);
        return worked() - start;
    };
    // The second search narrows the first, and the empty text brings all rows back. The three
    // depend on this order.
    print("favourites: search, first letter", query("9"));
    print("favourites: search, second letter", query("99"));
    print("favourites: search ended", query(""));

    double start = worked();
    store.add({{"title", "新的"}, {"videoUrl", "https://video.example/new.mp4"}});
    nextFrame(viewer);
    print("favourites: add one", worked() - start);
    start = worked();
    // Waits for the service, but only the work done meanwhile is counted.
    waitFor(store.syncWithServer());
    nextFrame(viewer);
    print("favourites: synchronise", worked() - start);
    leave(viewer);
}

void measureHistory(const Viewer& viewer) {
    auto& history = viewer.context().get<WatchHistoryStore>();
    auto& progress = viewer.context().get<PlaybackProgressStore>();
    print("history: open while empty", open(viewer, "WatchHistoryPage", 0));
    leave(viewer);
    for (int number = 0; number < 200; ++number) {
        const std::string url = "https://video.example/films/" + std::to_string(number) + ".mp4";
        // Progress is saved for 200 films, an entry only for the last 100. So half of the saved
        // positions have no row in the history.
        if (number >= 100)
            history.addEntry({{"title", "影片 " + std::to_string(number)}, {"videoUrl", url}});
        progress.saveProgress(QString::fromStdString(url), 95s, "影片");
    }
    print("history: open with 100", open(viewer, "WatchHistoryPage", 100));
    scroll(viewer, "history: a frame while scrolling", 80);
    leave(viewer);
}

void measureDownloads(const Viewer& viewer, const QString& origin) {
    auto& downloads = viewer.context().get<DownloadsController>();
    // For work that goes on after the call: the next 300 ms are counted with it, as far as the UI
    // thread is busy in them.
    const auto timeOf = [&viewer](const char* what, const std::function<void()>& work) {
        const double start = worked();
        work();
        // Whatever it has started ends soon, or goes on beside the person.
        runFor(300);
        nextFrame(viewer);
        print(what, worked() - start);
    };
    timeOf("downloads: begin 1,000 episodes", [&] {
        for (int number = 0; number < 1000; ++number) {
            // Title and source are the same throughout, so the episodes belong to one record. The
            // number behind the question mark gives each its own address, though the file is the
            // same.
            const DownloadWish wish{.title = QStringLiteral("长剧"),
                                    .sourceVideoUrl = "long",
                                    .episodeNumber = number,
                                    .episodeName = QStringLiteral("第%1集").arg(number + 1),
                                    .url = origin + "/media/lake.mp4?" + QString::number(number)};
            // Not waited for, so the thousand begin together.
            downloads.downloadEpisode(wish);
        }
    });
    // Made from the same two values as the wishes above; with others, resuming and deleting would
    // miss the record.
    const QString id = DownloadsController::recordIdFor(QStringLiteral("长剧"), "long");
    // One row is enough to wait for, since the episodes share a record.
    print("downloads: open with 1,000 episodes", open(viewer, "OfflineDownloadsPage", 1));
    scroll(viewer, "downloads: a frame while scrolling", 300);
    timeOf("downloads: pause all", [&] { downloads.pauseAll(); });
    timeOf("downloads: go on with all", [&] { downloads.resumeRecord(id); });
    timeOf("downloads: delete all", [&] { downloads.deleteRecord(id); });
    leave(viewer);
}

void measureMediaServer(const Viewer& viewer, const QString& origin) {
    waitFor(viewer.context().get<EmbyAccountChanges>().addAccount(
        {origin + "/media-server/archive", "demo", "kivora-archive"}));
    // The list loads page by page, so it waits for the first 20 rows and not for all films.
    print("media server: open 20,000 films",
          open(viewer, "EmbyLibraryItemsPage", 20,
               {{"libraryId", "1"}, {"libraryName", "电影"}, {"collectionType", "movies"}}));
    scroll(viewer, "media server: a frame while scrolling", 600);
    auto* films = rowsOf(listIn(viewer.window()->contentItem()));
    // One page at a time, each waited for before the next is asked for. None of this is in a
    // figure; it prepares the longer list for the scrolling that follows.
    while (films->count() < 1000) {
        films->loadMore();
        waitUntil([films] { return !films->isLoading(); });
    }
    scroll(viewer, "media server: the same with 1,000 loaded", 300);
}

void measureDrive(const Viewer& viewer) {
    // Tells where the drive of the demo is.
    waitFor(viewer.context().get<AppConfigProvider>().fetchFromServer());
    auto& drive = viewer.context().get<QuarkDriveClient>();
    waitFor(drive.signInWithCookie("__pus=demo-1; __puus=first"));
    const Json folder = waitFor(drive.search(QStringLiteral("五千集"), 1)).items.front();
    const double start = worked();
    // Not by open(), which looks for the list once after the first frame. Here it may come later,
    // so it is looked for again at each check, and null means not yet.
    viewer.context().get<Navigator>().show(
        "QuarkDrivePage", {{"folderId", quarkFileId(folder)}, {"title", quarkFileName(folder)}});
    // Its list is there once the drive has answered for the last time.
    waitUntil([&viewer] {
        const QQuickItem* list = listIn(viewer.window()->contentItem());
        return list && list->property("count").toInt() == 5000;
    });
    nextFrame(viewer);
    print("cloud drive: open 5,000 episodes", worked() - start);
    scroll(viewer, "cloud drive: a frame while scrolling", 300);
    leave(viewer);
}

void measureSources(const Viewer& viewer, const QString& origin) {
    // The place %1 is left open and filled twice below, once for each source that is used.
    const QString address = origin + "/cms/%1/api.php/provide/vod";
    viewer.context().get<SearchSourceStore>().add(
        SearchSource::newRecord("lake", address.arg("lake"), false));
    viewer.context().get<Navigator>().show("CmsSourcePage");
    CmsSourcePage* page = nullptr;
    // The page is looked for until it exists and has reached its ready state; selecting a category
    // needs both.
    waitUntil([&] {
        page = findIn<CmsSourcePage>(viewer.window()->contentItem());
        return page && page->state() == CmsSourcePage::Ready;
    });
    page->selectCategory(1);
    PagedListModel* films = page->videos();
    waitUntil([films] { return films->count() > 0; });
    nextFrame(viewer);
    scroll(viewer, "sources: a frame while scrolling", 200);
    // Loads everything that is left, so that the next scrolling has the full list behind it.
    while (!films->isAtEnd()) {
        films->loadMore();
        waitUntil([films] { return !films->isLoading(); });
    }
    QQuickItem* wall = listIn(viewer.window()->contentItem());
    // Far enough from the end for what follows: 200 frames of 120 pixels are 24,000, so the list
    // keeps moving in each of them.
    wall->setProperty("contentY", wall->property("contentHeight").toDouble() - 60'000);
    nextFrame(viewer);
    scroll(viewer, "sources: the same at the end of 3,000", 200);
    // Kept and not waited for yet, so that the reply comes in and is read while the frames are
    // measured. The waiting after the scrolling makes sure that it has ended before the page is
    // closed.
    const Task<CmsReply> reading =
        viewer.context().get<CmsSourceClient>().fetchList(address.arg("express"), 1, 1, true);
    scroll(viewer, "sources: while a reply of 3 MB is read", 200);
    waitFor(reading);
    leave(viewer);
}

void measureReviews(const Viewer& viewer, TestService& service) {
    Json reviews = Json::array();
    for (int number = 0; number < 1000; ++number)
        reviews.push_back({{"id", 1000 + number},
                           {"title", "影评 " + std::to_string(number)},
                           {"content", "![图片](" + service.origin().toStdString() +
                                           "/media/lake.jpg)\n一条船，一盏灯。**安静得刚刚好。**"},
                           {"status", "approved"},
                           {"user", {{"id", 7}, {"username", "影评人"}}},
                           {"created_at", "2026-03-06T20:00:00Z"}});
    // Gives the next request for reviews this reply in place of the service's own, so it has to be
    // set before the page opens.
    service.breakNext({.path = "/api/reviews", .status = 200, .body = jsonBytes(Json{{"reviews", reviews}})});
    print("reviews: open 1,000 with pictures", open(viewer, "ReviewsPage", 1000));
    scroll(viewer, "reviews: a frame while scrolling", 300);
    leave(viewer);
}

void measureRooms(const Viewer& viewer, TestService& service) {
    Json rooms = Json::array();
    // From 0 to 20 members, so some rooms are empty and some full. Every third is private, 1,667
    // in all, which is what the filter below leaves.
    for (int number = 0; number < 5000; ++number)
        rooms.push_back({{"id", number},
                         {"name", "放映室 " + std::to_string(number)},
                         {"room_code", std::to_string(100'000 + number)},
                         {"owner_username", "demo"},
                         {"created_at", "2026-03-06T20:00:00"},
                         {"current_members", number % 21},
                         {"max_members", 20},
                         {"is_private", number % 3 == 0}});
    service.breakNext({.path = "/admin/rooms/", .status = 200, .body = jsonBytes(rooms)});
    print("administration: open 5,000 rooms", open(viewer, "AdminRoomsPage", 5000));
    scroll(viewer, "administration: a frame while scrolling", 300);
    auto* page = findIn<AdminRoomsPage>(viewer.window()->contentItem());
    double start = worked();
    // Chosen by its place: the filter for private rooms has to be the last of the list.
    page->setFilter(AdminRoomsPage::filters().last());
    nextFrame(viewer);
    print("administration: only private rooms", worked() - start);

    Json messages = Json::array();
    // Every fifth message tells that somebody has joined, and nothing but its text sets it apart.
    // Leaving out these 2,000 keeps 8,000 messages.
    for (int number = 0; number < 10'000; ++number)
        messages.push_back(
            {{"username", "xiaoyu"},
             {"content", number % 5 == 0 ? "加入了房间" : "到啦，爆米花也好了 " + std::to_string(number)},
             {"created_at", "2026-03-06T20:00:00"}});
    service.breakNext({.path = "/admin/rooms/1/messages", .status = 200, .body = jsonBytes(messages)});
    start = worked();
    // The room needs no more than its number, which has to be the one in the path prepared above.
    waitFor(page->showRoomMessages(readAdminRoom({{"id", 1}})));
    nextFrame(viewer);
    print("administration: open 10,000 messages", worked() - start);
    // Lets the sheet with the messages come to rest before its frames are counted.
    runFor(500);
    scroll(viewer, "administration: a frame of the messages", 300);
    start = worked();
    page->setIncludeSystemMessages(false);
    nextFrame(viewer);
    print("administration: without system messages", worked() - start);
    leave(viewer);
}

} // namespace

int main(int argc, char** argv) {
    const ClientApplication application(argc, argv);
    TestService service({"--demo"});
    {
        // Another user, whose favourites are empty. The first opening is not printed: it also pays
        // for what is loaded once, which the later figures should not contain. The block closes
        // this client before the next one starts.
        const Viewer newcomer(service, "xiaoyu");
        open(newcomer, "FavoritesPage", 0);
        leave(newcomer);
        print("favourites: open while empty", open(newcomer, "FavoritesPage", 0));
        leave(newcomer);
    }
    const Viewer viewer(service, "demo");
    measureDownloads(viewer, service.origin());
    // Has to come before the favourites are measured, which wait for the full number of rows.
    fillFavorites(viewer);
    measureFavorites(viewer);
    measureHistory(viewer);
    measureReviews(viewer, service);
    measureRooms(viewer, service);
    measureDrive(viewer);
    measureMediaServer(viewer, service.origin());
    measureSources(viewer, service.origin());
    return 0;
}
