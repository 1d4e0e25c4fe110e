import QtQuick
import Kivora.SettingsPages
import Kivora.Ui

/// The client in miniature, in colours of its own.
Rectangle {
    id: mockup

    required property var colours
    property color accent: colours.accent
    property color text: colours.text
    property color card: colours.card

    component Fade: ColorAnimation { duration: Theme.durationLong }

    implicitWidth: 136
    implicitHeight: 168
    radius: 20
    color: colours.surface
    border { width: 2; color: accent }
    Behavior on color { Fade {} }
    Behavior on accent { Fade {} }
    Behavior on text { Fade {} }
    Behavior on card { Fade {} }

    SoftShadow { radius: mockup.radius }

    Rectangle {
        x: 16
        y: 18
        width: 46
        height: 8
        radius: 4
        color: mockup.text
    }
    Rectangle {
        x: 16
        y: 38
        width: parent.width - 32
        height: 46
        radius: 10
        color: mockup.card

        Rectangle {
            anchors { right: parent.right; top: parent.top; margins: 7 }
            width: 20
            height: 12
            radius: 6
            color: mockup.accent
        }
    }
    Rectangle {
        x: 16
        y: 96
        width: parent.width - 32
        height: 7
        radius: 3.5
        color: mockup.accent
    }
    Rectangle {
        x: 16
        y: 110
        width: 0.6 * (parent.width - 32)
        height: 7
        radius: 3.5
        color: mockup.text
        opacity: 0.4
    }
    Rectangle {
        anchors { left: parent.left; right: parent.right; bottom: parent.bottom; margins: 12 }
        height: 22
        radius: 11
        color: mockup.card

        Rectangle {
            anchors.centerIn: parent
            width: 12
            height: 12
            radius: 6
            color: mockup.accent
        }
    }
}
