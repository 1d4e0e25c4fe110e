import QtQuick
import Kivora.Ui

/// An icon and a text beside each other, in the middle of the room they get. What buttons, chips and tabs
/// are filled with; the text gives way when there is too little room.
Item {
    id: root

    property string iconName
    property int iconSize: 18
    property bool isOutlined: false
    /// A turning ring in place of the icon.
    property bool isBusy: false
    property string text
    property font font: Theme.labelLarge
    property color color: Theme.onSurface
    property color iconColor: color
    property int spacing: 8
    /// Above 0 it stands behind the text.
    property int badge: 0

    readonly property bool hasIcon: isBusy || iconName !== ""
    readonly property real textX: hasIcon ? iconSize + (text !== "" ? spacing : 0) : 0
    readonly property real badgeRoom: badge > 0 ? mark.width + 6 : 0
    readonly property real start: Math.max(0, Math.round((width - textX - label.width - badgeRoom) / 2))

    implicitWidth: Math.ceil(textX + label.implicitWidth + badgeRoom)
    implicitHeight: Math.max(label.implicitHeight, iconSize)

    Loader {
        x: root.start
        anchors.verticalCenter: parent.verticalCenter
        active: root.hasIcon
        sourceComponent: root.isBusy ? ring : icon
    }
    Component {
        id: icon

        Icon {
            name: root.iconName
            isOutlined: root.isOutlined
            size: root.iconSize
            color: root.iconColor
        }
    }
    Component {
        id: ring

        ProgressRing {
            size: root.iconSize
            color: root.iconColor
        }
    }
    AppText {
        id: label
        x: root.start + root.textX
        anchors.verticalCenter: parent.verticalCenter
        width: Math.max(0, Math.min(implicitWidth, root.width - root.textX - root.badgeRoom))
        text: root.text
        font: root.font
        color: root.color
        Accessible.ignored: true
    }
    Loader {
        id: mark
        x: label.x + label.width + 6
        anchors.verticalCenter: parent.verticalCenter
        active: root.badge > 0
        sourceComponent: Badge { count: root.badge }
    }
}
