import QtQuick
import Kivora.Me
import Kivora.Ui

/// Whether the person has checked in today. Until somebody knows better they have not.
Rectangle {
    id: pill

    readonly property bool isDone: CheckIn.isDone ?? false
    readonly property color ink: isDone ? "#4CAF50" : "#FF9800"
    readonly property string text: isDone ? AppStrings.text("已签到", "Checked In") : AppStrings.text("去签到", "Go Check In")

    implicitWidth: label.implicitWidth + 18
    implicitHeight: label.implicitHeight + 6
    radius: 10
    color: Qt.alpha(ink, 0.1)

    Row {
        id: label

        anchors.centerIn: parent
        spacing: 4

        Icon {
            anchors.verticalCenter: parent.verticalCenter
            visible: pill.isDone
            name: "check"
            size: 14
            color: pill.ink
        }
        AppText {
            text: pill.text
            color: pill.ink
            font.pixelSize: 12
            font.weight: Font.Bold
        }
    }
}
