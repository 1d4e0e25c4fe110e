import QtQuick
import QtQuick.Templates as T
import Kivora.Ui

/// One of several things that may all be chosen: AppCheckBox { text: "记住我"; checked: page.remembers }
T.CheckBox {
    id: root

    property real boxSize: 18
    readonly property bool isMarked: checkState !== Qt.Unchecked

    implicitWidth: implicitContentWidth
    implicitHeight: Math.max(40, implicitContentHeight)
    spacing: 10
    font: Theme.bodyMedium
    hoverEnabled: true
    Accessible.name: text

    KeepsBinding {}

    indicator: Rectangle {
        x: (36 - width) / 2
        y: (root.height - height) / 2
        width: root.boxSize
        height: root.boxSize
        radius: root.boxSize > 20 ? 5 : 4
        color: !root.isMarked ? "transparent" : root.enabled ? Theme.primary : Qt.alpha(Theme.onSurface, 0.38)
        border.width: root.isMarked ? 0 : 2
        border.color: root.enabled ? Theme.onSurfaceVariant : Qt.alpha(Theme.onSurface, 0.38)

        ChoiceIndicator { control: root }
        Icon {
            anchors.centerIn: parent
            visible: root.isMarked
            name: root.checkState === Qt.PartiallyChecked ? "remove" : "check"
            size: 16
            color: root.enabled ? Theme.onPrimary : Theme.surface
        }
        FocusRing {
            control: root
            radius: 7
        }
    }
    contentItem: AppText {
        leftPadding: 27 + root.spacing
        text: root.text
        font: root.font
        color: root.enabled ? Theme.textColor : Qt.alpha(Theme.onSurface, 0.38)
        verticalAlignment: Text.AlignVCenter
        wrapMode: Text.Wrap
    }
}
