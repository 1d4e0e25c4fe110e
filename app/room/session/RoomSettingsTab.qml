import QtQuick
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

    contentHeight: content.height + 32
    boundsBehavior: Flickable.StopAtBounds
    clip: true

    Column {
        id: content

        x: 16
        y: 16
        width: tab.width - 32
        spacing: 20

        SegmentedList {
            width: parent.width

            ActionTile {
                title: "房间公告"
                subtitle: "房号 " + tab.room.roomCode
                iconName: "campaign"
                onClicked: tab.infoWanted()

                Icon {
                    name: "chevron_right"
                    size: 20
                    color: Theme.onSurfaceVariant
                }
            }
            ActionTile {
                visible: Navigator.knows("RoomSharePanel")
                title: "分享房间"
                subtitle: "把房间码发给朋友"
                iconName: "share"
                onClicked: tab.page.actions.openSharePanel()

                Icon {
                    name: "chevron_right"
                    size: 20
                    color: Theme.onSurfaceVariant
                }
            }
            ActionTile {
                visible: tab.room.isOwner && Navigator.knows("RoomPlaylistEditor")
                title: "编辑播放列表"
                subtitle: tab.room.episodes.length + " 集"
                iconName: "playlist_play"
                onClicked: tab.page.actions.openPlaylistEditor()

                Icon {
                    name: "chevron_right"
                    size: 20
                    color: Theme.onSurfaceVariant
                }
            }
            SwitchTile {
                visible: tab.room.isOwner
                title: "私密房间"
                subtitle: "只有收到房号的人能进来"
                iconName: "lock"
                isOn: tab.room.isPrivate
                onSwitched: value => tab.page.actions.setRoomPrivacy(value)
            }
        }
        SegmentedList {
            width: parent.width

            SwitchTile {
                visible: !tab.room.isOwner
                title: "自动同步进度"
                subtitle: "跟随房主的播放进度"
                iconName: "sync"
                isOn: tab.room.autoSyncEnabled
                onSwitched: value => tab.page.setAutoSync(value)
            }
            SliderTile {
                visible: !tab.room.isOwner && tab.room.autoSyncEnabled
                title: "同步容差"
                subtitle: "相差超过这么多时才调整"
                from: 1
                to: 10
                value: tab.room.syncToleranceSeconds
                valueText: value + " 秒"
                onMoved: value => tab.page.setSyncTolerance(value)
            }
            SwitchTile {
                title: "显示系统消息"
                subtitle: "谁来了、谁走了、房主做了什么"
                iconName: "notifications"
                isOn: tab.room.showsSystemMessages
                onSwitched: value => tab.page.setShowsSystemMessages(value)
            }
            SwitchTile {
                title: "聊天弹幕"
                subtitle: "大家说的话从画面上飘过"
                iconName: "subtitles"
                isOn: tab.page.showsBullets
                onSwitched: value => tab.page.showsBullets = value
            }
        }
        SegmentedList {
            width: parent.width

            RoomBotSection { bot: tab.page.bot }
            RoomSpeechSection { speech: tab.page.speech }
            ActionTile {
                visible: Navigator.knows("RoomCastDialog")
                title: "投屏"
                subtitle: "在电视上播放这部影片"
                iconName: "cast"
                onClicked: tab.page.actions.openCastDialog()

                Icon {
                    name: "chevron_right"
                    size: 20
                    color: Theme.onSurfaceVariant
                }
            }
            ActionTile {
                visible: Navigator.knows("ReactionEmojiEditorPage")
                title: "互动表情"
                subtitle: "选择自己常用的表情"
                iconName: "add_reaction"
                onClicked: Navigator.show("ReactionEmojiEditorPage")

                Icon {
                    name: "chevron_right"
                    size: 20
                    color: Theme.onSurfaceVariant
                }
            }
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
