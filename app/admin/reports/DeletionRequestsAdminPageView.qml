import QtQuick
import Kivora.AdminReports
import Kivora.Ui

/// The accounts that people want deleted.
AppPage {
    title: "账号注销管理"
    scroller: list

    DeletionRequestsAdminPage { id: page }

    Item {
        id: band

        anchors.horizontalCenter: parent.horizontalCenter
        width: list.rowWidth
        height: 56

        OptionMenuButton {
            anchors.verticalCenter: parent.verticalCenter
            radius: height / 2
            iconName: "filter_list"
            label: "状态"
            options: [
                { index: 0, name: "待处理" },
                { index: 1, name: "已通过" },
                { index: 2, name: "已拒绝" },
                { index: -1, name: "全部" }
            ]
            selected: page.filter
            onPicked: index => page.filter = index
        }
    }
    PagedListView {
        id: list

        anchors { top: band.bottom; bottom: parent.bottom; left: parent.left; right: parent.right }
        sideMargin: 20
        topMargin: 4
        bottomMargin: 20
        spacing: 16
        pages: page.requests
        loadingView: Item {
            LoadingSpinner {
                anchors.centerIn: parent
                size: 44
                label: "正在加载注销申请..."
            }
        }
        emptyTitle: "暂无注销申请"
        emptyMessage: "下拉刷新以检查最新申请"
        delegate: DeletionRequestCard {
            required property var item

            width: list.rowWidth
            request: item
            onApproved: page.approve(item)
            onRejected: page.reject(item)
        }
    }
}
