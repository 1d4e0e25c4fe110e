import QtQuick
import QtQuick.Layouts
import QtQuick.Templates as T
import Kivora.Core
import Kivora.RoomLobby
import Kivora.RoomOpening
import Kivora.Ui

/// Every place where something to watch can be found.
AppPage {
    id: view

    title: "片源"
    hasBar: false

    SourcePickerPage { id: page }

    Flickable {
        id: scroller

        anchors.fill: parent
        contentHeight: content.height
        boundsBehavior: Flickable.StopAtBounds
        T.ScrollBar.vertical: AppScrollBar {}

        Column {
            id: content

            anchors.horizontalCenter: parent.horizontalCenter
            width: Math.min(scroller.width, Columns.lists)
            bottomPadding: 32
            spacing: 12

            HomeTopBar {
                width: parent.width
                title: view.title
            }
            PressableCard {
                x: 20
                width: parent.width - 40
                visible: page.canSearch
                text: "搜番剧、剧集、网盘资源"
                radius: 24
                padding: 12
                onClicked: Navigator.show("VideoSearchPage")

                RowLayout {
                    spacing: 12

                    Icon { name: "search" }
                    AppText {
                        Layout.fillWidth: true
                        text: "搜番剧、剧集、网盘资源"
                        color: Theme.onSurfaceVariant
                        Accessible.ignored: true
                    }
                }
            }
            AppText {
                x: 32
                width: parent.width - 64
                visible: page.canSearch && text !== ""
                text: page.searchCaption
                font: Theme.bodySmall
                color: Theme.onSurfaceVariant
            }
            HomeSectionHeading {
                width: parent.width
                visible: linkTools.count > 0
                title: "解析链接"
            }
            Grid {
                id: tools

                x: 20
                width: parent.width - 40
                visible: linkTools.count > 0
                columns: 2
                spacing: 12

                Repeater {
                    id: linkTools
                    model: page.linkTools

                    LinkToolTile {
                        required property var item

                        width: (tools.width - tools.spacing) / 2
                        option: item
                    }
                }
            }
            SourceRows {
                width: parent.width
                title: "我的片库"
                options: page.library
                unconnectedPage: page.isMediaServerConnected ? "" : "EmbyHomePage"
            }
            SourceRows {
                width: parent.width
                title: "动漫"
                options: page.animeTools
            }
        }
    }
    EmptyStateView {
        anchors { fill: parent; topMargin: 80 }
        visible: page.isEmpty
        iconName: "explore"
        title: "片源还没有开放"
        message: "已经有视频直链的话，可以直接开个房间"

        FilledButton {
            text: "开个房间"
            onClicked: Navigator.show("CreateRoomFromLinkSheet")
        }
    }
}
