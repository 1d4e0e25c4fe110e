/*
 * Starts the service and keeps it running on the loopback address. main() reads the options and
 * prepares libsodium, run() builds a Service, applies the options and opens the port, and
 * announce() adds the demo's data if wanted and then prints the address. The line on standard
 * output is the signal that the service is ready. Errors before the event loop travel as
 * exceptions to main(); those in announce() are caught there, because it is a coroutine and may
 * still be at work after run() has entered the loop.
 */
#include "service/accounts/accounts.h"
#include "service/accounts/user_administration.h"
#include "service/cms_sources/cms_sites.h"
#include "service/cms_sources/search_sources.h"
#include "service/content/activities.h"
#include "service/content/anime_schedule.h"
#include "service/content/announcements.h"
#include "service/content/bot_settings.h"
#include "service/content/configuration.h"
#include "service/content/drive_qualities.h"
#include "service/content/figures.h"
#include "service/content/media.h"
#include "service/content/pictures.h"
#include "service/content/releases.h"
#include "service/content/share_search.h"
#include "service/content/stickers.h"
#include "service/content/surveys.h"
#include "service/content/usage_reports.h"
#include "service/demo/demo.h"
#include "service/demo/demo_couples.h"
#include "service/demo/demo_figures.h"
#include "service/media_server/media_server.h"
#include "service/people/account_deletions.h"
#include "service/people/annual_reports.h"
#include "service/people/check_ins.h"
#include "service/people/couple_memories.h"
#include "service/people/favorites.h"
#include "service/people/film_reviews.h"
#include "service/people/people.h"
#include "service/people/private_chat_sockets.h"
#include "service/people/reported_users.h"
#include "service/people/watch_records.h"
#include "service/rooms/danmaku.h"
#include "service/rooms/room_administration.h"
#include "service/rooms/room_bots.h"
#include "service/rooms/room_reports.h"
#include "service/rooms/room_socket.h"
#include "service/rooms/voice.h"
#include "service/share_drives/netdisk_sources.h"
#include "service/share_drives/share_drives.h"
#include "service/test_controls.h"
#include "service/video_sites/bilibili_site.h"
#include "service/video_sites/link_parser.h"
#include "service/video_sites/live_sites.h"
#include "service/video_sites/rule_sites.h"

#include <QCommandLineParser>
#include <QCoreApplication>
#include <QStandardPaths>

#include <sodium.h>

#include <cstdio>
#include <memory>

namespace {

// Owns every part of the service and connects them by reference. Members are constructed in the
// order of their declaration, whatever the order in the constructor's list, and destroyed in
// reverse. A new member therefore belongs below all those it is given, and moving one up can hand
// out a reference to something not yet built. The constructor's list serves the members that need
// the database file or a media folder.
struct Service {
    explicit Service(const QString& databaseFile, const QString& mediaFolder)
        : database(databaseFile)
        , media(server, mediaFolder)
        , mediaServer(server, KIVORA_MEDIA_FOLDER)
        , quarkDrive(server, configuration, mediaFolder)
        , shareDrives(server, configuration, mediaFolder)
        , bilibili(server, configuration, roomAddresses, mediaFolder) {
        // Set here because Configuration itself is constructed after Accounts. The setting is read
        // whenever the question is asked, so publishing a new configuration takes effect without a
        // restart; without the flag, registration is open. The lambda holds `this`, so a Service
        // has to stay where it was built.
        accounts.isOpenToNewcomers = [this] {
            return flagAt(configuration.published(), "allow_registration", true);
        };
    }

