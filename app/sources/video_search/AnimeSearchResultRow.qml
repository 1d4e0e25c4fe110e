import QtQuick
import QtQuick.Layouts
import Kivora.Ui

/// A title that a rule source has found.
TileInk {
    id: row

    required property string title
    /// The name of the rule; none where it is plain to see.
    property string source

    signal copyAsked

    text: title
    horizontalPadding: 14
    verticalPadding: 10
    Accessible.description: source

    RowLayout {
        spacing: 14

        Rectangle {
            implicitWidth: 40
            implicitHeight: 40
            radius: Theme.radiusMedium
            color: Theme.primaryContainer

            Icon {
                anchors.centerIn: parent
                name: "play_arrow"
                color: Theme.onPrimaryContainer
            }
        }
        ColumnLayout {
            Layout.fillWidth: true
            spacing: 2

            AppText {
                Layout.fillWidth: true
                text: row.title
                font.weight: Font.DemiBold
                wrapMode: Text.Wrap
                maximumLineCount: 2
                elide: Text.ElideRight
                Accessible.ignored: true
            }
            RowLayout {
                visible: row.source !== ""
                spacing: 4

                Icon {
                    name: "language"
                    size: 14
                    color: Theme.onSurfaceVariant
                }
                AppText {
                    Layout.fillWidth: true
                    text: row.source
                    font: Theme.bodySmall
                    color: Theme.onSurfaceVariant
                    elide: Text.ElideRight
                    Accessible.ignored: true
                }
            }
        }
        IconButton {
            iconName: "content_copy"
            iconSize: 20
            text: "复制链接"
            onClicked: row.copyAsked()
        }
    }
}
