import QtQuick
import Kivora.Ui

/// A small mark behind a name. With an icon alone, `text` is what screen readers say.
Rectangle {
    id: chip

    required property string text
    property string iconName
    property bool isTextShown: true
    property color textColor: Theme.onSecondaryContainer

    implicitWidth: row.width + (isTextShown ? 12 : 4)
    implicitHeight: 16
    radius: 4
    color: Theme.secondaryContainer
    Accessible.role: Accessible.StaticText
    Accessible.name: text

    Row {
        id: row

        anchors.centerIn: parent
        spacing: 2

        Icon {
            anchors.verticalCenter: parent.verticalCenter
            visible: chip.iconName !== ""
            name: chip.iconName
            size: 10
            color: chip.textColor
        }
        AppText {
            visible: chip.isTextShown
            text: chip.text
            font.pixelSize: 10
            font.weight: Font.DemiBold
            color: chip.textColor
            Accessible.ignored: true
        }
    }
}
