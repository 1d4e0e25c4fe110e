import QtQuick
import QtQuick.Templates as T
import Kivora.Ui

/// One tab of an AppTabBar: AppTabButton { text: "消息"; iconName: "chat"; badge: page.unreadCount }
T.TabButton {
    id: root

    property string iconName
    /// Above 0 it is shown beside the text.
    property int badge: 0
    readonly property real indicatorWidth: row.implicitWidth
    readonly property color contentColor: !enabled ? Qt.alpha(Theme.onSurface, 0.38)
                                        : checked ? Theme.primary : Theme.onSurfaceVariant

    implicitWidth: row.implicitWidth + 32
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
        Row {
            id: row
            anchors.centerIn: parent
            spacing: 8

            Icon {
                anchors.verticalCenter: parent.verticalCenter
                visible: root.iconName !== ""
                name: root.iconName
                isOutlined: !root.checked
                size: 20
                color: root.contentColor
            }
            AppText {
                anchors.verticalCenter: parent.verticalCenter
                visible: text !== ""
                width: Math.min(implicitWidth, root.width - 16 - x)
                text: root.text
                font: root.font
                color: root.contentColor
            }
            Badge {
                anchors.verticalCenter: parent.verticalCenter
                visible: root.badge > 0
                count: root.badge
            }
        }
    }
}
