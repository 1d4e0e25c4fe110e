import QtQuick
import Kivora.MediaServerPages
import Kivora.Ui

/// Search on the media server.
AppPage {
    id: view

    title: "搜索"
    scroller: body

    EmbySearchPage { id: page }

    SearchField {
        id: field

        anchors { top: parent.top; topMargin: 4; horizontalCenter: parent.horizontalCenter }
        width: Math.min(parent.width, Columns.forms) - 32
        focus: true
        placeholderText: "搜索电影、电视剧"
        onSearched: page.searchFor(text)
    }
    ScrollingBody {
        id: body

        parent: place
        sideMargin: 16
        maximumWidth: Columns.posters
        spacing: 20
        clip: true

        RecentWordsView {
            width: parent.width
            visible: !page.hasSearched && page.recent.words.length > 0
            recent: page.recent
            title: "最近搜索"
            clearLabel: "清除"
            canRemove: false
            onChosen: word => {
                field.text = word
                field.search()
            }
        }
        AccentLabel {
            width: parent.width
            visible: films.model.length > 0
            label: page.hasSearched ? "影片" : "为您推荐"
        }
        AdaptiveGrid {
            id: films

            width: parent.width
            height: implicitHeight
            scroller: body
            minimumTileWidth: 132
            tileAspectRatio: 2 / 3
            tileExtraHeight: 48
            spacing: 16
            model: page.hasSearched ? page.films : page.recommendations
            delegate: PosterCard {
                required property var modelData

                width: GridView.view?.tileWidth ?? 0
                title: modelData.title
                subtitle: modelData.subtitle
                cover: modelData.cover
                badge: modelData.badge
                iconName: modelData.iconName
                onClicked: page.open(modelData)
            }
        }
        Repeater {
            model: page.hasSearched ? page.groupedResults : []

            MediaRow {
                required property var modelData

                width: parent?.width ?? 0
                title: modelData.title
                cards: modelData.cards
                isWide: true
                onChosen: card => page.open(card)
            }
        }
    }
    Item {
        id: place
        anchors { top: field.bottom; topMargin: 8; left: parent.left; right: parent.right; bottom: parent.bottom }
    }
    Column {
        anchors.centerIn: place
        visible: page.isSearching && !page.hasResults
                 || !page.hasSearched && page.areRecommendationsLoading
        spacing: 16

        LoadingSpinner { anchors.horizontalCenter: parent.horizontalCenter }
        AppText { text: page.isSearching ? "正在搜索…" : "加载推荐内容…" }
    }
    EmptyStateView {
        anchors.fill: place
        visible: page.hasSearched && !page.isSearching && !page.hasResults
        iconName: page.problem ? "cloud_off" : "search_off"
        title: page.problem || "未找到相关内容"
        message: page.problem ? "" : "尝试使用其他关键词"

        TextButton {
            visible: page.problem !== ""
            text: "重试"
            onClicked: field.search()
        }
    }
    EmptyStateView {
        anchors.fill: place
        visible: !page.hasSearched && !page.areRecommendationsLoading && page.recommendations.length === 0
                 && page.recent.words.length === 0
        iconName: "search"
        title: "搜索 Emby 内容"
        message: "输入关键词以搜索电影、电视剧等"
    }
}
