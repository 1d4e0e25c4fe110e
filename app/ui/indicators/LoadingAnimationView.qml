import QtQuick
import Kivora.Settings
import Kivora.Ui

/// The loading animation that the person chose, with the line of text under it. It is made for black
/// surfaces, such as a player's; on a page of the theme set textColor.
Column {
    id: root

    property color textColor: "white"

    spacing: 0
    Accessible.role: Accessible.Animation
    Accessible.name: LoadingAnimationProvider.text

    Item {
        width: 150
        height: 150
        anchors.horizontalCenter: parent.horizontalCenter

        AnimationPlayer {
            id: player
            anchors.fill: parent
            source: LoadingAnimationProvider.assetUrl(LoadingAnimationProvider.assetPath)
            still: Motion.isReduced
        }
        LoadingSpinner {
            visible: player.status === AnimationPlayer.Error
            size: 150
            label: AppStrings.text("加载中", "Loading")
        }
    }
    AppText {
        anchors.horizontalCenter: parent.horizontalCenter
        visible: LoadingAnimationProvider.showText
        text: LoadingAnimationProvider.text
        color: root.textColor
        font.pixelSize: 14
        font.weight: Font.Medium
        Accessible.ignored: true
    }
}
