import QtQuick
import Kivora.Player
import Kivora.Ui

/// What went wrong, what helps, and another try.
Rectangle {
    id: root

    required property VanteloVideoPlayerState player

    color: PlayerColours.shade(0.8)

    Column {
        anchors.centerIn: parent
        width: Math.min(parent.width - 48, 420)
        spacing: 12

        Icon {
            anchors.horizontalCenter: parent.horizontalCenter
            name: "cloud_off"
            size: 48
            color: PlayerColours.quietContent
        }
        AppText {
            width: parent.width
            horizontalAlignment: Text.AlignHCenter
            wrapMode: Text.Wrap
            text: root.player.opening.error
            color: PlayerColours.content
            font: Theme.titleMedium
        }
        AppText {
            width: parent.width
            visible: root.player.opening.canRetry
            horizontalAlignment: Text.AlignHCenter
            wrapMode: Text.Wrap
            text: root.player.allowEpisodeSwitch
                  ? AppStrings.text("可以再试一次；还是不行的话，换一集或换一个播放源。",
                                    "Try once more. If that does not help, choose another episode or source.")
                  : AppStrings.text("可以再试一次；还是不行的话，请稍后再来。",
                                    "Try once more. If that does not help, come back later.")
            color: PlayerColours.quietContent
            font: Theme.bodyMedium
        }
        Item { width: 1; height: 4 }
        FilledButton {
            visible: root.player.opening.canRetry
            anchors.horizontalCenter: parent.horizontalCenter
            text: AppStrings.text("重试", "Try again")
            iconName: "refresh"
            ringColor: PlayerColours.content
            focusPolicy: Qt.TabFocus
            onClicked: root.player.retry()

            FirstChoice {}
        }
    }
}
