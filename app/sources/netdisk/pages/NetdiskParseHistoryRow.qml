import QtQuick
import QtQuick.Layouts
import Kivora.Ui

/// A share that was opened before; pressing it opens it again.
TileInk {
    id: row

    required property string name
    required property string badge
    required property string link
    required property string passcode
    required property string time

    signal removed

    text: name
    radius: 24
    horizontalPadding: 14
    verticalPadding: 12
    Accessible.description: link

    background: Rectangle {
        radius: row.radius
        color: Tones.card

        InkOverlay {
            anchors.fill: parent
            isPressed: row.down
            isHovered: row.hovered
            isFocused: row.visualFocus
            radius: row.radius
        }
    }
    contentItem: RowLayout {
        spacing: 12

        Rectangle {
            implicitWidth: 40
            implicitHeight: 40
            radius: 12
            color: Theme.primaryContainer

            AppText {
                anchors.centerIn: parent
                text: row.badge
                font.weight: Font.ExtraBold
                color: Theme.onPrimaryContainer
            }
        }
        ColumnLayout {
            spacing: 2

            RowLayout {
                spacing: 8

                AppText {
                    text: row.name
                    font.pixelSize: Theme.bodyMedium.pixelSize
                    font.weight: Font.DemiBold
                }
                PillBadge {
                    visible: row.passcode !== ""
                    text: "码 " + row.passcode
                }
                Item { Layout.fillWidth: true }
            }
            AppText {
                Layout.fillWidth: true
                text: row.link.replace(/^https?:\/\//, "")
                elide: Text.ElideRight
                color: Theme.onSurfaceVariant
            }
            AppText {
                Layout.fillWidth: true
                text: TimeLabels.formatTimeAgo(row.time)
                font: Theme.bodySmall
                color: Theme.onSurfaceVariant
            }
        }
        IconButton {
            iconName: "close"
            iconSize: 20
            text: "删除记录"
            onClicked: row.removed()
        }
    }
}
