import QtQuick
import Kivora.Player
import Kivora.Ui

/// Comments over the video: on or off, whether they are there, and their settings.
Row {
    id: root

    /// The VanteloVideoPlayer around it.
    required property VanteloVideoPlayerState player
    property bool isBig: false
    readonly property string status: player.danmakuLoading ? "" : player.danmakuStatusText

    function has(part: string): bool { return status.includes(part) }

    leftPadding: 10
    spacing: 4

    PlayerButton {
        id: chip
        anchors.verticalCenter: parent.verticalCenter
        width: 30
        height: 24
        text: root.player.danmakuEnabled ? AppStrings.text("关闭弹幕", "Hide the comments") : AppStrings.text("开启弹幕", "Show the comments")
        onClicked: root.player.danmakuToggle()

        background: PlayerButtonBack {
            control: chip
            radius: 6
            color: root.player.danmakuEnabled ? PlayerColours.accent : "transparent"
            border.width: root.player.danmakuEnabled ? 0 : 1
            border.color: PlayerColours.quietContent
        }
        contentItem: Item {
            AppText {
                anchors.centerIn: parent
                visible: !root.player.danmakuLoading
                text: "弹"
                color: root.player.danmakuEnabled ? PlayerColours.onAccent : PlayerColours.quietContent
                font.pixelSize: 13
                font.weight: Font.DemiBold
            }
            ProgressRing {
                anchors.centerIn: parent
                visible: root.player.danmakuLoading
                size: 14
                color: root.player.danmakuEnabled ? PlayerColours.onAccent : PlayerColours.content
            }
        }
        AppToolTip {
            text: chip.text
            visible: chip.hovered
        }
    }
    PlayerOverlayButton {
        anchors.verticalCenter: parent.verticalCenter
        visible: root.isBig
        size: 34
        iconSize: 20
        iconName: "tune"
        text: AppStrings.text("弹幕设置", "Comment settings")
        onClicked: root.player.danmakuSettings()
    }
    Item {
        anchors.verticalCenter: parent.verticalCenter
        visible: root.status !== ""
        width: words.visible ? words.x + words.width : 15
        height: 30
        Icon {
            id: sign
            anchors.verticalCenter: parent.verticalCenter
            size: 15
            name: root.has("已加载") || root.has("成功") ? "check_circle" : root.has("暂无") || root.has("未匹配") ? "info" : "error"
            color: name === "check_circle" ? PlayerColours.accent
                 : name === "info" ? Qt.alpha(PlayerColours.content, 0.7) : PlayerColours.warning
        }
        AppText {
            id: words
            x: 19
            anchors.verticalCenter: parent.verticalCenter
            width: Math.min(180, implicitWidth)
            visible: root.isBig
            text: root.status
            color: Qt.alpha(PlayerColours.content, 0.75)
            font.pixelSize: 11
            wrapMode: Text.Wrap
            maximumLineCount: 2
            elide: Text.ElideRight
        }
        HoverHandler { id: hover }
        AppToolTip {
            text: root.status
            visible: hover.hovered
        }
    }
}
