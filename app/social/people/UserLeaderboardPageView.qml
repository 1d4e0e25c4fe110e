import QtQuick
import Kivora.Core
import Kivora.People
import Kivora.Ui

/// The most active people of a day, a week, a month or all time.
AppPage {
    id: view

    title: "用户排行榜"
    scroller: list
    actions: IconButton {
        iconName: "person_search"
        text: "找朋友"
        onClicked: Navigator.show("DiscoverUsersPage")
    }

    UserLeaderboardPage { id: page }

    AppTabBar {
        id: tabs

        anchors.horizontalCenter: parent.horizontalCenter
        width: Math.min(parent.width, Columns.lists)
        onCurrentIndexChanged: page.period = currentIndex

        Repeater {
            model: page.periodLabels

            AppTabButton {
                required property string modelData

                text: modelData
            }
        }
    }
    PagedListView {
        id: list

        anchors { top: tabs.bottom; bottom: parent.bottom; left: parent.left; right: parent.right }
        sideMargin: 16
        spacing: 8
        bottomMargin: 16
        pages: page.rankings
        emptyIcon: "leaderboard"
        emptyTitle: "暂无排行榜数据"
        emptyMessage: "快来使用应用赚取活跃度吧"
        header: Item {
            width: list.rowWidth
            height: 48
            visible: list.count > 0

            AccentLabel {
                anchors.verticalCenter: parent.verticalCenter
                width: parent.width
                label: "活跃度排行"

                AppText {
                    text: list.count + " 位上榜"
                    font: Theme.bodySmall
                    color: Theme.onSurfaceVariant
                }
            }
        }
        delegate: RankedUserCard {
            width: list.rowWidth
            onClicked: Navigator.show("UserProfilePage", {userId: item.user.userId, username: item.user.username})
        }
    }
}
