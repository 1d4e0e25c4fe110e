import QtQuick
import QtQuick.Layouts
import Kivora.RoomPlaylist
import Kivora.Ui

/// Puts the episodes of a room in order.
AppPage {
    id: view

    required property var playlist
    property var candidates: []
    property string roomCode

    subtitle: `${editor.ids.length} 集`
    actions: [
        IconButton {
            iconName: "add_link"
            text: "添加视频链接"
            onClicked: editor.openAddLinkSheet()
        },
        MenuButton {
            menu: AppMenu {
                MenuOptionItem {
                    text: "选择多集"
                    iconName: "checklist"
                    onTriggered: selection.isActive = true
                }
                MenuOptionItem {
                    text: "批量重命名"
                    iconName: "drive_file_rename_outline"
                    onTriggered: editor.autoRename()
                }
            }
        },
        FilledButton {
            anchors.verticalCenter: parent?.verticalCenter
            text: "保存"
            enabled: editor.isChanged
            onClicked: editor.save()
        }
    ]
    selectionBar: SelectionBar {
        selection: selection
        all: editor.ids

        IconButton {
            iconName: "delete"
            text: "移除"
            onClicked: {
                editor.removeAll(selection.keys)
                selection.end()
            }
        }
    }

    RoomPlaylistEditor {
        id: editor

        playlist: view.playlist
        candidates: view.candidates
        roomCode: view.roomCode
        onCloseRequested: answer => view.route.close(answer)
    }
    Selection { id: selection }
    Binding {
        target: view.route
        property: "holdsBack"
        value: true
    }
    Connections {
        target: view.route
        function onBackRequested() { selection.isActive ? selection.end() : editor.leave() }
    }

    SurfaceCard {
        id: offer

        anchors { top: parent.top; topMargin: 8; horizontalCenter: parent.horizontalCenter }
        width: list.width - 32
        height: visible ? implicitHeight : 0
        visible: editor.candidates.length > 0
        color: Theme.secondaryContainer

        RowLayout {
            spacing: 12

            Icon {
                name: "playlist_add"
                color: Theme.onSecondaryContainer
            }
            AppText {
                Layout.fillWidth: true
                text: editor.candidates.length === 1 ? `「${editor.candidates[0].name ?? ""}」` : `${editor.candidates.length} 集可以加进来`
                color: Theme.onSecondaryContainer
                wrapMode: Text.Wrap
                maximumLineCount: 2
            }
            FilledButton {
                text: "加到末尾"
                onClicked: {
                    editor.addCandidates()
                    list.positionViewAtEnd()
                }
            }
        }
    }
    ReorderableList {
        id: list

        anchors { top: offer.bottom; topMargin: 8; bottom: parent.bottom; horizontalCenter: parent.horizontalCenter }
        width: Math.min(parent.width, 840)
        leftMargin: 16
        rightMargin: 16
        bottomMargin: 24
        model: editor.entries
        onMoved: (from, to) => editor.move(from, to)
        delegate: ReorderableRow {
            id: row

            required property var item

            width: list.width - 32

            PlaylistEntryTile {
                number: row.index + 1
                entry: row.item
                selection: selection
                editor: editor
            }
        }
    }
    EmptyStateView {
        anchors.fill: list
        visible: editor.ids.length === 0
        iconName: "playlist_play"
        title: "播放列表是空的"
        message: "添加一个视频链接，就可以开始看了"

        TonalButton {
            iconName: "add_link"
            text: "添加视频链接"
            onClicked: editor.openAddLinkSheet()
        }
    }
}
