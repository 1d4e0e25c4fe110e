import QtQuick
import QtQuick.Layouts
import Kivora.Couple
import Kivora.Ui

/// The couples of the whole service, the longest ones first.
AppPage {
    id: view

    title: "情侣排行榜"
    scroller: list

    CoupleRankingPanel { id: page }

    PagedListView {
        id: list

        anchors.fill: parent
        focus: true
        sideMargin: 16
        pages: page.rankings
        spacing: 8
        bottomMargin: 24
        emptyIcon: "leaderboard"
        emptyTitle: "暂无排行榜数据"
        emptyMessage: "还没有情侣上榜"
        header: ListHead {
            rows: list

            OwnRankCard {
                width: parent.width
                visible: page.ownRank !== ""
                title: page.ownRank
                detail: page.ownDays
            }
            SectionTitle {
                x: 16
                width: parent.width - 32
                title: "全站排行"
                subtitle: page.total + " 对情侣"
            }
        }
        delegate: SurfaceCard {
            id: card

            required property rankedCouple item

            width: list.rowWidth
            radius: 24
            verticalPadding: 12
            color: item.isOwn ? Theme.primaryContainer : Tones.card

            RowLayout {
                spacing: 12

                RankBadge { rank: card.item.rank }
                CoupleAvatars {
                    size: 36
                    shift: 30
                    heartSize: 14
                    ringWidth: 2
                    ground: card.color
                    firstName: card.item.firstName
                    firstAvatar: card.item.firstAvatar
                    secondName: card.item.secondName
                    secondAvatar: card.item.secondAvatar
                }
                ColumnLayout {
                    spacing: 2

                    RowLayout {
                        spacing: 8

                        CoupleNames {
                            first: card.item.firstName
                            second: card.item.secondName
                            font: Theme.titleSmall
                        }
                        PillBadge {
                            visible: card.item.isOwn
                            text: "我们"
                            color: Tones.couple
                            textColor: "white"
                        }
                        Item { Layout.fillWidth: true }
                    }
                    AppText {
                        text: "在一起 " + card.item.daysTogether + " 天"
                        font: Theme.bodySmall
                        color: card.item.isOwn ? Theme.onPrimaryContainer : Theme.onSurfaceVariant
                    }
                }
            }
        }
    }
}
