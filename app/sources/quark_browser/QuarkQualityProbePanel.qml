import QtQuick
import Kivora.QuarkBrowser
import Kivora.QuarkPieces
import Kivora.Ui

/// The quality that a room plays some videos of the drive in.
Column {
    id: panel

    required property QuarkQualityProbe probe

    spacing: 8

    Row {
        visible: panel.probe.isProbing
        spacing: 10

        ProgressRing {
            size: 16
            anchors.verticalCenter: parent.verticalCenter
        }
        AppText {
            text: panel.probe.progress
            color: Theme.onSurfaceVariant
            font: Theme.bodySmall
        }
    }
    Flow {
        width: parent.width
        visible: !panel.probe.isProbing
        spacing: 8

        Repeater {
            // They count all videos, which is too much to do after each answer.
            model: panel.probe.isProbing ? [] : panel.probe.options
            delegate: QuarkQualityOption {
                required property var modelData

                text: modelData.label
                availableCount: modelData.count
                isSelected: modelData.code === panel.probe.shownQuality
                onClicked: panel.probe.quality = modelData.code
            }
        }
    }
    AppText {
        width: parent.width
        visible: !panel.probe.isProbing
        text: panel.probe.isProbing ? "" : panel.probe.summary
        color: Theme.onSurfaceVariant
        font: Theme.bodySmall
        wrapMode: Text.Wrap
    }
}
