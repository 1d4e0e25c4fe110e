#include "app/startup/features.h"

#include "app/account/account.h"
#include "app/admin/accounts/admin_accounts.h"
#include "app/admin/activities/admin_activities.h"
#include "app/admin/announcements/admin_announcements.h"
#include "app/admin/bots/admin_bots.h"
#include "app/admin/configuration/admin_configuration.h"
#include "app/admin/console/admin_console.h"
#include "app/admin/figures/admin_figures.h"
#include "app/admin/releases/admin_releases.h"
#include "app/admin/reports/admin_reports.h"
#include "app/admin/rooms/admin_rooms.h"
#include "app/admin/screenings/admin_screenings.h"
#include "app/admin/stickers/admin_stickers.h"
#include "app/admin/surveys/admin_surveys.h"
#include "app/cast/cast.h"
#include "app/chat/chat.h"
#include "app/chat/stickers/stickers.h"
#include "app/danmaku/danmaku.h"
#include "app/library/downloads/downloads.h"
#include "app/library/downloads/pages/downloads_pages.h"
#include "app/library/library.h"
#include "app/library/pages/library_pages.h"
#include "app/me/me.h"
#include "app/player/page/player.h"
#include "app/room/lobby/classic/classic_rooms.h"
#include "app/room/lobby/opening/room_opening.h"
#include "app/room/lobby/room_lobby.h"
#include "app/room/lobby/sharing/room_sharing.h"
#include "app/room/making/room_making.h"
#include "app/room/panels/room_panels.h"
#include "app/room/record/room_record.h"
#include "app/room/reports/room_reports.h"
#include "app/room/session/room_session.h"
#include "app/server_content/activities/activities.h"
#include "app/server_content/announcements/announcements.h"
#include "app/server_content/surveys/surveys.h"
#include "app/settings/pages/settings_pages.h"
#include "app/shell/shell.h"
#include "app/social/couple/couple.h"
#include "app/social/messaging/messaging.h"
#include "app/social/people/people.h"
#include "app/social/reviews/reviews.h"
#include "app/social/social.h"
#include "app/sources/bangumi/bangumi.h"
#include "app/sources/bilibili/bilibili.h"
#include "app/sources/bilibili/pages/bilibili_pages.h"
#include "app/sources/cms/cms.h"
#include "app/sources/cms/pages/cms_pages.h"
#include "app/sources/link_parsing/link_parsing.h"
#include "app/sources/live/live.h"
#include "app/sources/media_server/media_server.h"
#include "app/sources/media_server/pages/media_server_pages.h"
#include "app/sources/netdisk/netdisk.h"
#include "app/sources/netdisk/pages/netdisk_pages.h"
#include "app/sources/plugins/pages/plugins_pages.h"
#include "app/sources/plugins/plugins.h"
#include "app/sources/quark/pages/quark_pages.h"
#include "app/sources/quark/quark.h"
#include "app/sources/quark_browser/quark_browser.h"
#include "app/sources/sniffing/sniffing.h"
#include "app/sources/video_search/video_search.h"
#include "app/sources/webdav/webdav.h"
#include "app/update/update.h"
#include "app/voice_chat/voice_chat.h"

void addFeatures(AppContext& context) {
    addLibrary(context);
    addDownloads(context);
    addSocial(context);
    addPlayer(context);
    addDanmaku(context);
    addCast(context);

    addStickers(context);
    addChat(context);
    addVoiceChat(context);
    addRoomRecord(context);
    addRoomMaking(context);
    addRoomPanels(context);
    addRoomSession(context);
    addRoomLobby(context);
    addRoomOpening(context);
    addRoomSharing(context);
    addClassicRooms(context);
    addRoomReports(context);
    addMessaging(context);
    addReviews(context);
    addPeople(context);
    addCouple(context);
    addLibraryPages(context);
    addDownloadsPages(context);

    addBangumi(context);
    addBilibili(context);
    addBilibiliPages(context);
    addCms(context);
    addCmsPages(context);
    addLinkParsing(context);
    addLive(context);
    addMediaServer(context);
    addMediaServerPages(context);
    addQuark(context);
    addQuarkPages(context);
    addNetdisk(context);
    addNetdiskPages(context);
    addPlugins(context);
    addPluginsPages(context);
    addQuarkBrowser(context);
    addSniffing(context);
    addVideoSearch(context);
    addWebDav(context);
    addAccount(context);
    addSettingsPages(context);
    addUpdate(context);
    addMe(context);
    addActivities(context);
    addAnnouncements(context);
    addSurveys(context);
    addAdminConsole(context);
    addAdminActivities(context);
    addAdminSurveys(context);
    addAdminBots(context);
    addAdminConfiguration(context);
    addAdminReports(context);
    addAdminAnnouncements(context);
    addAdminScreenings(context);
    addAdminStickers(context);
    addAdminAccounts(context);
    addAdminFigures(context);
    addAdminReleases(context);
    addAdminRooms(context);
    addShell(context);
}
