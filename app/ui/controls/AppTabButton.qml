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
    // Arrow keys go on from there.
    activeFocusOnTab: checked || activeFocus
    Accessible.name: text

    EnterPresses {}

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
    contentItem: IconLabel {
        iconName: root.iconName
        iconSize: 20
        isOutlined: !root.checked
        text: root.text
        font: root.font
        color: root.contentColor
        badge: root.badge
    }
}