    // First in the order and so the last to be destroyed: the parts below can still use it while
    // they are taken down.
    Database database;
    HttpServer server;
    Sessions sessions{database};
    MailedCodes codes;
    Accounts accounts{server, database, sessions, codes};
    Configuration configuration{server, database, sessions};
    Releases releases{server, database, sessions};
    UsageReports usageReports{server, database, sessions};
    Activities activities{server, database, sessions};
    CheckIns checkIns{server, database, sessions, configuration};
    Surveys surveys{server, database, sessions};
    SocialGraph socialGraph{server, database, sessions};
    People people{server, database, sessions, socialGraph};
    FilmReviews filmReviews{server, database, sessions, socialGraph};
    PrivateChats privateChats{server, database, sessions, socialGraph};
    PrivateChatSockets privateChatSockets{server, sessions, privateChats};
    Danmaku danmaku{server};
    Rooms rooms{server, database, sessions};
    RoomAddresses roomAddresses{server, sessions, rooms};
    Favorites favorites{server, database, sessions};
    WatchRecords watchRecords{server, database, sessions};
    AnnualReports annualReports{server, database, sessions};
    // Has to be complete before RoomAdministration, whose construction already calls chat() on it.
    RoomSockets sockets{server, database, sessions, rooms};
    RoomAdministration roomAdministration{server, sessions, rooms, sockets.chat()};
    BotSettings botSettings{server, database, sessions};
    RoomBots bots{server, sessions, rooms, sockets, botSettings};
    Voice voice{server, database, sessions, sockets};
    DeviceBans deviceBans{server, database, sessions, accounts};
    UserAdministration userAdministration{server, database, sessions, accounts, deviceBans};
    RoomReports reports{server, database, sessions, configuration, rooms, sockets};
    ReportedUsers reportedUsers{server, database, sessions, accounts};
    AccountDeletions accountDeletions{server, database, sessions, accounts, rooms};
    Announcements announcements{server, database, sessions, sockets};
    Screenings screenings{server, database, sessions, accounts, rooms, sockets, botSettings};
    Stickers stickers{server, database, sessions};
    Pictures pictures{server, database, sessions};
    Couples couples{server, database, sessions};
    CoupleMemories coupleMemories{server, database, couples, pictures};
    Media media;
    MediaServer mediaServer;
    QuarkDrive quarkDrive;
    DriveQualities qualities{server, sessions, rooms, roomAddresses, quarkDrive};
    ShareDrives shareDrives;
    NetdiskSources netdiskSources{server, sessions, roomAddresses};
    ShareSearch shareSearch{server, configuration};
    BilibiliSite bilibili;
    CmsSites cmsSites{server};
    SearchSources searchSources{server, sessions, configuration};
    LiveSites liveSites{server, configuration};
    AnimeSchedule animeSchedule{server, configuration};
    LinkParser linkParser{server, sessions};
    RuleSites ruleSites{server, configuration};
    Figures figures{server, database, sessions};
    // Empty unless the test controls were asked for. As the last member it is destroyed first,
    // before the parts it was given.
    std::unique_ptr<TestControls> controls;
};

/// The first line tells where the service is, once everything that was asked for is there.
Task<> announce(Service& service, QString origin, QString demoPassword) {
    // The two strings come by value, so the coroutine keeps its own copies across co_await, when
    // the caller's temporaries are gone. The service comes by reference and has to outlive the
    // task.
    const DemoAreas areas{service.database,     service.accounts,    service.configuration,
                          service.rooms,        service.screenings,  service.favorites,
                          service.watchRecords, service.socialGraph, service.privateChats};
    try {
        // An empty password means no demo: run() passes one when --demo is missing, and
        // --demo-password with an empty text has the same effect.
        if (!demoPassword.isEmpty()) {
            service.stickers.addDemo();
            // The steps below wait for this one. What follows looks people up by name or builds on
            // rows that are already there.
            co_await addDemo(areas, demoPassword, origin);
            service.sockets.chat().addDemo();
            service.activities.addDemo();
            service.announcements.addDemo();
            service.surveys.addDemo();
            service.releases.addDemo();
            service.checkIns.addDemo();
            service.filmReviews.addDemo();
            service.reportedUsers.addDemo();
            service.accountDeletions.addDemo();
            service.deviceBans.addDemo();
            // Needs the accounts, since it looks up both halves of each couple, and the watch
            // history of "demo", from which it copies the shared evenings.
            addDemoCouples(service.database, service.couples, service.coupleMemories, service.favorites,
                           origin);
            // Comes last because it reads the users and rooms that exist by now and changes their
            // dates.
            addDemoFigures(service.database);
        }
    } catch (const std::exception& error) {
        // The port is open by this time, but the line with the address is not printed, so whoever
        // waits for it does not take a half-filled demo for a ready one.
        qCritical().noquote() << error.what();
        // The event loop may not run yet, and would not hear of it.
        QMetaObject::invokeMethod(
            qApp, [] { QCoreApplication::exit(1); }, Qt::QueuedConnection);
        co_return;
    }
    std::printf("listening on %s\n", qPrintable(origin));
    // Standard output is usually buffered in blocks when it goes to a pipe; without the flush a
    // parent process could wait for the line indefinitely.
    std::fflush(stdout);
}

int run(QCoreApplication& application, const QCommandLineParser& options) {
    Service service(options.value("database"), options.value("media"));
    // The settings up to the test controls are applied before the port opens, so the first request
    // already meets them.
    service.sessions.setAccessTokenSeconds(options.value("access-token-seconds").toInt());
    service.userAdministration.setNewPassword(options.value("reset-password"));
    if (options.isSet("test-controls"))
        service.controls = std::make_unique<TestControls>(service.server, service.sessions, service.codes,
                                                          service.configuration, service.releases);

    // Listens on loopback alone, which other machines cannot reach. The result is the port really
    // in use: with --port 0 it is the one the system chose, and it goes into the address below. 0
    // as a result means failure.
    const quint16 port = service.server.listen(QHostAddress::LocalHost, options.value("port").toUShort());
    if (port == 0)
        throw std::runtime_error("cannot listen on port " + options.value("port").toStdString());
    // Kept in a variable until the event loop has ended, as the demo may take longer than this
    // call. It is declared after `service` and therefore destroyed before it, while the references
    // inside are still valid.
    const Task<> announced = announce(service, "http://127.0.0.1:" + QString::number(port),
                                      options.isSet("demo") ? options.value("demo-password") : QString());
    return application.exec();
}

} // namespace

