import QtQuick
import QtQuick.Templates as T
import Kivora.Chat
import Kivora.Ui

/// Who one talks to, at the head of the page, and how the connection stands. It leads to the profile.
T.AbstractButton {
    id: button

    required property string name
    required property string avatarUrl
    required property real userId
    required property string connectionLine
    property bool isLineUrgent: false

    readonly property bool hasProfile: ChatActions.hasProfile(userId)

    implicitHeight: 48
    padding: 6
    hoverEnabled: hasProfile
    // Pressed by mouse, it leaves the keyboard to the line that is being written.
    focusPolicy: hasProfile ? Qt.TabFocus : Qt.NoFocus
    Accessible.role: hasProfile ? Accessible.Button : Accessible.Heading
    Accessible.name: hasProfile ? "查看 " + name + " 的资料" : name
    Accessible.description: connectionLine
    onClicked: if (hasProfile) ChatActions.openProfile(userId, name)

    EnterPresses {}
    background: Item {
        StateLayer {
            control: button
            radius: 12
            color: Theme.onSurface
        }
        FocusRing {
            control: button
            radius: 15
        }
    }
    contentItem: Item {
        Avatar {
            id: avatar

            anchors.verticalCenter: parent.verticalCenter
            name: button.name
            source: button.avatarUrl
            size: 32
        }
        Column {
            anchors {
                left: avatar.right
                leftMargin: 12
                right: parent.right
                verticalCenter: parent.verticalCenter
            }

            AppText {
                width: parent.width
                text: button.name
                font.pixelSize: 16
                font.weight: Font.DemiBold
            }
            AppText {
                width: parent.width
                visible: text !== ""
                text: button.connectionLine
                font.pixelSize: 12
                color: button.isLineUrgent ? Theme.error : Theme.onSurfaceVariant
            }
        }
    }
}
