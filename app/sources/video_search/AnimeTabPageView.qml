import QtQuick
import QtQuick.Layouts
import Kivora.Core
import Kivora.Ui
import Kivora.VideoSearch

/// Anime from all rule sources, with a filter for each of them.
AppPage {
    id: view

    function openMarket(): void { Navigator.show("PluginMarketPage") }

    title: "动漫搜索"
    scroller: results
    actions: IconButton {
        iconName: "extension"
        text: "规则仓库"
        onClicked: view.openMarket()
    }

    AnimeTabPage { id: page }

    ColumnLayout {
        id: head

        anchors.horizontalCenter: parent.horizontalCenter
        width: results.rowWidth
        spacing: 12

        RuleSourceSearchBar {
            id: field

            Layout.fillWidth: true
            focus: true
            onSearched: text => {
                results.forceActiveFocus()
                page.search(text)
            }
        }
        AppProgressBar {
            Layout.fillWidth: true
            visible: page.isLoading || page.found.isSearching
            value: page.found.total > 0 ? page.found.completed / page.found.total : -1
        }
        PillTabBar {
            Layout.fillWidth: true
            visible: page.found.count > 0
            model: page.found.groups
            selected: page.found.group
            onChosen: key => {
                page.found.group = key
                results.positionViewAtBeginning()
            }
        }
    }
    Item {
        anchors { top: head.bottom; topMargin: 12; bottom: parent.bottom; left: parent.left; right: parent.right }

        AppListView {
            id: results

            anchors.fill: parent
            maximumWidth: Columns.posters
            sideMargin: view.width >= 600 ? 32 : 16
            visible: page.keyword !== ""
            model: page.found.rows
            spacing: 4
            bottomMargin: 24
            delegate: SegmentedListItem {
                id: place

                required property var item
                required property int index

                width: results.rowWidth
                isFirst: index === 0
                isLast: index === results.count - 1

                AnimeSearchResultRow {
                    title: place.item.name
                    source: page.found.group === "__all__" ? place.item.source : ""
                    onClicked: page.found.open(place.index)
                    onCopyAsked: page.found.copyLink(place.index)
                }
            }
        }
        // What is there at once needs no sign: it would only flicker.
        Column {
            anchors.centerIn: parent
            visible: page.found.isSearching && results.count === 0
            opacity: visible ? 1 : 0
            spacing: 12

            Behavior on opacity {
                SequentialAnimation {
                    PauseAnimation { duration: 300 }
                    NumberAnimation { duration: Motion.duration(150) }
                }
            }
            LoadingSpinner {
                anchors.horizontalCenter: parent.horizontalCenter
                label: "正在搜索"
            }
            AppText {
                anchors.horizontalCenter: parent.horizontalCenter
                text: "正在聚合各规则源的结果"
            }
            AppText {
                anchors.horizontalCenter: parent.horizontalCenter
                visible: page.found.total > 0
                text: `已完成 ${page.found.completed} / ${page.found.total} 个规则源`
                font: Theme.bodySmall
                color: Theme.onSurfaceVariant
            }
        }
        EmptyStateView {
            anchors.fill: parent
            visible: page.pluginCount > 0 && !page.found.isSearching && results.count === 0
            iconName: page.keyword === "" ? "travel_explore" : "search_off"
            title: page.keyword === "" ? "搜索全网动漫资源" : "没有找到相关结果"
            message: page.keyword === "" ? "输入番剧名、剧场版或 OVA 关键词，结果会聚合成每个规则源一栏"
                                         : `「${page.keyword}」在 ${page.pluginCount} 个规则源里都没有命中`

            PillBadge {
                visible: page.keyword === ""
                height: 40
                radius: 20
                text: `已装 ${page.pluginCount} 个规则源`
            }
            TonalButton {
                visible: page.keyword !== ""
                text: "换个关键词"
                onClicked: {
                    page.chooseAnotherWord()
                    field.startOver()
                }
            }
            TonalButton {
                iconName: "extension"
                text: "管理规则源"
                onClicked: view.openMarket()
            }
        }
        NoRuleSourcesView {
            anchors.horizontalCenter: parent.horizontalCenter
            width: results.rowWidth
            visible: !page.isLoading && page.pluginCount === 0 && !page.found.isSearching
            onInstallAsked: view.openMarket()
        }
    }
}
