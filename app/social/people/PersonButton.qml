import QtQuick
import Kivora.People
import Kivora.Ui

/// Somebody in a row of people who were found before.
PressableCard {
    id: button

    required property userSummary person

    radius: 18
    pressedRadius: 14
    padding: 6
    rightPadding: 14
    color: Tones.chip
    accessibleName: "查看 " + person.username + " 的个人主页"

    Item {
        implicitWidth: 24 + 8 + name.implicitWidth
        implicitHeight: 24

        Avatar {
            id: avatar

            size: 24
            name: button.person.username
            source: button.person.avatarUrl
        }
        PersonName {
            id: name

            anchors { left: avatar.right; leftMargin: 8; right: parent.right; verticalCenter: parent.verticalCenter }
            name: button.person.username

            PersonChip {
                visible: button.person.isDeveloper
                iconName: "code"
                isTextShown: false
                text: "开发者"
            }
        }
    }
}
