#pragma once

#include "app/core/app_context.h"
#include "platform/async/task.h"

struct FolderForRoom {
    QString path;
    /// Empty for the folder that the person is in.
    QString name;
};
/// Makes a room of the videos of a folder of the current account, after the person has chosen among them.
Task<> createRoomFromFolder(AppContext& context, FolderForRoom folder);
