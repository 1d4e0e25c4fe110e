import QtQuick
import Kivora.Ui

/// Marks a room that everybody can find.
Rectangle {
    implicitWidth: content.width + 12
    implicitHeight: content.height + 4
    radius: 6
    color: Qt.alpha(Theme.primary, 0.14)

    Row {
        id: content

        anchors.centerIn: parent
        spacing: 3

        Icon {
            anchors.verticalCenter: parent.verticalCenter
            name: "public"
            size: 11
            color: Theme.primary
        }
        AppText {
            text: "公开"
            color: Theme.primary
            font.pixelSize: 10
            font.weight: Font.Bold
        }
    }
}
