import QtQuick
import QtQuick.Templates as T
import Kivora.Core
import Kivora.RoomPanels
import Kivora.RoomSession
import Kivora.Ui
import Kivora.VoiceChat

/// What one can set about a room. The panels of other features join it by their names.
Flickable {
    id: tab

    required property RoomPage page
    readonly property RoomState room: page.state

    signal infoWanted

    component ActionWithMore: ActionTile {
        Icon {
            name: "chevron_right"
            size: 20
            color: Theme.onSurfaceVariant
        }
    }

    contentHeight: content.height + 32
    boundsBehavior: Flickable.StopAtBounds
    T.ScrollBar.vertical: AppScrollBar {}
    clip: true

    Column {
        id: content

        x: 16
        y: 16
        width: tab.width - 32
        spacing: 20

        RoomPanelSection {
            width: parent.width
            title: "房间"

            ActionWithMore {
                title: "房间公告"
                subtitle: "房号 " + tab.room.roomCode
                iconName: "campaign"
                onClicked: tab.infoWanted()
            }
            ActionWithMore {
                visible: Navigator.knows("RoomSharePanel")
                title: "分享房间"
                subtitle: "把房间码发给朋友"
                iconName: "share"
                onClicked: tab.page.actions.openSharePanel()
            }
            ActionWithMore {
                visible: tab.room.isOwner && Navigator.knows("RoomPlaylistEditor")
                title: "编辑播放列表"
                subtitle: tab.room.episodes.length + " 集"
                iconName: "playlist_play"
                onClicked: tab.page.actions.openPlaylistEditor()
            }
            SwitchTile {
                // Where there are no public rooms, a private one stays private.
                visible: tab.room.isOwner && (!tab.room.isPrivate || AppConfigProvider.revision >= 0
                                              && AppConfigProvider.isFeatureEnabled("public_rooms"))
                title: "私密房间"
                subtitle: "只有收到房号的人能进来"
                iconName: "lock"
                isOn: tab.room.isPrivate
                onSwitched: value => tab.page.actions.setRoomPrivacy(value)
            }
            ActionWithMore {
                visible: Navigator.knows("RoomCastDialog")
                title: "投屏"
                subtitle: "在电视上播放这部影片"
                iconName: "cast"
                onClicked: tab.page.actions.openCastDialog()
            }
        }
        RoomSettingsPanel {
            width: parent.width
            page: tab.page
        }
        RoomPanelSection {
            width: parent.width
            title: "房间 Bot"

            RoomBotSection { bot: tab.page.bot }
        }
        VoicePanelView {
            width: parent.width
            voice: tab.page.voice
        }
        RoomBackgroundSection {
            width: parent.width
            background: tab.page.background
        }
    }
}
