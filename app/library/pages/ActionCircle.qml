import QtQuick
import QtQuick.Templates as T
import Kivora.Ui

/// One of the things that can be done with a video: a round button with its name below.
T.AbstractButton {
    id: action

    required property string iconName
    property bool isPrimary: false
    property color iconColour: isPrimary ? Theme.onPrimary : Theme.onSurfaceVariant

    implicitWidth: 72
    implicitHeight: 60 + 6 + caption.implicitHeight
    hoverEnabled: true
    Accessible.name: text

    EnterPresses {}

    contentItem: Item {
        Rectangle {
            id: circle

            anchors.horizontalCenter: parent.horizontalCenter
            width: 60
            height: 60
            radius: 30
            color: action.isPrimary ? Theme.primary : Tones.strongCard

            Icon {
                anchors.centerIn: parent
                name: action.iconName
                size: 28
                color: action.iconColour
            }
            StateLayer {
                control: action
                radius: circle.radius
                color: action.iconColour
            }
            FocusRing {
                control: action
                radius: circle.radius + 3
            }
        }
        AppText {
            id: caption

            anchors { top: circle.bottom; topMargin: 6 }
            width: parent.width
            text: action.text
            font.pixelSize: 12
            wrapMode: Text.Wrap
            maximumLineCount: 2
            horizontalAlignment: Text.AlignHCenter
        }
    }
    HandCursor {}
}
