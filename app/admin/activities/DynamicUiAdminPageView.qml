import QtQuick
import Kivora.AdminActivities
import Kivora.Ui

/// All screens that the service describes, and what administrators do with them.
AppPage {
    id: view

    title: "动态UI配置管理"
    actions: [
        IconButton {
            iconName: "refresh"
            text: "刷新配置"
            onClicked: page.configs.refresh()
        },
        IconButton {
            iconName: "add"
            text: "添加配置"
            onClicked: page.add()
        }
    ]

    DynamicUiAdminPage { id: page }

    PagedListView {
        id: list

        anchors.fill: parent
        sideMargin: 16
        topMargin: 8
        bottomMargin: 24
        spacing: 16
        pages: page.configs
        hasRefreshButton: false
        emptyView: EmptyStateView {
            iconName: "widgets"
            title: "暂无动态UI配置"
            message: "点击右上角的 + 按钮添加新配置"

            FilledButton {
                iconName: "add"
                text: "添加配置"
                onClicked: page.add()
            }
        }
        delegate: DynamicUiConfigCard {
            required property var item

            width: list.rowWidth
            config: item
            isBusy: page.busyKeys.includes(item.key)
            onViewed: page.viewJson(item)
            onPreviewed: page.preview(item)
            onEdited: page.edit(item)
            onSwitched: isOnline => page.setEnabled(item.key, isOnline)
            onRemoved: page.remove(item.key)
        }
    }
}
