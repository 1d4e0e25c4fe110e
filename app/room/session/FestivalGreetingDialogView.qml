import QtQuick
import Kivora.Ui

AppDialog {
    id: dialog

    readonly property color ink: "#880E4F"

    preferredWidth: 360
    onAccepted: route.close()
    actions: [
        FilledButton {
            focus: true
            text: "开始浪漫观影"
            onClicked: dialog.route.close()
        }
    ]

    Rectangle {
        width: parent.width
        height: content.height + 48
        radius: 24
        gradient: Gradient {
            GradientStop { position: 0; color: "#FCE4EC" }
            GradientStop { position: 1; color: "#F8BBD0" }
        }

        Column {
            id: content

            x: 20
            y: 24
            width: parent.width - 40
            spacing: 16

            ShapedIcon {
                anchors.horizontalCenter: parent.horizontalCenter
                size: 80
                iconName: "favorite"
                background: "#F06292"
                foreground: "white"
            }
            AppText {
                width: parent.width
                text: "🌹 七夕节快乐 🌹"
                color: dialog.ink
                font.pixelSize: 24
                font.weight: Font.Bold
                horizontalAlignment: Text.AlignHCenter
            }
            AppText {
                width: parent.width
                text: "在这个浪漫的日子里\n愿你和心爱的人一起\n享受美好的观影时光 💕"
                color: dialog.ink
                font.pixelSize: 16
                lineHeight: 1.5
                horizontalAlignment: Text.AlignHCenter
                wrapMode: Text.Wrap
            }
        }
    }
}
