#pragma once

class AppContext;

/// "BotAdminPage", where administrators set up the bots of the rooms.
void addAdminBots(AppContext& context);
