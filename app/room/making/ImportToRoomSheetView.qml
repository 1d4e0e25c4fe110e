import QtQuick
import QtQuick.Layouts
import Kivora.Ui

/// Asks which of one's own rooms gets a video, and how. Closes with {"room", "way"}.
SheetFrame {
    id: view

    /// What ImportToRoomRow shows of each.
    required property var rooms
    required property string title
    required property int episodeCount
    required property bool canAppend
    required property bool canEdit
    property var chosen: null

    readonly property string summary: episodeCount < 2 ? title : `${title} · 共 ${episodeCount} 集`
    readonly property var ways: [
        { way: "override", iconName: "play_circle", title: "覆盖并播放", subtitle: "房间只留这一个视频，其他人会立刻同步切过来", isOffered: true },
        { way: "append", iconName: "playlist_add", title: "追加到播放列表", subtitle: "保留房间原有剧集，把这次选的并到后面", isOffered: canAppend },
        { way: "edit", iconName: "edit_note", title: "编辑房间播放列表", subtitle: "打开播放列表编辑器，手动挑选、排序后再保存", isOffered: canEdit }
    ].filter(option => option.isOffered)

    heightFactor: 0.8
    Accessible.name: "导入到房间"
    onChosenChanged: {
        if (!chosen)
            list.forceActiveFocus(Qt.TabFocusReason)
    }
    Keys.onEscapePressed: event => {
        event.accepted = chosen !== null
        chosen = null
    }

    head: SheetHead {
        title: view.chosen ? `导入到「${view.chosen.name ?? "房间"}」` : "导入到房间"
        subtitle: view.chosen ? "选择导入方式" : `当前视频：${view.summary}`
        hasBack: view.chosen !== null
        onBackClicked: view.chosen = null
    }
    content: Column {
        x: 16
        width: view.width - 32
        topPadding: 8
        bottomPadding: 24
        spacing: 12

        Row {
            visible: !view.chosen
            leftPadding: 8
            spacing: 8

            Icon {
                anchors.verticalCenter: parent.verticalCenter
                name: "meeting_room"
                size: 18
                color: Theme.primary
            }
            AppText {
                text: `我的房间 · ${view.rooms.length} 个`
                font: Theme.labelLarge
            }
        }
        AppListView {
            id: list

            x: -parent.x
            width: view.width
            sideMargin: 16
            height: Math.min(contentHeight, view.availableHeight - y - parent.bottomPadding)
            visible: !view.chosen
            focus: true
            spacing: 4
            keyNavigationEnabled: false
            model: view.rooms

            delegate: SegmentedListItem {
                id: item

                required property int index
                required property var modelData

                width: list.rowWidth
                isFirst: index === 0
                isLast: index === list.count - 1

                ImportToRoomRow {
                    focus: item.index === 0
                    room: item.modelData
                    onClicked: view.chosen = room
                }
            }
        }
        SurfaceCard {
            width: parent.width
            visible: view.chosen !== null

            RowLayout {
                spacing: 12

                Icon {
                    name: "movie"
                    color: Theme.primary
                }
                TileText {
                    title: view.title
                    subtitle: view.episodeCount < 2 ? "单个视频" : `已选 ${view.episodeCount} 集`
                }
            }
        }
        Repeater {
            model: view.chosen ? view.ways : []

            SourceOptionRow {
                required property int index
                required property var modelData

                width: parent.width
                // Enter does what costs the room none of its episodes, and one sees that the bright row is not it.
                Component.onCompleted: if (index === Math.min(1, view.ways.length - 1)) forceActiveFocus(Qt.TabFocusReason)
                iconName: modelData.iconName
                title: modelData.title
                subtitle: modelData.subtitle
                isHighlighted: index === 0
                onClicked: view.route.close({ room: view.chosen, way: modelData.way })
            }
        }
    }
}
