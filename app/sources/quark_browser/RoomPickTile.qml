import QtQuick
import QtQuick.Layouts
import Kivora.Ui

/// One of one's own rooms, found by its code.
PressableCard {
    id: tile

    required property var room
    readonly property string privacy: room.is_private ? "私密" : "公开"

    accessibleName: (room.name ?? "") + "，" + privacy

    RowLayout {
        spacing: 14

        Rectangle {
            implicitWidth: 48
            implicitHeight: 48
            radius: 24
            color: Theme.secondaryContainer

            AppText {
                anchors { fill: parent; margins: 6 }
                text: tile.room.room_code ?? ""
                color: Theme.onSecondaryContainer
                font.pixelSize: 14
                font.weight: Font.Bold
                elide: Text.ElideNone
                fontSizeMode: Text.Fit
                minimumPixelSize: 8
                horizontalAlignment: Text.AlignHCenter
                verticalAlignment: Text.AlignVCenter
            }
        }
        ColumnLayout {
            Layout.fillWidth: true
            spacing: 4

            AppText {
                Layout.fillWidth: true
                text: tile.room.name ?? ""
                font.pixelSize: 14
                font.weight: Font.DemiBold
                wrapMode: Text.Wrap
                maximumLineCount: 2
            }
            RowLayout {
                spacing: 8

                IconTag {
                    iconName: tile.room.is_private ? "lock" : "public"
                    label: tile.privacy
                }
                AppText {
                    text: (tile.room.current_members ?? 0) + "/" + (tile.room.max_members ?? 0) + " 人"
                    color: Theme.onSurfaceVariant
                    font: Theme.bodySmall
                }
            }
        }
        Icon {
            name: "chevron_right"
            color: Theme.onSurfaceVariant
        }
    }
}
