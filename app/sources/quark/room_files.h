#pragma once

#include "app/sources/quark/quark_drive_client.h"

/// A room asks the drive for all its files in the name of one account. Fails when those that it has, named as
/// in its "base_url", belong to another one than who is signed in here.
Task<> mustOwnRoomFiles(QuarkDriveClient& drive, QStringList sources);
