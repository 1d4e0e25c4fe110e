import QtQuick
import Kivora.Ui

/// Filters results by where they come from. Left and right arrows move on.
ListView {
    id: bar

    required property string selected

    signal chosen(string key)

    implicitHeight: 40
    orientation: ListView.Horizontal
    spacing: 4
    clip: true
    boundsBehavior: Flickable.StopAtBounds
    Accessible.role: Accessible.PageTabList

    delegate: TileInk {
        id: tab

        required property var item
        readonly property bool isSelected: item.key === bar.selected

        text: `${item.label} ${item.count}`
        width: Math.min(implicitWidth, 240)
        implicitHeight: 36
        horizontalPadding: 16
        Accessible.role: Accessible.PageTab
        Accessible.checkable: true
        Accessible.checked: isSelected
        onClicked: bar.chosen(item.key)

        background: Rectangle {
            radius: 18
            color: tab.isSelected ? Theme.secondaryContainer : "transparent"

            StateLayer {
                control: tab
                radius: 18
                color: Theme.onSurface
            }
            FocusRing {
                control: tab
                radius: 18
                anchors.margins: 2
            }
        }

        AppText {
            text: tab.text
            font.pixelSize: 14
            font.weight: tab.isSelected ? Font.Bold : Font.Medium
            color: tab.isSelected ? Theme.onSecondaryContainer : Theme.onSurfaceVariant
            verticalAlignment: Text.AlignVCenter
            Accessible.ignored: true
        }
    }
}
