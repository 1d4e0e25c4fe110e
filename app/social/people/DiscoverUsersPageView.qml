import QtQuick
import QtQuick.Layouts
import Kivora.Core
import Kivora.People
import Kivora.Ui

/// Finds people to watch with.
AppPage {
    id: view

    title: "找朋友"
    scroller: body

    DiscoverUsersPage { id: page }

    ScrollingBody {
        id: body

        sideMargin: 16
        spacing: 16

        RowLayout {
            width: parent.width
            spacing: 8

            SearchField {
                id: email

                Layout.fillWidth: true
                focus: true
                placeholderText: "输入用户邮箱地址"
                characters: Qt.ImhEmailCharactersOnly
                errorText: page.errorText
                onAccepted: page.search(text)
            }
            Item {
                Layout.alignment: Qt.AlignTop
                implicitWidth: 48
                implicitHeight: 48

                IconButton {
                    anchors.centerIn: parent
                    visible: !page.isSearching
                    kind: IconButton.Filled
                    iconName: "arrow_forward"
                    text: "搜索"
                    onClicked: page.search(email.text)
                }
                ProgressRing {
                    anchors.centerIn: parent
                    visible: page.isSearching
                    size: 24
                }
            }
        }
        Column {
            width: parent.width
            visible: page.history.length > 0
            spacing: 8

            AccentLabel {
                width: parent.width
                label: "搜索历史"

                TextButton {
                    iconName: "clear_all"
                    text: "清除"
                    onClicked: page.clearHistory()
                }
            }
            Flow {
                id: known

                width: parent.width
                spacing: 8

                Repeater {
                    model: page.history

                    PersonButton {
                        required property userSummary modelData

                        width: Math.min(implicitWidth, known.width)
                        person: modelData
                        onClicked: page.openProfile(person.userId, person.username)
                    }
                }
            }
        }
        AccentLabel {
            width: parent.width
            label: "发现用户"

            IconButton {
                iconName: "refresh"
                text: "换一批"
                enabled: !page.isRecommending
                onClicked: page.recommend()
            }
        }
        AdaptiveGrid {
            width: parent.width
            height: implicitHeight
            visible: page.recommended.length > 0
            opacity: page.isRecommending ? 0.5 : 1
            minimumTileWidth: 78
            maximumColumns: 6
            scroller: body
            model: page.recommended
            delegate: PersonTile {
                required property userSummary modelData

                width: GridView.view.tileWidth
                height: GridView.view.tileHeight
                person: modelData
                onClicked: page.openProfile(person.userId, person.username)
            }
        }
        Item {
            width: parent.width
            height: 180
            visible: page.recommended.length === 0

            LoadingSpinner {
                anchors.centerIn: parent
                visible: page.isRecommending
            }
            EmptyStateView {
                anchors.fill: parent
                visible: !page.isRecommending
                isCompact: true
                iconName: page.recommendationError ? "error_outline" : "people"
                title: page.recommendationError ? "加载失败" : "暂无推荐用户"
                message: page.recommendationError || "稍后再来看看吧"
            }
        }
        SegmentedList {
            width: parent.width

            NavigationTile {
                iconName: "leaderboard"
                title: "用户排行榜"
                subtitle: "查看活跃用户排名"
                onClicked: Navigator.show("UserLeaderboardPage")
            }
        }
    }
}
