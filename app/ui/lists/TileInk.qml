import QtQuick
import QtQuick.Templates as T
import Kivora.Ui

/// What every row that can be pressed is made of; its one child is the content. Inside a SegmentedListItem
/// the whole item answers the press, elsewhere the row does.
T.AbstractButton {
    id: tile

    default property alias child: tile.contentItem
    property bool isTappable: true
    property real radius: 0
    readonly property bool answers: isTappable && enabled

    implicitWidth: implicitContentWidth + leftPadding + rightPadding
    implicitHeight: implicitContentHeight + topPadding + bottomPadding
    hoverEnabled: answers
    focusPolicy: answers ? Qt.StrongFocus : Qt.NoFocus
    containmentMask: answers ? null : Nowhere
    Accessible.role: answers ? Accessible.Button : Accessible.StaticText
    Accessible.name: text

    PressScaleScope.isPressed: answers && down
    PressScaleScope.isHovered: answers && hovered
    PressScaleScope.isFocused: answers && visualFocus

    background: InkOverlay {
        visible: tile.answers && !tile.PressScaleScope.isShownByScope
        isPressed: tile.down
        isHovered: tile.hovered
        isFocused: tile.visualFocus
        radius: tile.radius
    }

    EnterPresses {}
    HandCursor {}
}
