import QtQuick
import QtQuick.Templates as T
import Kivora.Core
import Kivora.MediaServer
import Kivora.MediaServerPages
import Kivora.Ui

/// The front page of somebody's own media server.
AppPage {
    id: view

    readonly property real sideMargin: width >= 600 ? 32 : 16

    title: EmbyProvider.serverName
    scroller: scroller
    emblem: EmbyProvider.isLoggedIn ? logo : null
    actions: [
        IconButton {
            visible: EmbyProvider.isLoggedIn
            iconName: "favorite_border"
            text: "我的收藏"
            onClicked: Navigator.show("EmbyFavoritesPage")
        },
        IconButton {
            visible: EmbyProvider.isLoggedIn
            iconName: "search"
            text: "搜索"
            onClicked: Navigator.show("EmbySearchPage")
        }
    ]

    EmbyHomePage { id: page }

    Component {
        id: logo

        ServerLogo {
            width: 32
            height: 32
            source: EmbyProvider.serverLogoUrl
        }
    }

    EmptyStateView {
        anchors.fill: parent
        visible: page.state === EmbyHomePage.LoggedOut
        iconName: "video_library"
        title: "暂未登录"
        message: "请先添加并登录 Emby 账号"

        FilledButton {
            focus: page.state === EmbyHomePage.LoggedOut
            text: "添加账号"
            onClicked: Navigator.show("EmbyAccountsPage")
        }
    }
    EmptyStateView {
        anchors.fill: parent
        visible: page.state === EmbyHomePage.Failed
        iconName: "cloud_off"
        title: EmbyProvider.needsPassword ? "需要重新登录" : "加载内容失败"
        message: page.problem

        TextButton {
            text: "账号管理"
            onClicked: Navigator.show("EmbyAccountsPage")
        }
        FilledButton {
            focus: page.state === EmbyHomePage.Failed
            text: EmbyProvider.needsPassword ? "输入密码" : "重试"
            onClicked: EmbyProvider.needsPassword ? page.editAccount(EmbyProvider.accountId) : page.tryAgain()
        }
    }
    LoadingSpinner {
        anchors.centerIn: parent
        visible: page.state === EmbyHomePage.Loading
        size: 50
        label: "加载中"
    }

    Flickable {
        id: scroller

        anchors.fill: parent
        visible: page.state === EmbyHomePage.Content
        contentWidth: width
        contentHeight: column.height
        boundsBehavior: Flickable.StopAtBounds
        T.ScrollBar.vertical: AppScrollBar {}

        Column {
            id: column

            width: scroller.width
            bottomPadding: 20
            spacing: 28

            HeroBanner {
                width: parent.width
                visible: films.length > 0
                films: page.recommended
                sideMargin: view.sideMargin
                onChosen: card => page.open(card)
            }
            Repeater {
                model: page.begun

                MediaRow {
                    required property MediaSection modelData

                    width: column.width
                    sideMargin: view.sideMargin
                    title: modelData.title
                    cards: modelData.cards
                    isWide: modelData.isWide
                    onChosen: card => page.open(card)
                }
            }
            LibrariesRow {
                width: column.width
                sideMargin: view.sideMargin
                libraries: page.libraries
                onChosen: index => page.openLibrary(index)
            }
            Repeater {
                model: page.latest

                MediaRow {
                    required property MediaSection modelData

                    width: column.width
                    sideMargin: view.sideMargin
                    title: modelData.title
                    cards: modelData.cards
                    isWide: modelData.isWide
                    onChosen: card => page.open(card)
                }
            }
        }
    }
    RefreshArea {
        anchors.fill: parent
        visible: page.state === EmbyHomePage.Content
        flickable: scroller
        isRefreshing: page.isLoading
        onRefreshed: page.reload()
    }
}