int main(int argc, char** argv) {
    QCoreApplication application(argc, argv);
    // Has to precede the lookup of the data folder, because Qt builds AppDataLocation from the
    // application's name.
    QCoreApplication::setApplicationName("kivora-service");

    const QString data = QStandardPaths::writableLocation(QStandardPaths::AppDataLocation);
    QCommandLineParser options;
    options.setApplicationDescription("The service that a Kivora client on this machine talks to.");
    options.addHelpOption();
    // The fourth text of an entry is its default value. An entry without one and without a value
    // name is a plain switch, asked for with isSet().
    options.addOptions({{"port", "Port on loopback; 0 takes a free one.", "N", "8787"},
                        {"database", "SQLite file, created when missing.", "FILE", data + "/service.sqlite"},
                        {"media", "Folder whose files are served under /media/.", "DIR", KIVORA_MEDIA_FOLDER},
                        {"access-token-seconds", "How long an access token lasts.", "N", "1800"},
                        {"demo", "Add two accounts, demo and xiaoyu, and their rooms, where missing."},
                        {"demo-password", "Password of the demo accounts.", "TEXT", "kivora-demo"},
                        {"reset-password",
                         "What an account gets when an administrator resets its password; from "
                         "KIVORA_RESET_PASSWORD unless it is given.",
                         "TEXT", qEnvironmentVariable("KIVORA_RESET_PASSWORD")},
                        {"test-controls", "Offer the addresses under /test/."}});
    // Ends the process by itself after --help or on an unknown option, before a database is
    // opened.
    options.process(application);

    // Must run before anything uses libsodium. A negative result is the failure; 1 merely says
    // that it was initialised already.
    if (sodium_init() < 0)
        qFatal("libsodium does not start");

    try {
        // Covers the construction of the Service as well as a port that is taken; both end with a
        // message and exit code 1. A demo that fails gets the same code through the event loop.
        return run(application, options);
    } catch (const std::exception& error) {
        qCritical().noquote() << error.what();
        return 1;
    }
}
