import QtQuick
import QtQuick.Templates as T
import Kivora.Player
import Kivora.Ui

/// What the keys do. A click anywhere closes it.
Rectangle {
    id: root

    /// The VanteloVideoPlayer around it, which uses this file and so cannot be named as its type.
    required property var player
    readonly property bool isShown: player.overlay.isHelpShown
    readonly property var tiles: {
        const hasEpisodes = player.episodes.count > 1
        return [
            [AppStrings.text("空格", "Space"), AppStrings.text("播放/暂停", "Play or pause")],
            [AppStrings.text("左箭头", "Left"), AppStrings.text("后退10秒", "Back 10 s")],
            [AppStrings.text("右箭头", "Right"), AppStrings.text("前进10秒", "Forward 10 s")],
            [AppStrings.text("上箭头", "Up"), AppStrings.text("增加音量", "Louder")],
            [AppStrings.text("下箭头", "Down"), AppStrings.text("减少音量", "Quieter")],
            ["Ctrl+F", AppStrings.text("全屏切换", "Full screen")],
            ["ESC", AppStrings.text("退出全屏", "Leave full screen")],
            ["Ctrl+M", AppStrings.text("静音切换", "Mute")],
            ["Ctrl+L", AppStrings.text("锁定播放器", "Lock the player")],
            ["Ctrl+S", AppStrings.text("设置面板", "Settings")],
            ["Ctrl+B", AppStrings.text("增加亮度", "Brighter")],
            ["Ctrl+D", AppStrings.text("减少亮度", "Darker")],
            ["Ctrl+H", AppStrings.text("显示/隐藏帮助", "Show or hide this")],
            ["Ctrl+1-5", AppStrings.text("设置播放速度", "Playback speed")],
            player.showChatToggle && ["Ctrl+C", AppStrings.text("切换聊天栏", "Chat")],
            hasEpisodes && ["Ctrl+E", AppStrings.text("剧集列表", "Episodes")],
            hasEpisodes && ["Ctrl+N", AppStrings.text("下一集", "Next episode")],
            hasEpisodes && ["Ctrl+P", AppStrings.text("上一集", "Previous episode")]
        ].filter(tile => tile)
    }

    color: PlayerColours.shade(0.85)
    opacity: isShown ? 1 : 0
    visible: opacity > 0
    onIsShownChanged: DoubleClickGuard.swallowSecondPress()
    Behavior on opacity { NumberAnimation { duration: Theme.durationMedium } }

    MouseArea {
        anchors.fill: parent
        hoverEnabled: true
        onClicked: root.player.overlay.toggleShortcutHelp()
        onWheel: wheel => wheel.accepted = true
    }
    Flickable {
        // Below the window's own buttons.
        readonly property real room: parent.height - root.player.topInset - 32
        anchors.horizontalCenter: parent.horizontalCenter
        y: root.player.topInset + 16 + (room - height) / 2
        width: Math.min(parent.width - 32, 760)
        height: Math.min(room, contentHeight)
        contentHeight: column.implicitHeight
        interactive: contentHeight > height
        clip: interactive
        T.ScrollBar.vertical: AppScrollBar { color: PlayerColours.content }

        Column {
            id: column
            width: parent.width
            spacing: 24

            AppText {
                anchors.horizontalCenter: parent.horizontalCenter
                text: AppStrings.text("键盘快捷键", "Keyboard shortcuts")
                color: PlayerColours.content
                font.pixelSize: 24
                font.weight: Font.Bold
            }
            Rectangle {
                anchors.horizontalCenter: parent.horizontalCenter
                width: Math.min(parent.width, 440)
                height: note.implicitHeight + 24
                radius: Theme.radiusMedium
                color: Qt.alpha(PlayerColours.accent, 0.12)
                border.color: Qt.alpha(PlayerColours.accent, 0.5)

                Column {
                    id: note
                    anchors { left: parent.left; right: parent.right; margins: 16; verticalCenter: parent.verticalCenter }
                    spacing: 6
                    AppText {
                        width: parent.width
                        horizontalAlignment: Text.AlignHCenter
                        text: AppStrings.text("💡 快捷键使用说明", "💡 How to use them")
                        color: PlayerColours.content
                        font.pixelSize: 14
                        font.weight: Font.Bold
                    }
                    AppText {
                        width: parent.width
                        horizontalAlignment: Text.AlignHCenter
                        wrapMode: Text.Wrap
                        lineHeight: 1.3
                        text: AppStrings.text("• 箭头键和空格键：直接使用\n• 字母键功能：需要按住 Ctrl 键\n• 快捷键只在没有文本输入框获得焦点时生效",
                                              "• Arrows and Space work by themselves\n• Letters need the Ctrl key\n• They rest while you type into a text field")
                        color: Qt.alpha(PlayerColours.content, 0.85)
                        font.pixelSize: 13
                    }
                }
            }
            Grid {
                anchors.horizontalCenter: parent.horizontalCenter
                columns: Math.max(1, Math.floor((column.width + columnSpacing) / (120 + columnSpacing)))
                columnSpacing: 24
                rowSpacing: 16
                Repeater {
                    model: root.tiles
                    Column {
                        id: tile
                        required property var modelData
                        width: 120
                        spacing: 6
                        Rectangle {
                            anchors.horizontalCenter: parent.horizontalCenter
                            width: Math.max(40, key.implicitWidth + 20)
                            height: 30
                            radius: 6
                            color: Qt.alpha(PlayerColours.content, 0.18)
                            AppText {
                                id: key
                                anchors.centerIn: parent
                                text: tile.modelData[0]
                                color: PlayerColours.content
                                font.pixelSize: 13
                                font.weight: Font.Bold
                            }
                        }
                        AppText {
                            width: parent.width
                            horizontalAlignment: Text.AlignHCenter
                            text: tile.modelData[1]
                            color: Qt.alpha(PlayerColours.content, 0.8)
                            font.pixelSize: 12
                        }
                    }
                }
            }
            AppText {
                anchors.horizontalCenter: parent.horizontalCenter
                text: AppStrings.text("点击任意位置关闭此帮助", "Click anywhere to close this")
                color: PlayerColours.quietContent
                font.pixelSize: 13
            }
        }
    }
}
