import QtQuick
import QtQuick.Layouts
import Kivora.People
import Kivora.Ui

/// Whom the person has blocked.
AppPage {
    title: "黑名单管理"

    BlacklistPage { id: page }

    PagedListView {
        id: list

        anchors.fill: parent
        sideMargin: 16
        topMargin: 8
        bottomMargin: 24
        spacing: 8
        pages: page.users
        emptyIcon: "block"
        emptyTitle: "黑名单为空"
        emptyMessage: "你还没有拉黑任何用户"
        delegate: SurfaceCard {
            id: card

            required property blockedUser item
            readonly property bool isKnown: item.user.userId !== 0

            width: list.rowWidth
            padding: 12
            leftPadding: 16
            color: isKnown ? Tones.card : Theme.errorContainer

            RowLayout {
                spacing: 16

                Avatar {
                    visible: card.isKnown
                    size: 44
                    name: card.item.user.username
                    source: card.item.user.avatarUrl
                }
                Icon {
                    visible: !card.isKnown
                    name: "error_outline"
                    color: Theme.onErrorContainer
                }
                TileText {
                    title: card.isKnown ? card.item.user.username : "用户信息错误"
                    titleSize: 15
                    titleColor: card.isKnown ? Theme.onSurface : Theme.onErrorContainer
                    subtitle: card.isKnown && card.item.reason ? "拉黑原因：" + card.item.reason : ""
                    subtitleLines: 2
                }
                OutlinedButton {
                    visible: card.isKnown
                    isDestructive: true
                    radius: height / 2
                    text: "移除"
                    onClicked: page.remove(card.item.user.userId, card.item.user.username)
                }
            }
        }
    }
}
