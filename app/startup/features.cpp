#include "app/startup/features.h"

#include "app/account/account.h"
#include "app/cast/cast.h"
#include "app/danmaku/danmaku.h"
#include "app/player/page/player.h"
#include "app/room/panels/room_panels.h"
#include "app/settings/pages/settings_pages.h"
#include "app/shell/shell.h"
#include "app/sources/bilibili/bilibili.h"
#include "app/update/update.h"
#include "app/voice_chat/voice_chat.h"

void addFeatures(AppContext& context) {
    addPlayer(context);
    addDanmaku(context);
    addRoomPanels(context);
    addAccount(context);
    addSettingsPages(context);
    addUpdate(context);
    addBilibili(context);
    addCast(context);
    addVoiceChat(context);
    addShell(context);
}
