#pragma once

#include "app/core/app_context.h"
#include "platform/async/task.h"
#include "platform/http/http_headers.h"
#include "platform/text/json.h"

/// A room for one video, as the lobby's own forms make it.
struct NewRoom {
    QString name;
    QString videoUrl;
    bool isPrivate = true;
    QString cover;
    int maxMembers = 10;

    Json body() const;
};
/// The service tells the lobby's own requests by this.
HttpHeaders clientPlatformHeaders();

/// What the dialog that follows says; by default that of the new home.
struct RoomCreatedTexts {
    QString title = QStringLiteral("房间开好了");
    QString message = QStringLiteral("把邀请消息发给 TA，输入房间码就能一起看：");
    /// The classic home's notices are plain.
    bool isClassic = false;
    /// The dialog copies the bare code too, and has a button to leave it.
    bool hasMoreActions = false;
};

/// Makes the room behind a progress dialog, shows its code, and leads into it when the person wants to.
/// Null when there could be none, which the person has been told.
Task<Json> createRoomAndEnter(AppContext& context, NewRoom room, RoomCreatedTexts texts = {});
/// The same for one of the videos that the service offers to begin with. One without an address makes
/// nothing.
Task<> createRoomFromStarterEntry(AppContext& context, QVariantMap entry, RoomCreatedTexts texts = {});
/// Ends when the person has left the dialog, and the room if they entered it.
Task<> showRoomCreatedDialog(AppContext& context, Json room, RoomCreatedTexts texts = {});

/// The videos that the service offers to begin with, each with "name", "desc", "url" and "cover".
QVariantList starterEntries(const AppContext& context);
