import QtQuick
import Kivora.AdminAccounts
import Kivora.Ui

/// Leafs through a long list. It is there as long as there is another page to go to.
SurfaceCard {
    id: bar

    required property PageTurner pager

    visible: pager.pageCount > 1 || pager.page > 1
    radius: height / 2
    padding: 4

    Row {
        IconButton {
            iconName: "first_page"
            text: "第一页"
            enabled: bar.pager.page > 1
            onClicked: bar.pager.turnTo(1)
        }
        IconButton {
            iconName: "chevron_left"
            text: "上一页"
            enabled: bar.pager.page > 1
            onClicked: bar.pager.turnTo(bar.pager.page - 1)
        }
        AppText {
            anchors.verticalCenter: parent.verticalCenter
            leftPadding: 12
            rightPadding: 12
            text: bar.pager.page + " / " + bar.pager.pageCount
            font: Theme.titleSmall
        }
        IconButton {
            iconName: "chevron_right"
            text: "下一页"
            enabled: bar.pager.page < bar.pager.pageCount
            onClicked: bar.pager.turnTo(bar.pager.page + 1)
        }
        IconButton {
            iconName: "last_page"
            text: "最后一页"
            enabled: bar.pager.page < bar.pager.pageCount
            onClicked: bar.pager.turnTo(bar.pager.pageCount)
        }
    }
}
