import QtQuick
import QtQuick.Layouts
import Kivora.AdminRooms
import Kivora.Ui

/// The rooms that somebody is watching in at this moment.
AppPage {
    id: view

    readonly property bool hasRooms: page.loading.isThere && page.roomCount > 0

    title: "活跃房间"
    actions: IconButton {
        iconName: "refresh"
        text: "刷新"
        onClicked: page.load()
    }

    ActiveRoomsAdminPage { id: page }

    component Figure: Column {
        id: figure

        required property real value
        required property string label

        Layout.fillWidth: true
        Layout.preferredWidth: 1
        spacing: 2

        AppText {
            width: parent.width
            text: figure.value
            font.pixelSize: 24
            font.weight: Font.Bold
            horizontalAlignment: Text.AlignHCenter
        }
        AppText {
            width: parent.width
            text: figure.label
            color: Theme.onSurfaceVariant
            font: Theme.bodySmall
            horizontalAlignment: Text.AlignHCenter
        }
    }

    SurfaceCard {
        id: figures

        anchors { top: parent.top; topMargin: 8; horizontalCenter: parent.horizontalCenter }
        width: list.rowWidth
        visible: view.hasRooms
        radius: 24

        RowLayout {
            Figure { value: page.roomCount; label: "活跃房间" }
            Figure { value: page.totalOnline; label: "在线人数" }
            Figure { value: page.mostOnline; label: "最热房间" }
        }
    }
    AppListView {
        id: list

        anchors { top: figures.bottom; topMargin: 12; bottom: parent.bottom; left: parent.left; right: parent.right }
        visible: view.hasRooms
        model: page.rooms
        spacing: 8
        sideMargin: 20
        // The button that floats there covers no card.
        bottomMargin: 96
        boundsBehavior: Flickable.DragOverBounds

        delegate: ActiveRoomTile {
            required property int index
            required property var item

            width: list.rowWidth
            card: item
            onClicked: page.openRoom(index)
        }
    }
    RefreshArea {
        anchors.fill: parent
        enabled: !page.loading.isLoading
        flickable: list
        hasButton: false
        onRefreshed: page.load()
    }
    LoadingStates {
        anchors.fill: parent
        loading: page.loading
        loadingText: "正在加载活跃房间"
        onRetried: page.load()
    }
    EmptyStateView {
        anchors.fill: parent
        visible: page.loading.isThere && page.roomCount === 0
        iconName: "weekend"
        title: "暂无活跃房间"
        message: "当前没有正在观看的房间"

        TonalButton {
            iconName: "refresh"
            text: "刷新"
            onClicked: page.load()
        }
    }
    FilledButton {
        anchors { right: parent.right; bottom: parent.bottom; margins: 20 }
        implicitHeight: 52
        iconName: "input"
        text: "加入房间"
        onClicked: page.askForCode()
    }
}
