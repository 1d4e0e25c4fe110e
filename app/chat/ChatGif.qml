import QtQuick
import Kivora.Chat
import Kivora.Ui

/// A sticker in a chat. It moves while it can be seen.
Item {
    id: gif

    required property string source
    required property ChatColours colours

    readonly property bool hasFailed: source === "" || player.status === AnimationPlayer.Error

    /// In the size of the chat that it stands in.
    required property size size
    implicitWidth: size.width
    implicitHeight: size.height
    layer.enabled: player.status === AnimationPlayer.Ready
    layer.effect: RoundedLayer { radius: 8 }
    Accessible.role: Accessible.Graphic
    Accessible.name: "GIF"

    AnimationPlayer {
        id: player

        anchors.fill: parent
        source: gif.source
        fillMode: AnimationPlayer.PreserveAspectCrop
        still: Motion.isReduced
    }
    Rectangle {
        anchors.fill: parent
        visible: player.status !== AnimationPlayer.Ready
        radius: 8
        color: gif.colours.tint

        ProgressRing {
            anchors.centerIn: parent
            visible: player.status === AnimationPlayer.Loading
            size: 20
            color: gif.colours.quietText
        }
        Column {
            anchors.centerIn: parent
            visible: gif.hasFailed
            spacing: 4

            Icon {
                anchors.horizontalCenter: parent.horizontalCenter
                name: "broken_image"
                size: 22
                color: gif.colours.quietText
            }
            AppText {
                text: "GIF加载失败"
                font.pixelSize: 11
                color: gif.colours.quietText
            }
        }
    }
}
