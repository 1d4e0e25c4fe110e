import QtQuick
import Kivora.Ui

/// The qualities that a drive has of a file. Closes with the place of the chosen one.
SheetFrame {
    id: sheet

    required property var variants
    required property string playingUrl

    Accessible.name: "切换画质"
    head: SheetHead { title: "切换画质" }

    Repeater {
        model: sheet.variants

        ActionTile {
            id: row

            required property var modelData
            required property int index
            readonly property bool isPlaying: modelData.url === sheet.playingUrl

            width: parent.width
            leftPadding: 4
            rightPadding: 24
            focus: isPlaying
            title: modelData.label
            Accessible.role: Accessible.RadioButton
            Accessible.checkable: true
            Accessible.checked: isPlaying
            onClicked: sheet.route.close(row.index)

            Icon {
                visible: row.isPlaying
                name: "check"
                color: Theme.primary
            }
        }
    }
    Item { width: 1; height: 16 }
}
