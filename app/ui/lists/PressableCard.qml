import QtQuick
import QtQuick.Templates as T
import Kivora.Ui

/// A rounded surface that is one big button around its one child, which is cut off at the corners where it
/// reaches into them (a small padding). Its second action (hasLongPress) is asked for as LongPress says.
T.AbstractButton {
    id: card

    default property alias child: card.contentItem
    property bool isTappable: true
    property bool hasLongPress: false
    property color color: Tones.card
    property color foreground: Theme.onSurface
    property real radius: 24
    property real pressedRadius: 16
    property real pressedScale: 0.97
    property string accessibleName: text

    readonly property bool answers: enabled && (isTappable || hasLongPress)
    readonly property bool isPressed: answers && down
    readonly property bool reachesCorners: Math.min(leftPadding, rightPadding, topPadding, bottomPadding) < 0.3 * radius

    signal longPressed(point position)

    padding: 16
    implicitWidth: implicitContentWidth + leftPadding + rightPadding
    implicitHeight: implicitContentHeight + topPadding + bottomPadding
    hoverEnabled: answers
    focusPolicy: answers ? Qt.StrongFocus : Qt.NoFocus
    containmentMask: answers ? null : Nowhere
    scale: isPressed ? pressedScale : 1
    layer.enabled: reachesCorners
    layer.effect: RoundedLayer { radius: box.radius }
    Accessible.role: answers ? Accessible.Button : Accessible.Grouping
    Accessible.name: accessibleName

    EnterPresses {}

    Behavior on scale {
        NumberAnimation {
            duration: Motion.duration(card.isPressed ? 150 : 300)
            easing: card.isPressed ? Theme.curveOut : Theme.curveOvershoot
        }
    }

    background: RoundedBox {
        id: box

        radius: card.isPressed ? card.pressedRadius : card.radius
        color: card.color

        Behavior on radius {
            NumberAnimation {
                duration: Motion.duration(card.isPressed ? 150 : 300)
                easing: Theme.curveOut
            }
        }
    }

    // Over the child, which may cover all of the card.
    InkOverlay {
        anchors.fill: parent
        z: 1
        radius: box.radius
        ink: card.foreground
        isPressed: card.isPressed
        isHovered: card.hovered
        isFocused: card.visualFocus
    }
    HandCursor {}
    LongPress {
        enabled: card.hasLongPress
        onRequested: point => card.longPressed(point)
    }
}
