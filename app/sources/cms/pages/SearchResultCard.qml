import QtQuick
import QtQuick.Layouts
import Kivora.Ui

/// A film or a series that was found.
TileInk {
    id: card

    /// A CmsSearchResult.
    required property var item

    text: item.title || "未知标题"
    radius: Theme.radiusLarge
    padding: 12
    Accessible.description: [item.subtitle, item.type, item.summary].join(" ")

    background: Rectangle {
        radius: card.radius
        color: Tones.card

        InkOverlay {
            anchors.fill: parent
            radius: card.radius
            isPressed: card.down
            isHovered: card.hovered
            isFocused: card.visualFocus
        }
    }
    contentItem: RowLayout {
        spacing: 12

        RemoteImage {
            id: poster

            readonly property Component sign: Rectangle {
                radius: Theme.radiusMedium
                color: Tones.chip

                Icon {
                    anchors.centerIn: parent
                    name: "movie"
                    opacity: 0.6
                }
            }

            Layout.preferredWidth: 120
            Layout.preferredHeight: 90
            Layout.alignment: Qt.AlignTop
            radius: Theme.radiusMedium
            source: card.item.poster
            placeholder: sign
            errorView: sign
            Accessible.ignored: true

            Rectangle {
                anchors { right: parent.right; bottom: parent.bottom; margins: 6 }
                width: 24
                height: 24
                radius: 12
                // Dark in every theme: it lies on a picture.
                color: "#99000000"

                Icon {
                    anchors.centerIn: parent
                    name: "play_arrow"
                    size: 16
                    color: "white"
                }
            }
        }
        ColumnLayout {
            Layout.alignment: Qt.AlignTop
            spacing: 4

            AppText {
                Layout.fillWidth: true
                text: card.text
                font.pixelSize: 15
                font.weight: Font.Bold
                wrapMode: Text.Wrap
                maximumLineCount: 2
                elide: Text.ElideRight
                Accessible.ignored: true
            }
            AppText {
                Layout.fillWidth: true
                visible: text !== ""
                text: card.item.subtitle
                font: Theme.bodySmall
                color: Theme.onSurfaceVariant
                Accessible.ignored: true
            }
            IconTag {
                visible: label !== ""
                iconName: "category"
                label: card.item.type
            }
            AppText {
                Layout.fillWidth: true
                visible: text !== ""
                text: card.item.summary
                font: Theme.labelSmall
                color: Theme.onSurfaceVariant
                wrapMode: Text.Wrap
                maximumLineCount: 2
                elide: Text.ElideRight
                Accessible.ignored: true
            }
        }
    }
}
