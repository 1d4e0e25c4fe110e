import QtQuick
import QtQuick.Layouts
import Kivora.Ui

/// One day among others, with its share as a bar.
SurfaceCard {
    id: card

    required property string label
    required property string amount
    required property real share

    radius: 24

    ColumnLayout {
        spacing: 8

        RowLayout {
            AppText {
                Layout.fillWidth: true
                text: card.label
                font.pixelSize: 14
                font.weight: Font.DemiBold
            }
            AppText {
                text: card.amount
                font.pixelSize: 14
                font.weight: Font.Bold
                color: Theme.primary
            }
        }
        AppProgressBar {
            Layout.fillWidth: true
            implicitHeight: 6
            value: card.share
        }
    }
}
