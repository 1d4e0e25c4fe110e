import QtQuick
import Kivora.Player
import Kivora.Ui

/// One of a few, side by side: PanelChoice { options: ["播放", "画面"]; chosen: 0; onPicked: index => … }
Row {
    id: root

    required property var options
    required property int chosen
    signal picked(int index)

    height: 36
    spacing: 6

    Repeater {
        id: chips
        model: root.options
        PlayerButton {
            id: chip

            required property string modelData
            required property int index
            readonly property bool isChosen: index === root.chosen

            width: (root.width - root.spacing * (chips.count - 1)) / chips.count
            height: root.height
            text: modelData
            fill: isChosen ? PlayerColours.accent : Qt.alpha(PlayerColours.content, 0.08)
            Accessible.role: Accessible.RadioButton
            Accessible.checked: isChosen
            onClicked: root.picked(index)

            contentItem: AppText {
                text: chip.text
                color: chip.isChosen ? PlayerColours.onAccent : PlayerColours.content
                font.pixelSize: 13
                font.weight: chip.isChosen ? Font.DemiBold : Font.Normal
                horizontalAlignment: Text.AlignHCenter
                verticalAlignment: Text.AlignVCenter
                elide: Text.ElideRight
            }
        }
    }
}
