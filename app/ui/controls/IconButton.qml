import QtQuick
import QtQuick.Templates as T
import Kivora.Ui

/// A button that is only an icon: IconButton { iconName: "close"; text: "关闭"; onClicked: … }
///
/// `text` is never drawn: it is the tooltip and what screen readers say. `kind` is IconButton.Plain, Filled
/// or Tonal. With `checkable` it keeps a selected state: filled icon when selected, outlined when not.
T.Button {
    id: root

    enum Kind { Plain, Filled, Tonal }

    property string iconName
    property int iconSize: 24
    property int kind: IconButton.Plain
    property bool isOutlined: checkable && !checked
    /// The edge of the round button; the icon keeps its own size, iconSize.
    property int size: 40
    property color contentColor: kind === IconButton.Filled ? Theme.onPrimary
                               : kind === IconButton.Tonal ? Theme.onSecondaryContainer
                               : checked ? Theme.primary : Theme.onSurfaceVariant
    property color containerColor: kind === IconButton.Filled ? Theme.primary
                                 : kind === IconButton.Tonal ? Theme.secondaryContainer : "transparent"

    implicitWidth: size
    implicitHeight: size
    padding: 0
    hoverEnabled: true
    Accessible.name: text

    EnterPresses {}
    KeepsBinding {}

    background: Rectangle {
        radius: height / 2
        color: root.enabled || root.containerColor.a === 0 ? root.containerColor
                                                           : Qt.alpha(Theme.onSurface, 0.12)
        StateLayer {
            control: root
            radius: parent.radius
            color: root.contentColor
        }
        FocusRing {
            control: root
            radius: parent.radius + 3
        }
    }

    contentItem: Item {
        Icon {
            anchors.centerIn: parent
            name: root.iconName
            isOutlined: root.isOutlined
            size: root.iconSize
            color: root.enabled ? root.contentColor : Qt.alpha(Theme.onSurface, 0.38)
        }
    }

    /// Where something above it is being read.
    property bool isExplainedBelow: false
    // Whoever has pressed it knows what it does, and after a finger nothing would take the words away.
    property bool isKnown: false
    onPressed: isKnown = true
    onHoveredChanged: if (!hovered) isKnown = false
    // Most buttons are never pointed at.
    readonly property bool isExplained: visible && text !== "" && (hovered && !isKnown || visualFocus) && !down
    property AppToolTip explanation: null
    onIsExplainedChanged: if (isExplained && !explanation) explanation = toolTip.createObject(root) as AppToolTip

    Component {
        id: toolTip

        AppToolTip {
            text: root.text
            visible: root.isExplained
            isBelow: root.isExplainedBelow
        }
    }
}
