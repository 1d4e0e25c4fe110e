import QtQuick
import QtQuick.Templates as T
import Kivora.Ui

/// An entry of an AppMenu: AppMenuItem { text: "删除房间"; iconName: "delete"; isDestructive: true }
///
/// With `checkable` it shows a check mark while it is chosen.
T.MenuItem {
    id: root

    property string iconName
    property bool isDestructive: false
    readonly property color contentColor: isDestructive ? Theme.error : Theme.onSurface

    implicitWidth: implicitContentWidth + leftPadding + rightPadding
    implicitHeight: 44
    horizontalPadding: 16
    spacing: 12
    font: Theme.bodyMedium
    hoverEnabled: true
    opacity: enabled ? 1 : 0.38
    Accessible.name: text

    EnterPresses {}

    background: Rectangle {
        color: root.contentColor
        opacity: root.down ? 0.12 : root.highlighted ? 0.08 : 0
    }
    contentItem: AppText {
        leftPadding: root.iconName !== "" ? 20 + root.spacing : 0
        rightPadding: root.checkable ? 18 + root.spacing : 0
        text: root.text
        font: root.font
        color: root.contentColor
        verticalAlignment: Text.AlignVCenter

        Icon {
            anchors.verticalCenter: parent.verticalCenter
            visible: root.iconName !== ""
            name: root.iconName
            size: 20
            color: root.isDestructive ? Theme.error : Theme.onSurfaceVariant
        }
        Icon {
            anchors { right: parent.right; verticalCenter: parent.verticalCenter }
            visible: root.checkable && root.checked
            name: "check"
            size: 18
            color: Theme.primary
        }
    }
}
