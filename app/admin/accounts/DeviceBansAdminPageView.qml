import QtQuick
import QtQuick.Layouts
import Kivora.AdminAccounts
import Kivora.Ui

/// The devices that nobody may use.
AppPage {
    id: view

    title: "设备封禁管理"
    scroller: list
    actions: IconButton {
        iconName: "add"
        text: "封禁设备"
        onClicked: page.openForm(form)
    }

    DeviceBansAdminPage { id: page }
    DeviceBanForm { id: form }
    Connections {
        target: page.pager
        function onTurned(): void { Qt.callLater(list.positionViewAtBeginning) }
    }

    SurfaceCard {
        id: summary

        anchors.horizontalCenter: parent.horizontalCenter
        y: 8
        width: list.rowWidth

        ColumnLayout {
            spacing: 6

            AppText {
                text: "设备封禁统计"
                font.pixelSize: 18
                font.weight: Font.Bold
            }
            AppText { text: "当前封禁设备数: " + page.bans.count }
            AppText {
                Layout.fillWidth: true
                text: "说明：封禁设备后，使用该设备的所有用户账号将被自动停用"
                wrapMode: Text.Wrap
                font.pixelSize: 12
                color: Theme.onSurfaceVariant
            }
        }
    }
    PagedListView {
        id: list

        anchors {
            top: summary.bottom; topMargin: 12
            bottom: pager.visible ? pager.top : parent.bottom
            left: parent.left; right: parent.right
        }
        sideMargin: 16
        // The button that floats there covers no card.
        bottomMargin: 88
        spacing: 8
        pages: page.bans
        emptyIcon: "block"
        emptyTitle: "暂无封禁设备"
        delegate: DeviceBanCard {
            required property deviceBan item

            width: list.rowWidth
            ban: item
            onLifted: page.lift(item.deviceId)
        }
    }
    PageTurnerBar {
        id: pager

        anchors { bottom: parent.bottom; bottomMargin: 12; horizontalCenter: parent.horizontalCenter }
        pager: page.pager
    }
    IconButton {
        anchors { right: parent.right; bottom: parent.bottom; margins: 16 }
        size: 56
        kind: IconButton.Filled
        iconName: "add"
        text: "封禁设备"
        onClicked: page.openForm(form)
    }
}
