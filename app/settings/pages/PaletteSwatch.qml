import QtQuick
import QtQuick.Templates as T
import Kivora.Settings
import Kivora.Ui

/// One of the colours that all others are made from.
T.AbstractButton {
    id: swatch

    required property var seed
    readonly property bool isCurrent: Qt.colorEqual(ThemeProvider.primaryColor, seed.colour)

    implicitHeight: 56
    hoverEnabled: true
    focusPolicy: Qt.StrongFocus
    Accessible.role: Accessible.RadioButton
    Accessible.name: seed.name + "主题色"
    Accessible.checkable: true
    Accessible.checked: isCurrent
    onClicked: ThemeProvider.primaryColor = seed.colour

    EnterPresses {}

    contentItem: Item {
        Rectangle {
            anchors.centerIn: parent
            width: 52
            height: 52
            radius: 26
            color: "transparent"
            border { width: 3; color: swatch.seed.colour }
            opacity: swatch.isCurrent ? 1 : 0
            Behavior on opacity { NumberAnimation { duration: Theme.durationMedium } }
        }
        Rectangle {
            anchors.centerIn: parent
            width: 40
            height: 40
            radius: 20
            color: swatch.seed.colour
            scale: swatch.down ? 0.92 : swatch.hovered && !swatch.isCurrent ? 1.08 : 1
            Behavior on scale { NumberAnimation { duration: Theme.durationMedium; easing: Theme.curveOut } }

            Repeater {
                model: 3

                Rectangle {
                    required property int index

                    anchors { fill: parent; margins: -index - 1; topMargin: 1 - index; bottomMargin: -index - 3 }
                    z: -1
                    radius: width / 2
                    color: swatch.seed.colour
                    opacity: 0.14
                }
            }
            Icon {
                anchors.centerIn: parent
                name: "check"
                size: 22
                color: swatch.seed.checkColour
                scale: swatch.isCurrent ? 1 : 0
                Behavior on scale { NumberAnimation { duration: Theme.durationMedium; easing: Theme.curveOut } }
            }
            FocusRing {
                control: swatch
                radius: 29
            }
        }
    }
    AppToolTip {
        text: swatch.seed.name
        visible: swatch.hovered && !swatch.down
    }
}
