import QtQuick
import QtQuick.Layouts
import Kivora.AdminAccounts
import Kivora.Ui

/// Somebody who has a title, or could get one.
PressableCard {
    id: row

    required property adminUser user
    property bool isSelected: false
    readonly property string name: user.username || "Unknown"

    radius: 16
    pressedRadius: 12
    padding: 12
    color: isSelected ? Theme.secondaryContainer : Theme.surfaceContainerHigh
    accessibleName: name
    Accessible.description: user.title
    Accessible.checkable: true
    Accessible.checked: isSelected

    RowLayout {
        spacing: 12

        Avatar {
            size: 44
            name: row.name
            source: row.user.avatarUrl
        }
        ColumnLayout {
            spacing: 4

            AppText {
                Layout.fillWidth: true
                text: row.name
                font.pixelSize: 15
                font.weight: Font.DemiBold
            }
            AppText {
                Layout.fillWidth: true
                visible: text !== ""
                text: row.user.email
                font: Theme.bodySmall
                color: Theme.onSurfaceVariant
            }
            PillBadge {
                Layout.maximumWidth: parent.width
                visible: text !== ""
                text: row.user.title
            }
        }
        Icon {
            visible: row.isSelected
            name: "check_circle"
            color: Theme.primary
        }
    }
    data: Rectangle {
        anchors.fill: parent
        visible: row.isSelected
        radius: row.radius
        color: "transparent"
        border.width: 2
        border.color: Theme.primary
    }
}
