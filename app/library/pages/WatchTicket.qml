import QtQuick
import QtQuick.Layouts
import Kivora.Ui

/// A watch record in the shape of a cinema ticket: the cover is its stub, two notches mark where it tears.
PressableCard {
    id: ticket

    required property var record
    required property int number

    readonly property real stubWidth: 56
    readonly property Component stand: Rectangle {
        radius: Theme.radiusSmall
        color: Theme.secondaryContainer

        Icon {
            anchors.centerIn: parent
            name: ticket.record.isEpisode ? "tv" : "movie"
            color: Theme.onSecondaryContainer
        }
    }

    isTappable: false
    hasLongPress: record.id !== ""
    implicitHeight: 80
    padding: 0
    radius: Theme.radiusCard
    accessibleName: record.title

    child: Item {
        RowLayout {
            anchors { fill: parent; margins: 12 }
            spacing: 24

            RemoteImage {
                Layout.preferredWidth: ticket.stubWidth
                Layout.fillHeight: true
                source: ticket.record.coverUrl
                radius: Theme.radiusSmall
                placeholder: ticket.stand
                errorView: ticket.stand
                Accessible.ignored: true
            }
            ColumnLayout {
                spacing: 4

                RowLayout {
                    spacing: 8

                    AppText {
                        Layout.fillWidth: true
                        text: ticket.record.title
                        font.weight: Font.Bold
                    }
                    AppText {
                        text: "NO." + String(ticket.number).padStart(2, "0")
                        font: Theme.labelSmall
                        color: Theme.outline
                    }
                }
                RowLayout {
                    spacing: 4

                    AppText {
                        Layout.fillWidth: true
                        text: ticket.record.detail
                        font: Theme.bodySmall
                        color: Theme.onSurfaceVariant
                    }
                    Icon {
                        visible: ticket.record.wasTogether
                        name: "favorite"
                        size: 14
                        color: Theme.error
                    }
                    AppText {
                        visible: ticket.record.wasTogether
                        text: "一起看"
                        font: Theme.labelSmall
                        color: Theme.onSurfaceVariant
                    }
                }
            }
        }
        Item {
            x: 12 + ticket.stubWidth + 12
            height: ticket.height

            Rectangle {
                y: 14
                width: 1
                height: parent.height - 28
                color: Theme.outlineVariant
            }
            Repeater {
                model: [0, ticket.height]

                Rectangle {
                    required property real modelData

                    x: -width / 2
                    y: modelData - height / 2
                    width: 14
                    height: 14
                    radius: 7
                    color: Theme.surface
                }
            }
        }
    }
}
