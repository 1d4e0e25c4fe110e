import QtQuick
import QtQuick.Layouts
import Kivora.ClassicRooms
import Kivora.Core
import Kivora.Ui

/// The rooms that are open to all, and one's own.
AppPage {
    id: view

    readonly property bool hasPublicRooms: page.hasPublicRooms
    readonly property bool isMine: !hasPublicRooms || tabs.currentIndex === 1

    title: AppStrings.text("房间", "Rooms")
    hasBar: false
    // One's own rooms stay on screen when the others are offered again.
    onHasPublicRoomsChanged: if (!hasPublicRooms) tabs.currentIndex = 1

    RoomListPage { id: page }

    PageTitleRow {
        id: heading

        anchors.horizontalCenter: parent.horizontalCenter
        width: Math.min(parent.width, Columns.lists)
        titleItem: Column {
            AppText {
                text: view.title
                font.pixelSize: 24
                font.weight: Font.Black
                Accessible.role: Accessible.Heading
            }
            AppText {
                text: AppStrings.text("创建或加入观影房间", "Create or join a viewing room")
                color: Theme.onSurfaceVariant
                font: Theme.bodySmall
            }
        }

        RoomSearchBox {
            id: search

            visible: page.hasPublicRooms && tabs.currentIndex === 0
            onSearched: text => page.query = text
        }
    }
    AppTabBar {
        id: tabs

        property int last: 0

        anchors { top: heading.bottom; horizontalCenter: parent.horizontalCenter }
        width: heading.width
        height: visible ? implicitHeight : 0
        visible: page.hasPublicRooms
        onCurrentIndexChanged: {
            if (currentIndex < 0 || currentIndex === last)
                return
            last = currentIndex
            search.clear()
            page.refresh()
        }

        AppTabButton { text: AppStrings.text("公开", "Public") }
        AppTabButton { text: AppStrings.text("我的", "Mine") }
    }
    Item {
        id: area

        anchors { top: tabs.bottom; bottom: parent.bottom }
        width: parent.width
        clip: true

        Loader {
            anchors { top: parent.top; bottom: parent.bottom; horizontalCenter: parent.horizontalCenter }
            width: heading.width
            active: page.isLoading
            sourceComponent: RoomListPlaceholder {}
        }
        EmptyStateView {
            anchors.fill: parent
            visible: page.errorText !== "" && !page.isLoading
            iconName: "cloud_off"
            title: AppStrings.text("加载失败", "Could not load")
            message: page.errorText

            TonalButton {
                iconName: "refresh"
                text: AppStrings.text("重试", "Try again")
                onClicked: page.refresh()
            }
        }
        ClassicRoomList {
            anchors.fill: parent
            visible: !view.isMine && !page.isLoading && page.errorText === ""
            page: page
            rooms: page.publicRooms
            roomCount: page.publicRoomCount
            heading: page.query !== "" ? AppStrings.text(`找到 ${page.publicRoomCount} 个结果`, `Found ${page.publicRoomCount} results`) : ""
            emptyTitle: page.query !== "" ? AppStrings.text("没有找到匹配的房间", "No matching rooms found")
                                          : AppStrings.text("暂无公开房间", "No public rooms")
        }
        ClassicRoomList {
            anchors.fill: parent
            visible: view.isMine && !page.isLoading && page.errorText === "" && (page.myRoomCount > 0 || page.starters.length === 0)
            page: page
            rooms: page.myRooms
            roomCount: page.myRoomCount
            marksPublic: true
            emptyTitle: AppStrings.text("暂无私密房间", "No private rooms")
        }
        StarterPlaylist {
            anchors.fill: parent
            visible: view.isMine && !page.isLoading && page.errorText === "" && page.myRoomCount === 0 && page.starters.length > 0
            entries: page.starters
            onRefreshed: page.refresh()
            onChosen: entry => page.createFromStarter(entry)
        }
        AppProgressBar {
            width: parent.width
            height: 2
            visible: page.isRefreshing
        }
    }
    RoomActionButtons {
        anchors { right: parent.right; bottom: parent.bottom; margins: 20 }
        onJoinWanted: page.askForCode()
        onCreateWanted: Navigator.show("CreateRoomSheet")
    }
}
