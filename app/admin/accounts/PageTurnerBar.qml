import QtQuick
import Kivora.AdminAccounts
import Kivora.Ui

/// Leafs through a long list. It is there as long as there is another page to go to.
SurfaceCard {
    id: bar

    required property PageTurner pager

    /// At the end of the way the keyboard goes on to the button that leads back.
    component TurnButton: IconButton {
        required property IconButton wayBack
        readonly property bool takesQuickClicks: true

        onEnabledChanged: if (!enabled && focus) Qt.callLater(wayBack.forceActiveFocus, Qt.TabFocusReason)
    }

    visible: pager.pageCount > 1 || pager.page > 1
    radius: height / 2
    padding: 4

    Row {
        TurnButton {
            id: first

            wayBack: last
            iconName: "first_page"
            text: "第一页"
            enabled: bar.pager.page > 1
            onClicked: bar.pager.turnTo(1)
        }
        TurnButton {
            id: previous

            wayBack: next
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
        TurnButton {
            id: next

            wayBack: previous
            iconName: "chevron_right"
            text: "下一页"
            enabled: bar.pager.page < bar.pager.pageCount
            onClicked: bar.pager.turnTo(bar.pager.page + 1)
        }
        TurnButton {
            id: last

            wayBack: first
            iconName: "last_page"
            text: "最后一页"
            enabled: bar.pager.page < bar.pager.pageCount
            onClicked: bar.pager.turnTo(bar.pager.pageCount)
        }
    }
}
