import QtQuick
import QtQuick.Layouts
import Kivora.DownloadsPages
import Kivora.Ui

/// An episode in the DownloadEpisodePicker. One that is there, or on its way, cannot be chosen.
TileInk {
    id: chip

    required property DownloadEpisodePicker picker
    required property int index
    property string standing: "free"
    property bool isSelected: false

    function refresh(): void {
        standing = picker.stateOf(index)
        isSelected = picker.isSelected(index)
    }

    radius: Theme.radiusSmall
    horizontalPadding: 8
    isTappable: standing === "free"
    text: picker.nameOf(index)
    Accessible.role: Accessible.CheckBox
    Accessible.checkable: true
    Accessible.checked: isSelected
    onClicked: picker.toggleEpisode(index)
    Component.onCompleted: refresh()

    background: Rectangle {
        radius: Theme.radiusSmall
        color: chip.isSelected ? Qt.alpha(Theme.primary, 0.12)
             : chip.standing === "done" ? Theme.secondaryContainer : Tones.card
        border.width: chip.isSelected && chip.isTappable ? 2 : 0
        border.color: Theme.primary

        StateLayer {
            control: chip
            radius: Theme.radiusSmall
            color: Theme.onSurface
        }
        FocusRing {
            control: chip
            radius: Theme.radiusSmall + 3
        }
    }

    Item {
        Connections {
            target: chip.picker
            function onChanged(): void { chip.refresh() }
        }
        RowLayout {
            anchors.fill: parent
            spacing: 4

            Icon {
                visible: chip.standing === "done"
                name: "check"
                size: 16
                color: Theme.primary
            }
            ProgressRing {
                visible: chip.standing === "busy"
                size: 14
            }
            AppText {
                Layout.fillWidth: true
                text: chip.text
                font.pixelSize: 13
                font.weight: chip.isSelected ? Font.DemiBold : Font.Normal
                color: chip.isTappable ? Theme.onSurface : Theme.onSurfaceVariant
                horizontalAlignment: chip.standing === "free" ? Text.AlignHCenter : Text.AlignLeft
                Accessible.ignored: true
            }
        }
    }
}
