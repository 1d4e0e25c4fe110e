import QtQuick
import QtQuick.Layouts
import Kivora.Ui

/// A favourite or an entry of the history: cover, title, two lines and what one can do with it. The children
/// stand before its main button.
PressableCard {
    id: card

    default property alias buttons: buttonRow.data
    required property string title
    property string cover
    property string placeholderIcon: "movie"
    property string label
    property color labelColour: Theme.onSecondaryContainer
    property color labelGround: Theme.secondaryContainer
    property string detail
    property string detailIcon
    property color detailColour: Theme.onSurfaceVariant
    property string meta
    property string actionText
    property bool hasButtons: true

    readonly property real coverWidth: 88
    readonly property Component coverStand: Rectangle {
        radius: Theme.radiusMedium
        gradient: Gradient {
            GradientStop { position: 0; color: Theme.surfaceContainerHighest }
            GradientStop { position: 1; color: Theme.secondaryContainer }
        }
        Icon {
            anchors.centerIn: parent
            name: card.placeholderIcon
            size: 28
            color: Theme.onSurfaceVariant
        }
    }

    signal actionClicked

    implicitHeight: 136
    padding: 12
    radius: Theme.radiusCard
    pressedScale: 0.99
    hasLongPress: true
    accessibleName: title

    child: RowLayout {
        spacing: 12

        RemoteImage {
            Layout.preferredWidth: card.coverWidth
            Layout.fillHeight: true
            source: card.cover
            radius: Theme.radiusMedium
            placeholder: card.coverStand
            errorView: card.coverStand
            Accessible.ignored: true
        }
        ColumnLayout {
            spacing: 4

            RowLayout {
                spacing: 8

                AppText {
                    Layout.fillWidth: true
                    Layout.alignment: Qt.AlignTop
                    text: card.title === "" ? "未知标题" : card.title
                    font.pixelSize: Theme.titleSmall.pixelSize
                    font.weight: Font.Bold
                    wrapMode: Text.Wrap
                    maximumLineCount: 2
                }
                PillBadge {
                    Layout.alignment: Qt.AlignTop
                    Layout.maximumWidth: 120
                    visible: card.label !== ""
                    text: card.label
                    color: card.labelGround
                    textColor: card.labelColour
                }
            }
            RowLayout {
                visible: card.detail !== ""
                spacing: 4

                Icon {
                    name: card.detailIcon
                    size: 16
                    color: card.detailColour
                }
                AppText {
                    Layout.fillWidth: true
                    text: card.detail
                    font: Theme.bodySmall
                    color: card.detailColour
                }
            }
            Item { Layout.fillHeight: true }
            RowLayout {
                spacing: 4

                AppText {
                    Layout.fillWidth: true
                    text: card.meta
                    font: Theme.bodySmall
                    color: Theme.onSurfaceVariant
                }
                RowLayout {
                    id: buttonRow
                    visible: card.hasButtons
                    spacing: 0
                }
                TonalButton {
                    visible: card.hasButtons
                    text: card.actionText
                    onClicked: card.actionClicked()
                }
            }
        }
    }
}
