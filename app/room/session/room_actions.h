#pragma once

#include "app/core/notices.h"
#include "app/room/session/owner_operations.h"

/// What the room's controls change on the service: its name, who may see it, its playlist.
class RoomActions : public QObject {
    Q_OBJECT
    QML_ELEMENT
    QML_UNCREATABLE("Part of a room page")

public:
    RoomActions(ApiClient& api, AuthSession& session, Navigator& navigator, Notices& notices,
                RoomChannel& channel, RoomState& state, RoomPlayer& player, OwnerOperations& owner);

    /// Making it public asks first.
    Q_INVOKABLE void setRoomPrivacy(bool isPrivate) { changePrivacy(isPrivate); }
    Q_INVOKABLE void openRenameDialog() { askForName(); }
    Q_INVOKABLE void openReportDialog();
    Q_INVOKABLE void openMembersPage();
    /// Gets friends into the room.
    Q_INVOKABLE void openSharePanel();
    /// What plays now, on a television.
    Q_INVOKABLE void openCastDialog();
    /// Only for the owner.
    Q_INVOKABLE void openPlaylistEditor() { editPlaylist(); }

private:
    Task<> changePrivacy(bool isPrivate);
    Task<> savePrivacy(bool isPrivate);
    Task<> askForName();
    Task<> renameRoom(QString name);
    /// What could not be saved comes back into the editor.
    Task<> editPlaylist(Json unsaved = Json::array());
    Task<> savePlaylist(Json playlist, int index);
    void takeRefreshedRoom(const Json& room, int index);

    ApiClient& api_;
    AuthSession& session_;
    Navigator& navigator_;
    Notices& notices_;
    RoomChannel& channel_;
    RoomState& state_;
    RoomPlayer& player_;
    OwnerOperations& owner_;
};
