#pragma once

class AppContext;

/// Reports about rooms: the dialog that sends one, and the page of one's own.
void addRoomReports(AppContext& context);
