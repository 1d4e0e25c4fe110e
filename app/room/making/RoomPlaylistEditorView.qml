import QtQuick
import QtQuick.Layouts
import Kivora.RoomMaking
import Kivora.Ui

/// Puts the episodes of a room in order.
AppPage {
    id: view

    required property var playlist
    property var unsaved: []
    property var candidates: []
    property string roomCode

    // An entry of a menu has a signal of the same name, which hides it there.
    function startChoosing(): void { chosen.isActive = true }
    function removeChosen(): void {
        page.removeAll(chosen.keys)
        chosen.end()
    }

    Keys.onDeletePressed: if (chosen.count > 0) removeChosen()
    subtitle: `${page.ids.length} 集`
    actions: [
        IconButton {
            iconName: "add_link"
            text: "添加视频链接"
            onClicked: page.openAddLinkSheet()
        },
        MenuButton {
            popup: AppMenu {
                MenuOptionItem {
                    text: "选择多集"
                    iconName: "checklist"
                    onTriggered: view.startChoosing()
                }
                MenuOptionItem {
                    text: "批量重命名"
                    iconName: "drive_file_rename_outline"
                    onTriggered: page.autoRename()
                }
            }
        },
        FilledButton {
            anchors.verticalCenter: parent?.verticalCenter
            text: "保存"
            enabled: page.isChanged
            onClicked: page.save()
        }
    ]
    selectionBar: SelectionBar {
        selection: chosen
        all: page.ids

        IconButton {
            iconName: "delete"
            text: "移除"
            onClicked: view.removeChosen()
        }
    }

    RoomPlaylistEditor {
        id: page

        playlist: view.playlist
        unsaved: view.unsaved
        candidates: view.candidates
        roomCode: view.roomCode
        onCloseRequested: answer => view.route.close(answer)
    }
    Selection { id: chosen }
    Binding {
        target: view.route
        property: "holdsBack"
        value: true
    }
    Connections {
        target: view.route
        function onBackRequested() { chosen.isActive ? chosen.end() : page.leave() }
    }

    SurfaceCard {
        id: offer

        anchors { top: parent.top; topMargin: 8; horizontalCenter: parent.horizontalCenter }
        width: list.rowWidth
        height: visible ? implicitHeight : 0
        visible: page.candidates.length > 0
        color: Theme.secondaryContainer

        RowLayout {
            spacing: 12

            Icon {
                name: "playlist_add"
                color: Theme.onSecondaryContainer
            }
            AppText {
                Layout.fillWidth: true
                text: page.candidates.length === 1 ? `「${page.candidates[0].name ?? ""}」` : `${page.candidates.length} 集可以加进来`
                color: Theme.onSecondaryContainer
                wrapMode: Text.Wrap
                maximumLineCount: 2
            }
            FilledButton {
                text: "加到末尾"
                onClicked: {
                    page.addCandidates()
                    list.positionViewAtEnd()
                }
            }
        }
    }
    ReorderableList {
        id: list

        anchors { top: offer.bottom; topMargin: 8; bottom: parent.bottom; left: parent.left; right: parent.right }
        sideMargin: 16
        bottomMargin: 24
        model: page.entries
        onMoved: (from, to) => page.move(from, to)
        delegate: ReorderableRow {
            id: row

            required property var item

            PlaylistEntryTile {
                number: row.index + 1
                entry: row.item
                selection: chosen
                editor: page
            }
        }
    }
    EmptyStateView {
        anchors.fill: list
        visible: page.ids.length === 0
        iconName: "playlist_play"
        title: "播放列表是空的"
        message: "添加一个视频链接，就可以开始看了"

        TonalButton {
            iconName: "add_link"
            text: "添加视频链接"
            onClicked: page.openAddLinkSheet()
        }
    }
}
