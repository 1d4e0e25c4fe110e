import QtQuick
import Kivora.AdminReleases
import Kivora.Ui

/// The versions of the client that the service offers.
AppPage {
    id: view

    title: "版本管理"
    scroller: list
    actions: IconButton {
        iconName: "add"
        text: "发布新版本"
        onClicked: page.publish()
    }

    AdminAppVersionsPage { id: page }

    Flow {
        id: chips

        anchors.horizontalCenter: parent.horizontalCenter
        y: 8
        width: list.rowWidth
        spacing: 8

        Repeater {
            model: page.platforms

            PlatformChip {
                required property appSystem modelData

                system: modelData
                count: page.counts[system.value]
                checked: system.value === page.platformFilter
                onClicked: page.platformFilter = system.value
            }
        }
    }
    PagedListView {
        id: list

        anchors { top: chips.bottom; topMargin: 12; bottom: parent.bottom; left: parent.left; right: parent.right }
        sideMargin: 20
        bottomMargin: 32
        spacing: 12
        pages: page.versions
        loadingView: Item {
            LoadingSpinner {
                anchors.centerIn: parent
                size: 44
                label: "加载中"
            }
        }
        emptyView: EmptyStateView {
            readonly property string platform: page.platforms.find(
                system => system.value === page.platformFilter).label

            isCompact: page.hasVersions
            iconName: page.hasVersions ? "filter_alt" : "new_releases"
            title: page.hasVersions ? platform + " 还没有发布记录" : "暂无版本记录"
            message: page.hasVersions ? "换个平台看看，或点「+」发布新版本" : "点击右上角的「+」发布新版本"
        }
        delegate: SwipeToRemove {
            id: row

            required property var item

            width: list.rowWidth
            onRemoveRequested: page.remove(item.id)

            AppVersionCard {
                width: parent.width
                version: row.item
                onClicked: page.edit(row.item)
                onRemoveWanted: page.remove(row.item.id)
            }
        }
    }
}
