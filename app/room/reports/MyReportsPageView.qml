import QtQuick
import Kivora.RoomReports
import Kivora.Ui

/// The reports that the person has sent, and what came of them.
AppPage {
    id: view

    title: "我的举报"

    MyReportsPage { id: page }

    PagedListView {
        id: list

        anchors.fill: parent
        sideMargin: 20
        topMargin: 8
        // The button that floats there covers no card.
        bottomMargin: 96
        spacing: 16
        pages: page.reports
        emptyIcon: "inbox"
        emptyTitle: "暂无举报记录"
        emptyMessage: "点击右下角的按钮可以举报违规房间"
        delegate: RoomReportCard {
            required property var item

            width: list.rowWidth
            report: item
        }
    }
    FilledButton {
        anchors { right: parent.right; bottom: parent.bottom; margins: 20 }
        implicitHeight: 52
        iconName: "add"
        text: "举报房间"
        onClicked: page.openReportDialog()
    }
}
