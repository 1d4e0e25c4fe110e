import QtQuick
import Kivora.AdminScreenings
import Kivora.Ui

AppPage {
    title: "定时放映管理"

    AdminScreeningsPage { id: page }

    PagedListView {
        id: list

        anchors.fill: parent
        sideMargin: 20
        topMargin: 8
        // The button that floats there covers no card.
        bottomMargin: 96
        spacing: 12
        pages: page.screenings
        emptyIcon: "calendar_month"
        emptyTitle: "暂时没有排片"
        emptyMessage: "新建一场放映，到点自动开房、开播"
        delegate: PlannedScreeningCard {
            required property var item

            width: list.rowWidth
            screening: item
            onClicked: page.edit(item.record)
        }
    }
    FilledButton {
        anchors { right: parent.right; bottom: parent.bottom; margins: 20 }
        implicitHeight: 52
        iconName: "add"
        text: "新建定时放映"
        onClicked: page.edit()
    }
}
