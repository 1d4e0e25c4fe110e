#include "service/accounts/accounts.h"
#include "service/anime_schedule.h"
#include "service/announcements.h"
#include "service/configuration.h"
#include "service/danmaku.h"
#include "service/demo.h"
#include "service/drive_qualities.h"
#include "service/favorites.h"
#include "service/inbox.h"
#include "service/media.h"
#include "service/media_server/media_server.h"
#include "service/pictures.h"
#include "service/private_chat_sockets.h"
#include "service/room_bots.h"
#include "service/room_reports.h"
#include "service/room_socket.h"
#include "service/share_drives/netdisk_sources.h"
#include "service/share_drives/share_drives.h"
#include "service/share_search.h"
#include "service/stickers.h"
#include "service/test_controls.h"
#include "service/video_sites/bilibili_site.h"
#include "service/video_sites/link_parser.h"
#include "service/video_sites/live_sites.h"
#include "service/video_sites/rule_sites.h"
#include "service/voice.h"
#include "service/watch_records.h"

#include <QCommandLineParser>
#include <QCoreApplication>
#include <QStandardPaths>

#include <sodium.h>

#include <cstdio>
#include <memory>

namespace {

struct Service {
    explicit Service(const QString& databaseFile, const QString& mediaFolder)
        : database(databaseFile)
        , media(server, mediaFolder)
        , mediaServer(server, KIVORA_MEDIA_FOLDER)
        , quarkDrive(server, configuration, KIVORA_MEDIA_FOLDER) {}

    Database database;
    HttpServer server;
    Sessions sessions{database};
    MailedCodes codes;
    Accounts accounts{server, database, sessions, codes};
    Configuration configuration{server, database, sessions};
    Announcements announcements{server, database, sessions};
    Inbox inbox{server, sessions};
    SocialGraph socialGraph{server, database, sessions};
    PrivateChats privateChats{server, database, sessions, socialGraph};
    PrivateChatSockets privateChatSockets{server, sessions, privateChats};
    Danmaku danmaku{server};
    Rooms rooms{server, database, sessions};
    Favorites favorites{server, database, sessions};
    WatchRecords watchRecords{server, database, sessions};
    RoomSockets sockets{server, database, sessions, rooms};
    RoomBots bots{server, sessions, rooms, sockets};
    Voice voice{server, database, sessions, sockets};
    RoomReports reports{server, database, sessions};
    Screenings screenings{server, database, sessions};
    Stickers stickers{server, database, sessions};
    Pictures pictures{server, database, sessions};
    Media media;
    MediaServer mediaServer;
    QuarkDrive quarkDrive;
    DriveQualities qualities{server, sessions, rooms, quarkDrive};
    ShareDrives shareDrives{server, configuration, KIVORA_MEDIA_FOLDER};
    NetdiskSources netdiskSources{server, sessions, rooms};
    ShareSearch shareSearch{server, configuration};
    BilibiliSite bilibili{server, configuration, rooms, KIVORA_MEDIA_FOLDER};
    LiveSites liveSites{server, configuration};
    LinkParser linkParser{server, sessions};
    RuleSites ruleSites{server, configuration};
