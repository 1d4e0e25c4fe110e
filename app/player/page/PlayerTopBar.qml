import QtQuick
import Kivora.Player
import Kivora.Ui

/// Where one is and the way back.
Item {
    id: root

    required property VanteloVideoPlayerState player
    signal backPressed()

    implicitHeight: Math.max(52, titles.implicitHeight + 12)

    PlayerOverlayButton {
        id: backButton
        x: 12
        anchors.verticalCenter: parent.verticalCenter
        visible: root.player.showBackButton
        iconName: "arrow_back"
        iconSize: 22
        text: root.player.isFullscreen ? AppStrings.text("退出全屏", "Leave full screen") : AppStrings.text("返回", "Back")
        onClicked: root.backPressed()
    }
    Column {
        id: titles
        anchors {
            left: backButton.visible ? backButton.right : parent.left
            leftMargin: backButton.visible ? 4 : 16
            right: parent.right
            rightMargin: 16
            verticalCenter: parent.verticalCenter
        }
        visible: root.player.showTitle
        spacing: 2

        AppText {
            width: parent.width
            text: root.player.title
            color: PlayerColours.content
            font.pixelSize: 15
            font.weight: Font.DemiBold
            wrapMode: Text.Wrap
            maximumLineCount: 2
        }
        AppText {
            width: parent.width
            visible: text !== ""
            text: root.player.episodes.episodeLine
            color: Qt.alpha(PlayerColours.content, 0.72)
            font.pixelSize: 12
        }
    }
}
