import QtQuick
import Kivora.People
import Kivora.Ui

/// Somebody in a grid: the face with the name below.
PressableCard {
    id: tile

    required property userSummary person

    radius: 16
    pressedRadius: 12
    padding: 6
    accessibleName: "查看 " + person.username + " 的个人主页"

    Item {
        Column {
            anchors.centerIn: parent
            width: parent.width
            spacing: 4

            Avatar {
                anchors.horizontalCenter: parent.horizontalCenter
                size: 44
                name: tile.person.username
                source: tile.person.avatarUrl

                PersonChip {
                    anchors { right: parent.right; bottom: parent.bottom; margins: -2 }
                    visible: tile.person.isDeveloper
                    radius: 8
                    iconName: "code"
                    isTextShown: false
                    text: "开发者"
                }
            }
            AppText {
                width: parent.width
                text: tile.person.username
                horizontalAlignment: Text.AlignHCenter
                wrapMode: Text.Wrap
                maximumLineCount: 2
                font.pixelSize: 12
                Accessible.ignored: true
            }
        }
    }
}
