import QtQuick
import QtQuick.Templates as T
import Kivora.Ui

/// One segment of a SegmentedChoiceBar. While it is pointed at or pressed its inner corners get sharper.
T.AbstractButton {
    id: segment

    property string iconName
    property bool isSelected: false
    property bool isFirst: false
    property bool isLast: false
    property real innerRadius: isSelected ? 20 : hovered || down ? 4 : 8

    implicitWidth: label.implicitWidth + 24
    implicitHeight: 40
    hoverEnabled: true
    focusPolicy: Qt.StrongFocus
    Accessible.role: Accessible.RadioButton
    Accessible.name: text
    Accessible.checkable: true
    Accessible.checked: isSelected

    EnterPresses {}

    Behavior on innerRadius { NumberAnimation { duration: Motion.duration(120); easing: Theme.curveOut } }

    background: RoundedBox {
        id: box

        topLeftRadius: segment.isFirst ? 20 : segment.innerRadius
        bottomLeftRadius: segment.isFirst ? 20 : segment.innerRadius
        topRightRadius: segment.isLast ? 20 : segment.innerRadius
        bottomRightRadius: segment.isLast ? 20 : segment.innerRadius
        color: segment.isSelected ? Theme.secondaryContainer : Tones.strongCard

        Behavior on color { ColorAnimation { duration: Motion.duration(120); easing: Theme.curveOut } }

        InkOverlay {
            anchors.fill: parent
            topLeftRadius: box.topLeftRadius
            bottomLeftRadius: box.topLeftRadius
            topRightRadius: box.topRightRadius
            bottomRightRadius: box.topRightRadius
            isPressed: segment.down
            isHovered: segment.hovered && !segment.isSelected
            isFocused: segment.visualFocus
        }
    }
    contentItem: AppText {
        id: label

        readonly property real iconRoom: segment.iconName !== "" ? 26 : 0

        leftPadding: iconRoom
        text: segment.text
        font.pixelSize: Theme.labelLarge.pixelSize
        font.weight: Theme.labelLarge.weight
        color: segment.isSelected ? Theme.onSecondaryContainer : Theme.onSurfaceVariant
        horizontalAlignment: Text.AlignHCenter
        verticalAlignment: Text.AlignVCenter
        wrapMode: Text.Wrap
        lineHeight: 1.15 * font.pixelSize
        lineHeightMode: Text.FixedHeight
        maximumLineCount: 2
        Accessible.ignored: true

        Icon {
            x: (label.width - label.iconRoom - label.contentWidth) / 2
            anchors.verticalCenter: parent.verticalCenter
            visible: segment.iconName !== ""
            name: segment.iconName
            size: 18
            color: label.color
        }
    }

    HandCursor {}
}
