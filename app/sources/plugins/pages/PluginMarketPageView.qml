import QtQuick
import Kivora.PluginsPages
import Kivora.Ui

/// The repository of search rules.
AppPage {
    id: view

    title: "规则仓库"
    scroller: list
    actions: IconButton {
        iconName: "add"
        text: "创建插件"
        onClicked: page.create()
    }

    PluginMarketPage { id: page }

    PagedListView {
        id: list

        anchors.fill: parent
        sideMargin: 16
        topMargin: 8
        bottomMargin: 24
        focus: true
        keyNavigationEnabled: true
        pages: page.plugins
        emptyIcon: "extension_off"
        emptyTitle: "暂无可用插件"
        emptyMessage: "请检查网络连接或稍后重试"
        loadingView: MarketSkeleton {}

        delegate: MarketPluginRow {
            required property int index

            width: list.rowWidth
            isFirst: index === 0
            isLast: index === ListView.view.count - 1
            market: page
        }
    }
}
