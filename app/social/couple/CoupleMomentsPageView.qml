import QtQuick
import Kivora.Core
import Kivora.Couple
import Kivora.Ui

/// The couple's common time, month by month.
AppPage {
    id: view

    title: "情侣时光"
    scroller: list
    actions: IconButton {
        iconName: "add_circle"
        isOutlined: true
        contentColor: Tones.couple
        text: "记录这一刻"
        onClicked: page.addMoment()
    }

    CoupleMomentsPage { id: page }

    PagedListView {
        id: list

        anchors.fill: parent
        focus: true
        maximumWidth: Columns.forms
        sideMargin: 16
        pages: page.moments
        hasRefreshButton: false
        spacing: 0
        bottomMargin: 24
        section.property: "section"
        section.delegate: ListSectionHeader {}
        emptyView: EmptyStateView {
            iconName: "photo_album"
            title: "还没有一起的瞬间"
            message: "一起看的电影会自动出现在这里"

            CoupleButton {
                iconName: "add_a_photo"
                text: "记录第一刻"
                onClicked: page.addMoment()
            }
        }
        delegate: CoupleMomentRow {
            width: list.rowWidth
            onPhotoOpened: Navigator.show("FullScreenImageViewer", {url: item.photoUrl})
            onDeleteRequested: page.remove(item.id)
        }
    }
}
