import QtQuick
import Kivora.Ui

/// Says that somebody looks after the service.
Rectangle {
    readonly property color ink: "#3F51B5"

    implicitWidth: label.implicitWidth + 16
    implicitHeight: label.implicitHeight + 6
    radius: height / 2
    // Its colour could not be read on the picture behind it.
    color: Qt.tint("white", Qt.alpha(ink, 0.1))

    Row {
        id: label

        anchors.centerIn: parent
        spacing: 4

        Icon {
            anchors.verticalCenter: parent.verticalCenter
            name: "admin_panel_settings"
            size: 14
            color: parent.parent.ink
        }
        AppText {
            text: "管理员"
            font: Theme.labelSmall
            color: parent.parent.ink
        }
    }
}
