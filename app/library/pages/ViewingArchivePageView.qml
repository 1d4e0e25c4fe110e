import QtQuick
import QtQuick.Layouts
import Kivora.LibraryPages
import Kivora.Ui

AppPage {
    id: view

    title: "观影档案"

    ViewingArchivePage { id: archive }

    readonly property bool hasFailed: archive.records.errorText !== ""
    readonly property bool isLoaded: archive.records.isAtEnd && !hasFailed

    AppListView {
        id: list

        anchors.fill: parent
        maximumWidth: Columns.posters
        sideMargin: view.width >= 600 ? 32 : 16
        visible: view.isLoaded
        model: archive.records
        spacing: 8
        topMargin: 8
        bottomMargin: 24

        header: Item {
            width: list.rowWidth
            height: head.height + 8

            Column {
                id: head

                width: parent.width

                ArchiveSummary {
                    width: parent.width
                    page: archive
                }
                Item { width: 1; height: 24 }
                AccentLabel {
                    width: parent.width
                    label: "最近记录"

                    AppText {
                        text: list.count + " 条"
                        font: Theme.bodySmall
                        color: Theme.onSurfaceVariant
                    }
                }
                SurfaceCard {
                    width: parent.width
                    visible: list.count === 0

                    child: EmptyStateView {
                        iconName: "movie"
                        title: "还没有观影记录"
                        message: "在房间看完一部片后，会在这里留下记录"
                        isCompact: true
                    }
                }
            }
        }
        delegate: SwipeToRemove {
            id: row

            required property var item
            required property int index

            width: list.rowWidth
            canSwipe: item.id !== ""
            onRemoveRequested: archive.remove(item.id)

            WatchTicket {
                id: ticket

                width: row.width
                record: row.item
                number: row.index + 1
                onLongPressed: point => {
                    menu.recordId = row.item.id
                    menu.popup(ticket, point.x, point.y)
                }
            }
        }
    }
    RefreshArea {
        anchors.fill: list
        visible: view.isLoaded
        flickable: list
        isRefreshing: archive.records.isLoading
        onRefreshed: archive.records.refresh()
    }
    LoadingSpinner {
        anchors.centerIn: parent
        visible: !view.isLoaded && !view.hasFailed
    }
    EmptyStateView {
        anchors.fill: parent
        visible: view.hasFailed
        iconName: "cloud_off"
        title: "加载失败"
        message: archive.records.errorText

        TonalButton {
            iconName: "refresh"
            text: "重试"
            onClicked: archive.records.refresh()
        }
    }

    AppMenu {
        id: menu

        property string recordId

        MenuOptionItem {
            text: "删除记录"
            iconName: "delete"
            isDestructive: true
            onTriggered: archive.remove(menu.recordId)
        }
    }
}
