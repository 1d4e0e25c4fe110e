import QtQuick
import QtQuick.Layouts
import Kivora.Ui

/// A film with its time, and the way in once the doors are open.
SurfaceCard {
    id: card

    /// A Screening.
    required property var screening

    signal joined

    radius: 20
    padding: 14

    RowLayout {
        spacing: 16

        RemoteImage {
            readonly property Component sign: Rectangle {
                radius: 12
                color: Theme.surfaceContainerHighest

                Icon {
                    anchors.centerIn: parent
                    name: "movie"
                    isOutlined: true
                    size: 32
                    color: Theme.onSurfaceVariant
                }
            }

            Layout.preferredWidth: 88
            Layout.preferredHeight: 124
            Layout.alignment: Qt.AlignTop
            radius: 12
            source: card.screening.cover
            placeholder: sign
            errorView: sign
            Accessible.ignored: true
        }
        ColumnLayout {
            Layout.fillWidth: true
            spacing: 6

            AppText {
                Layout.fillWidth: true
                text: card.screening.title
                font: Theme.titleMedium
                wrapMode: Text.Wrap
                maximumLineCount: 2
            }
            AppText {
                Layout.fillWidth: true
                text: card.screening.time
                color: Theme.primary
                font: Theme.labelLarge
            }
            MarkdownTextView {
                Layout.fillWidth: true
                visible: card.screening.description !== ""
                text: card.screening.description
            }
            RowLayout {
                Layout.fillWidth: true
                spacing: 8

                PulsingDot { visible: card.screening.isRunning }
                AppText {
                    Layout.fillWidth: true
                    text: card.screening.state
                    color: card.screening.isRunning ? Theme.primary : Theme.onSurfaceVariant
                    font: Theme.bodySmall
                }
                FilledButton {
                    text: "入场"
                    enabled: card.screening.isOpen
                    onClicked: card.joined()
                }
            }
        }
    }
}
