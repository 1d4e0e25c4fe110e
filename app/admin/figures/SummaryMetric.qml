import QtQuick
import QtQuick.Layouts
import Kivora.Ui

/// One number of the summary.
SurfaceCard {
    id: metric

    required property string iconName
    required property string label
    required property string value

    padding: 14

    ColumnLayout {
        spacing: 4

        RowLayout {
            spacing: 8

            Icon { name: metric.iconName; size: 18; color: Theme.primary }
            AppText {
                Layout.fillWidth: true
                text: metric.label
                color: Theme.onSurfaceVariant
                font.pixelSize: 13
            }
        }
        AppText {
            Layout.fillWidth: true
            Layout.fillHeight: true
            text: metric.value
            font.pixelSize: 24
            font.weight: Font.Bold
            verticalAlignment: Text.AlignVCenter
        }
    }
}
