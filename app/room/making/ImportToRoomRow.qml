import QtQuick
import QtQuick.Layouts
import Kivora.Ui

/// One of one's own rooms, to be chosen.
TileInk {
    id: row

    /// The record, with "is_private" as a truth value.
    required property var room

    text: String(room.name ?? "未命名房间")
    horizontalPadding: 16
    verticalPadding: 12

    RowLayout {
        spacing: 16

        RemoteImage {
            readonly property Component sign: Rectangle {
                radius: 16
                color: Tones.chip

                Icon {
                    anchors.centerIn: parent
                    name: "movie"
                    size: 22
                    color: Theme.onSurfaceVariant
                }
            }

            Layout.preferredWidth: 64
            Layout.preferredHeight: 48
            radius: 16
            source: String(row.room.video_avatar ?? "")
            placeholder: sign
            errorView: sign
            Accessible.ignored: true
        }
        ColumnLayout {
            Layout.fillWidth: true
            spacing: 4

            RowLayout {
                spacing: 8

                AppText {
                    Layout.fillWidth: true
                    text: row.text
                    font: Theme.titleSmall
                    Accessible.ignored: true
                }
                IconTag {
                    iconName: row.room.is_private ? "lock" : "public"
                    label: row.room.is_private ? "私密" : "公开"
                }
            }
            RowLayout {
                spacing: 4

                Icon {
                    name: "people"
                    size: 15
                    color: Theme.onSurfaceVariant
                }
                AppText {
                    text: String(row.room.current_members ?? 0)
                    color: Theme.onSurfaceVariant
                    font: Theme.bodySmall
                }
                AppText {
                    Layout.leftMargin: 8
                    Layout.fillWidth: true
                    text: String(row.room.room_code ?? "----")
                    color: Theme.onSurfaceVariant
                    opacity: 0.7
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
