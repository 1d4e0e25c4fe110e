import QtQuick
import Kivora.MediaServerPages
import Kivora.Ui

/// What the page of a film and that of a series show alike. What only one of them has stands above the story, below it,
/// or after the cast.
CollapsingPage {
    id: view

    required property string itemId
    property string serverId
    property var item: ({})
    required property MediaItemPage page
    property alias lead: leadColumn.data
    default property alias parts: partsColumn.data
    property alias details: detailsColumn.data

    /// Neither the opener nor the server has said what it is.
    readonly property bool hasFailed: page.name === "" && !page.isLoading

    title: page.name || (hasFailed ? "加载失败" : "加载中...")
    backdrop: page.backdrop
    barActions: IconButton {
        text: "收藏"
        Accessible.checkable: true
        Accessible.checked: view.page.isFavorite
        onClicked: view.page.switchFavorite()

        FavoriteHeartIcon {
            anchors.centerIn: parent
            isOn: view.page.isFavorite
            offColor: Theme.onSurface
        }
    }
    headline: Column {
        width: parent.width
        spacing: 12

        RemoteImage {
            id: logo
            visible: view.page.logo !== "" && status !== PictureItem.Error
            width: Math.min(parent.width, 280)
            height: 60
            isCropped: false
            source: view.page.logo
        }
        AppText {
            width: parent.width
            visible: !logo.visible
            text: view.title
            font: Theme.headlineMedium
            wrapMode: Text.Wrap
            maximumLineCount: 2
        }
        MediaFacts {
            width: parent.width
            facts: view.page.facts
        }
        TonalButton {
            visible: view.hasFailed
            iconName: "refresh"
            text: "重试"
            onClicked: view.page.retry()

            FirstChoice {}
        }
    }
    body: [
        Column {
            id: leadColumn
            width: parent.width
        },
        Column {
            property bool isExpanded: false

            id: story
            width: parent.width
            visible: view.page.overview !== "" || !view.page.isLoading && !view.hasFailed
            spacing: 8

            AccentLabel {
                width: parent.width
                label: "简介"
            }
            AppText {
                id: overview
                width: parent.width
                text: view.page.overview || "暂无简介"
                color: Theme.onSurfaceVariant
                wrapMode: Text.Wrap
                maximumLineCount: story.isExpanded ? 1000 : 3
            }
            TextButton {
                visible: overview.truncated || story.isExpanded
                iconName: story.isExpanded ? "expand_less" : "expand_more"
                text: story.isExpanded ? "收起" : "更多"
                onClicked: story.isExpanded = !story.isExpanded
            }
        },
        Column {
            id: partsColumn
            width: parent.width
            spacing: 12
        },
        LoadingSpinner {
            anchors.horizontalCenter: parent.horizontalCenter
            visible: view.page.isLoading
            opacity: 0

            // What is there at once needs no sign: it would only flicker.
            SequentialAnimation on opacity {
                PauseAnimation { duration: 300 }
                NumberAnimation { to: 1; duration: Motion.duration(150) }
            }
        },
        Column {
            width: parent.width
            visible: view.page.cast.length > 0
            spacing: 12

            AccentLabel {
                width: parent.width
                label: "演员"
            }
            CastRow {
                width: parent.width
                isTappable: false
                people: view.page.cast
            }
        },
        Column {
            id: detailsColumn
            width: parent.width
            spacing: 12
        },
        MediaRow {
            width: parent.width
            title: "相似推荐"
            cards: view.page.similar
            onChosen: card => view.page.open(card)
        }
    ]
}
