import QtQuick
import QtQuick.Layouts
import Kivora.Core
import Kivora.Ui

/// A row of the catalogue of tools. The rows of a category come in one after the other.
TileInk {
    id: tile

    required property int index
    required property int count
    required property var modelData
    /// The whole entrance of a category, of which each row has its part.
    readonly property int entrance: Motion.duration(900)
    readonly property real place: index / count
    readonly property var tones: [
        [Theme.primaryContainer, Theme.onPrimaryContainer],
        [Theme.secondaryContainer, Theme.onSecondaryContainer],
        [Theme.tertiaryContainer, Theme.onTertiaryContainer]
    ][index % 3]

    property real arrival: 0

    text: modelData.label
    radius: Theme.radiusMedium
    verticalPadding: 8
    opacity: arrival
    scale: 0.8
    transform: Translate { y: 0.3 * tile.height * Math.pow(1 - tile.arrival, 4) }
    onClicked: Navigator.show(modelData.page, modelData.arguments)

    SequentialAnimation on arrival {
        PauseAnimation { duration: (0.1 + 0.6 * tile.place) * tile.entrance }
        NumberAnimation { to: 1; duration: 0.2 * tile.entrance; easing: Theme.curveOut }
    }
    SequentialAnimation on scale {
        PauseAnimation { duration: (0.15 + 0.5 * tile.place) * tile.entrance }
        NumberAnimation { to: 1; duration: 0.25 * tile.entrance; easing.type: Easing.OutElastic; easing.period: 0.4 }
    }

    RowLayout {
        spacing: 8

        Rectangle {
            Layout.rightMargin: 4
            implicitWidth: 34
            implicitHeight: 34
            radius: 12
            color: tile.tones[0]

            Icon {
                anchors.centerIn: parent
                name: tile.modelData.iconName
                isOutlined: tile.modelData.isIconOutlined
                size: 18
                color: tile.tones[1]
            }
        }
        AppText {
            text: tile.text
            font.pixelSize: 15
            font.weight: Font.DemiBold
        }
        DashedLinePainter {
            Layout.fillWidth: true
            Layout.bottomMargin: 5
            implicitHeight: 1
            color: Theme.outlineVariant
        }
        Icon {
            name: "chevron_right"
            size: 18
            color: Theme.onSurfaceVariant
        }
    }
}
