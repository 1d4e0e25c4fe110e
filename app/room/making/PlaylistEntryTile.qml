import QtQuick
import QtQuick.Layouts
import Kivora.RoomMaking
import Kivora.Ui

/// One episode in the editor, with what can be done with it.
TileInk {
    id: tile

    required property int number
    /// A PlaylistEntry.
    required property var entry
    required property Selection selection
    required property RoomPlaylistEditor editor

    text: entry.name
    horizontalPadding: 16
    verticalPadding: 10
    onClicked: selection.isActive ? selection.toggle(entry.id) : editor.rename(entry.id)

    data: LongPress { onRequested: tile.selection.toggle(tile.entry.id) }
    contentItem: RowLayout {
        spacing: 12

        SelectionMark {
            selection: tile.selection
            key: tile.entry.id
        }
        AppText {
            Layout.preferredWidth: 28
            text: tile.number
            color: Theme.onSurfaceVariant
            font: Theme.labelLarge
            horizontalAlignment: Text.AlignHCenter
            Accessible.ignored: true
        }
        ColumnLayout {
            Layout.fillWidth: true
            spacing: 2

            RowLayout {
                spacing: 8

                AppText {
                    Layout.fillWidth: true
                    text: tile.entry.name
                    font: Theme.titleSmall
                    Accessible.ignored: true
                }
                PillBadge {
                    visible: tile.entry.isNew
                    text: "新"
                }
            }
            AppText {
                Layout.fillWidth: true
                text: tile.entry.shownUrl
                color: Theme.onSurfaceVariant
                font: Theme.bodySmall
                elide: Text.ElideMiddle
                Accessible.ignored: true
            }
        }
        MenuButton {
            visible: !tile.selection.isActive
            popup: AppMenu {
                MenuOptionItem {
                    text: "重命名"
                    iconName: "edit"
                    onTriggered: tile.editor.rename(tile.entry.id)
                }
                MenuOptionItem {
                    text: "更新链接"
                    iconName: "refresh"
                    onTriggered: tile.editor.updateUrl(tile.entry.id)
                }
                MenuOptionItem {
                    text: "复制链接"
                    iconName: "content_copy"
                    onTriggered: tile.editor.copyUrl(tile.entry.id)
                }
                MenuOptionItem {
                    text: "移除"
                    iconName: "delete"
                    isDestructive: true
                    onTriggered: tile.editor.remove(tile.entry.id)
                }
            }
        }
    }
}
