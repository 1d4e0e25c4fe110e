import QtQuick
import Kivora.AdminAnnouncements
import Kivora.Ui

AppPage {
    id: view

    title: "公告管理"
    actions: IconButton {
        iconName: "campaign"
        text: "广播到活跃房间"
        onClicked: page.broadcast()
    }

    AnnouncementsAdminPage { id: page }

    PagedListView {
        id: list

        anchors.fill: parent
        sideMargin: 20
        topMargin: 8
        // The button that floats there covers no card.
        bottomMargin: 96
        spacing: 12
        pages: page.announcements
        loadingView: Item {
            LoadingSpinner {
                anchors.centerIn: parent
                label: "加载中..."
            }
        }
        emptyView: EmptyStateView {
            iconName: "campaign"
            title: "暂无公告"
            message: "发布一条公告，用户会在首页或启动弹窗里看到"

            TonalButton {
                iconName: "add"
                text: "新建公告"
                onClicked: page.create()
            }
        }
        delegate: AnnouncementRecordCard {
            required property var item

            width: list.rowWidth
            announcement: item
            onEdited: page.edit(item)
            onRemoved: page.remove(item)
        }
    }
    FilledButton {
        anchors { right: parent.right; bottom: parent.bottom; margins: 20 }
        implicitHeight: 52
        iconName: "add"
        text: "新建公告"
        onClicked: page.create()
    }
}
