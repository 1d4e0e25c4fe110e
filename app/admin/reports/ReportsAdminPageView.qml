import QtQuick
import QtQuick.Layouts
import Kivora.AdminReports
import Kivora.RoomReports
import Kivora.Ui

/// The reports about rooms, for those who decide.
AppPage {
    title: "举报管理"
    actions: OptionMenuButton {
        iconName: "filter_list"
        label: "状态"
        options: [
            { index: -1, name: "全部" },
            { index: 0, name: "待处理" },
            { index: 1, name: "已处理" },
            { index: 2, name: "已忽略" }
        ]
        selected: page.filter
        onPicked: index => page.filter = index
    }

    ReportsAdminPage { id: page }

    PagedListView {
        id: list

        anchors.fill: parent
        sideMargin: 20
        topMargin: 8
        bottomMargin: 20
        spacing: 16
        pages: page.reports
        emptyTitle: "暂无举报记录"
        delegate: RoomReportCard {
            id: card

            required property var item

            width: list.rowWidth
            report: item
            hasNames: true

            TextButton {
                Layout.alignment: Qt.AlignRight
                Layout.rightMargin: -rightPadding
                Layout.bottomMargin: -8
                visible: card.item.canBeProcessed
                text: "处理举报"
                onClicked: page.processReport(card.item)
            }
        }
    }
}
