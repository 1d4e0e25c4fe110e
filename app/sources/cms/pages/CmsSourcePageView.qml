import QtQuick
import Kivora.CmsPages
import Kivora.Core
import Kivora.Ui

/// The films and series of one of the person's own sources. Also a tab of the classic home.
AppPage {
    id: view

    title: "资源"
    actions: [
        IconButton {
            iconName: "search"
            text: "搜索"
            onClicked: page.searchFor(field.text)
        },
        IconButton {
            iconName: "rss_feed"
            text: "订阅管理"
            onClicked: Navigator.show("SubscriptionSourcesPage")
        }
    ]

    CmsSourcePage { id: page }

    SuggestingSearchField {
        id: field

        anchors { top: parent.top; topMargin: 4; horizontalCenter: parent.horizontalCenter }
        width: Math.min(parent.width, Columns.lists) - 32
        placeholderText: "搜索资源..."
        suggestions: page.suggestions
        onSearched: if (text.trim() !== "") page.searchFor(text)
    }
    Loader {
        id: body

        anchors { top: field.bottom; topMargin: 8; bottom: parent.bottom; left: parent.left; right: parent.right }
        focus: true
        sourceComponent: page.state === CmsSourcePage.Ready ? content
                       : page.state === CmsSourcePage.Loading ? loading
                       : page.state === CmsSourcePage.Failed ? failed : withoutSource
    }
    FloatingButton {
        anchors { right: parent.right; bottom: parent.bottom; margins: 24 }
        iconName: "swap_horiz"
        text: page.sourceName || "选择源"
        width: Math.min(implicitWidth, 240)
        onClicked: page.openSourcePicker()
    }

    Component {
        id: content

        CmsVideoWall {
            browser: page
            Component.onCompleted: view.scroller = scroller
            Component.onDestruction: view.scroller = null
        }
    }
    Component {
        id: loading

        CmsWallSkeleton {}
    }
    Component {
        id: failed

        EmptyStateView {
            iconName: "cloud_off"
            title: "加载失败"
            message: page.problem

            TonalButton {
                focus: true
                iconName: "refresh"
                text: "重试"
                onClicked: page.refresh()
            }
        }
    }
    Component {
        id: withoutSource

        EmptyStateView {
            iconName: "video_library"
            title: "暂无可用源"
            message: "要开始使用，请点击右下角添加订阅源"

            FilledButton {
                focus: true
                iconName: "add"
                text: "添加订阅源"
                onClicked: Navigator.show("SubscriptionSourcesPage")
            }
        }
    }
}
