import QtQuick
import QtQuick.Layouts
import Kivora.Ui

/// Shows and hides the sources that few people need.
Item {
    id: toggle

    required property int count
    property bool isExpanded: false

    signal clicked

    implicitWidth: tile.implicitWidth
    implicitHeight: tile.implicitHeight + 8

    TileInk {
        id: tile

        width: toggle.width
        radius: 16
        horizontalPadding: 16
        verticalPadding: 12
        text: toggle.isExpanded ? "收起" : `更多片源（${toggle.count}）`
        onClicked: toggle.clicked()

        RowLayout {
            spacing: 14

            Icon { name: "apps" }
            AppText {
                Layout.fillWidth: true
                text: tile.text
                color: Theme.onSurfaceVariant
                font.pixelSize: 15
                font.weight: Font.DemiBold
            }
            Icon {
                name: "expand_more"
                rotation: toggle.isExpanded ? 180 : 0

                Behavior on rotation { NumberAnimation { duration: Theme.durationMedium } }
            }
        }
    }
}
