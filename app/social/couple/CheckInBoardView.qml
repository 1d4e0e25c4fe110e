import QtQuick
import QtQuick.Layouts
import Kivora.Core
import Kivora.Couple
import Kivora.Ui

/// One ranking of those who check in.
PagedListView {
    id: list

    required property CheckInBoard board
    required property string title

    sideMargin: 16
    pages: board.entries
    bottomMargin: 24
    emptyIcon: "leaderboard"
    emptyMessage: "签到后就会出现在这里"
    header: ListHead {
        rows: list

        OwnRankCard {
            width: parent.width
            visible: list.board.ownRank !== ""
            title: list.board.ownRank
            detail: list.board.ownDetail
        }
        SectionTitle {
            x: 16
            width: parent.width - 32
            title: list.title
            subtitle: list.count + " 人上榜"
        }
    }
    delegate: SegmentedListItem {
        id: row

        required property checkInEntry item
        required property int index

        width: list.rowWidth
        isFirst: index === 0
        isLast: index === list.count - 1

        TileInk {
            width: row.width
            isTappable: row.item.userId > 0
            horizontalPadding: 12
            verticalPadding: 10
            text: "第 " + row.item.rank + " 名，" + row.item.username + (row.item.isSelf ? "（我）" : "")
            onClicked: Navigator.show("UserProfilePage", {userId: row.item.userId, username: row.item.username})

            RowLayout {
                spacing: 12

                RankBadge { rank: row.item.rank }
                Avatar {
                    size: 40
                    name: row.item.username || "U"
                    source: row.item.avatarUrl
                }
                ColumnLayout {
                    spacing: 2

                    RowLayout {
                        spacing: 8

                        AppText {
                            Layout.fillWidth: true
                            Layout.maximumWidth: Math.ceil(implicitWidth)
                            text: row.item.username
                            color: row.item.isSelf ? Theme.primary : Theme.onSurface
                            font: Theme.titleSmall
                        }
                        PillBadge {
                            visible: row.item.isSelf
                            text: "我"
                        }
                        Item { Layout.fillWidth: true }
                    }
                    RowLayout {
                        spacing: 4

                        Icon {
                            name: row.item.time ? "schedule" : "check_circle"
                            isOutlined: true
                            size: 14
                        }
                        AppText {
                            text: row.item.time || "签到 " + row.item.days + " 天"
                            font: Theme.bodySmall
                            color: Theme.onSurfaceVariant
                        }
                        Icon {
                            Layout.leftMargin: 8
                            name: "star"
                            isOutlined: true
                            size: 14
                        }
                        AppText {
                            text: row.item.points + " 积分"
                            font: Theme.bodySmall
                            color: Theme.onSurfaceVariant
                        }
                    }
                }
            }
        }
    }
}
