#include "app/startup/features.h"

#include "app/account/account.h"
#include "app/library/library.h"
#include "app/library/pages/library_pages.h"
#include "app/chat/chat.h"
#include "app/chat/stickers/stickers.h"
#include "app/cast/cast.h"
#include "app/danmaku/danmaku.h"
#include "app/player/page/player.h"
#include "app/room/session/room_session.h"
#include "app/room/panels/room_panels.h"
#include "app/settings/pages/settings_pages.h"
#include "app/shell/shell.h"
#include "app/sources/bilibili/bilibili.h"
#include "app/update/update.h"
#include "app/voice_chat/voice_chat.h"

void addFeatures(AppContext& context) {
    addLibrary(context);
    addPlayer(context);
    addLibraryPages(context);
    addDanmaku(context);
    addRoomPanels(context);
    addAccount(context);
    addSettingsPages(context);
    addUpdate(context);
    addBilibili(context);
    addStickers(context);
    addChat(context);
    addRoomSession(context);
    addCast(context);
    addVoiceChat(context);
    addShell(context);
}
