import QtQuick
import QtQuick.Templates as T
import Kivora.Messaging
import Kivora.Ui

/// Those who are chosen, in that order. A press takes one out again.
ListView {
    id: strip

    required property ShareToFriendsSheet page

    height: page.selected.length > 0 ? 78 : 0
    visible: height > 0
    orientation: ListView.Horizontal
    spacing: 8
    clip: true
    boundsBehavior: Flickable.StopAtBounds
    model: page.selected
    Accessible.role: Accessible.List

    Behavior on height { NumberAnimation { duration: Motion.duration(200); easing: Theme.curveOut } }

    delegate: T.AbstractButton {
        id: chip

        required property friendEntry modelData

        width: 56
        height: 74
        hoverEnabled: true
        Accessible.role: Accessible.Button
        Accessible.name: "取消选择 " + modelData.username
        onClicked: strip.page.toggle(modelData.userId)

        EnterPresses {}
        HandCursor {}
        AppToolTip {
            visible: chip.hovered || chip.visualFocus
            text: chip.Accessible.name
        }
        background: Item {
            StateLayer {
                control: chip
                radius: 12
                color: Theme.onSurface
            }
            FocusRing {
                control: chip
                radius: 12
            }
        }
        contentItem: Item {
            Avatar {
                id: avatar

                anchors.horizontalCenter: parent.horizontalCenter
                y: 6
                name: chip.modelData.username
                source: chip.modelData.avatarUrl
                size: 40
            }
            Rectangle {
                anchors { right: avatar.right; top: avatar.top; margins: -3 }
                width: 16
                height: 16
                radius: 8
                color: Theme.surfaceContainerHighest

                Icon {
                    anchors.centerIn: parent
                    name: "close"
                    size: 12
                }
            }
            AppText {
                anchors { top: avatar.bottom; topMargin: 4 }
                width: parent.width
                horizontalAlignment: Text.AlignHCenter
                text: chip.modelData.username
                font.pixelSize: 11
            }
        }
    }
}
