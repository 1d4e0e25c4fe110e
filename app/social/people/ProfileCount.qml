import QtQuick
import QtQuick.Templates as T
import Kivora.Ui

/// How many follow, or are followed; pressed, it shows who.
T.AbstractButton {
    id: button

    required property real count
    required property string label

    text: label + " " + count
    horizontalPadding: 6
    implicitWidth: implicitContentWidth + leftPadding + rightPadding
    implicitHeight: 28
    hoverEnabled: true
    focusPolicy: Qt.StrongFocus
    Accessible.name: text

    EnterPresses {}
    HandCursor {}

    background: Rectangle {
        radius: 8
        color: "transparent"

        StateLayer {
            control: button
            radius: parent.radius
            color: "white"
        }
        FocusRing {
            control: button
            radius: parent.radius + 3
            border.color: "white"
        }
    }
    contentItem: Item {
        implicitWidth: number.implicitWidth + 5 + caption.implicitWidth

        AppText {
            id: number

            anchors.verticalCenter: parent.verticalCenter
            text: button.count
            color: "white"
            font.pixelSize: 17
            font.weight: Font.Bold
        }
        AppText {
            id: caption

            anchors { left: number.right; leftMargin: 5; baseline: number.baseline }
            text: button.label
            color: Qt.alpha("white", 0.8)
            font.pixelSize: 12
        }
    }
}
