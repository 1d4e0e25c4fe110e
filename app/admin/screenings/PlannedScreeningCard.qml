import QtQuick
import QtQuick.Layouts
import Kivora.Ui

/// A screening to be changed.
PressableCard {
    id: card

    /// A PlannedScreening.
    required property var screening

    text: screening.title
    accessibleName: "编辑放映 " + screening.title
    radius: 20
    padding: 12

    RowLayout {
        spacing: 14

        RemoteImage {
            readonly property Component sign: Rectangle {
                radius: 12
                color: Tones.chip

                Icon {
                    anchors.centerIn: parent
                    name: "movie"
                    isOutlined: true
                    color: Theme.onSurfaceVariant
                }
            }

            Layout.preferredWidth: 60
            Layout.preferredHeight: 84
            Layout.alignment: Qt.AlignTop
            radius: 12
            source: card.screening.cover
            placeholder: sign
            errorView: sign
            Accessible.ignored: true
        }
        ColumnLayout {
            Layout.fillWidth: true
            spacing: 4

            AppText {
                Layout.fillWidth: true
                text: card.text
                font: Theme.titleMedium
                Accessible.ignored: true
            }
            AppText {
                Layout.fillWidth: true
                text: (card.screening.isDaily ? "每天 · " : "") + card.screening.time
                color: Theme.primary
                font: Theme.labelLarge
            }
            AppText {
                Layout.fillWidth: true
                text: card.screening.source
                color: Theme.onSurfaceVariant
                font: Theme.bodySmall
                elide: Text.ElideMiddle
            }
            AppText {
                Layout.fillWidth: true
                text: card.screening.state
                color: card.screening.isRunning ? Theme.primary : Theme.onSurfaceVariant
                font: Theme.bodySmall
            }
        }
        Icon {
            name: "chevron_right"
            size: 20
            color: Theme.onSurfaceVariant
        }
    }
}
