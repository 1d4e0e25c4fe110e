import QtQuick
import Kivora.Ui

/// What there is to know about a review besides its text: an icon and a word.
Rectangle {
    id: mark

    required property string iconName
    required property string text
    property color tint: Theme.onSurfaceVariant

    implicitWidth: row.implicitWidth + 16
    implicitHeight: row.implicitHeight + 8
    radius: height / 2
    color: Qt.alpha(tint, 0.12)

    Row {
        id: row

        anchors.centerIn: parent
        spacing: 5

        Icon {
            anchors.verticalCenter: parent.verticalCenter
            name: mark.iconName
            size: 13
            color: mark.tint
        }
        AppText {
            text: mark.text
            color: mark.tint
            font.pixelSize: 12
            font.weight: Font.DemiBold
        }
    }
}
