import QtQuick
import QtQuick.Templates as T
import Kivora.Ui

/// One tab of an AppTabBar: AppTabButton { text: "消息"; iconName: "chat"; badge: page.unreadCount }
T.TabButton {
    id: root

    property string iconName
    /// Above 0 it is shown beside the text.
    property int badge: 0
    readonly property real indicatorWidth: implicitContentWidth
    readonly property color contentColor: !enabled ? Qt.alpha(Theme.onSurface, 0.38)
                                        : checked ? Theme.primary : Theme.onSurfaceVariant

    implicitWidth: implicitContentWidth + leftPadding + rightPadding
    horizontalPadding: 12
    implicitHeight: 48
    font: Theme.titleSmall
    hoverEnabled: true
    Accessible.name: text

    background: Rectangle {
        color: "transparent"
        StateLayer {
            control: root
            radius: Theme.radiusSmall
            color: root.contentColor
        }
        FocusRing {
            control: root
            anchors.margins: 2
            radius: Theme.radiusSmall
        }
    }
    contentItem: Item {
        implicitWidth: label.implicitWidth + (root.badge > 0 ? mark.width + 6 : 0)

        IconLabel {
            id: label
            anchors { fill: parent; rightMargin: root.badge > 0 ? mark.width + 6 : 0 }
            iconName: root.iconName
            iconSize: 20
            isOutlined: !root.checked
            text: root.text
            font: root.font
            color: root.contentColor
        }
        Badge {
            id: mark
            x: label.start + label.filledWidth + 6
            anchors.verticalCenter: parent.verticalCenter
            visible: root.badge > 0
            count: root.badge
        }
    }
}
