import QtQuick
import QtQuick.Templates as T
import Kivora.Ui

/// What every row that can be pressed is made of; its one child is the content. Inside a SegmentedListItem
/// the whole item answers the press, elsewhere the row does.
T.AbstractButton {
    id: tile

    default property alias child: tile.contentItem
    property bool isTappable: true
    /// Of the place that the tile fills. Without one its ink keeps off the edges, which others may round or cut off,
    /// and around what stands there without a margin.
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

    readonly property real inset: radius > 0 ? 0 : Math.min(leftPadding, topPadding) < 4 ? -4 : 3
    topInset: inset
    bottomInset: inset
    leftInset: inset
    rightInset: inset
    background: InkOverlay {
        visible: tile.answers && !tile.PressScaleScope.isShownByScope
        isPressed: tile.down
        isHovered: tile.hovered
        isFocused: tile.visualFocus
        radius: tile.radius || 12
    }

    EnterPresses {}
    HandCursor {}
}
