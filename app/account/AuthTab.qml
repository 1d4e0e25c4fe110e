import QtQuick
import QtQuick.Templates as T
import Kivora.Ui

/// One of the two words at the top of the account screen.
T.TabButton {
    id: tab

    // Explicit, or the bar would share its width among the tabs.
    width: implicitContentWidth
    implicitHeight: 40
    hoverEnabled: true
    Accessible.name: text
    EnterPresses {}

    background: Item {
        Rectangle {
            anchors.bottom: parent.bottom
            width: parent.width
            height: 2
            radius: 1
            color: Theme.primary
            opacity: tab.checked ? 1 : 0
            Behavior on opacity { NumberAnimation { duration: Theme.durationMedium; easing.type: Easing.OutQuad } }
        }
        FocusRing {
            control: tab
            anchors.margins: -4
            radius: 8
        }
    }
    contentItem: AppText {
        text: tab.text
        font.pixelSize: 17
        font.weight: tab.checked ? Font.Bold : Font.Medium
        color: tab.checked ? Theme.onSurface : Theme.onSurfaceVariant
        opacity: tab.checked || tab.hovered ? 1 : 0.8
        verticalAlignment: Text.AlignVCenter
        Behavior on color { ColorAnimation { duration: Theme.durationMedium } }
    }
    HandCursor {}
}
