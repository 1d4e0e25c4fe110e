#pragma once

#include "app/sources/quark/quark_drive_client.h"

/// What everybody in a room of the drive gets, as a SourceRoom takes it: without the cookie nothing plays.
inline const QString secretOfDrive = QStringLiteral("你的网盘登录状态");

/// A room asks the drive for all its files in the name of one account. Fails when those that it has, named as
/// in its "base_url", belong to another one than who is signed in here.
Task<> mustOwnRoomFiles(QuarkDriveClient& drive, QStringList sources);
