import QtQuick
import QtQuick.Templates as T
import Kivora.DownloadsPages
import Kivora.Ui

AppPage {
    id: view

    title: "离线下载"
    actions: TextButton {
        visible: page.isBusy
        iconName: "pause"
        text: "全部暂停"
        onClicked: page.pauseAll()
    }

    OfflineDownloadsPage { id: page }

    ListView {
        id: list

        readonly property real cardWidth: Math.min(width, Columns.lists) - 32

        anchors.fill: parent
        topMargin: 4
        bottomMargin: 24
        spacing: 12
        boundsBehavior: Flickable.StopAtBounds
        T.ScrollBar.vertical: AppScrollBar {}
        model: page.downloads

        delegate: DownloadRecordCardView {
            x: (list.width - width) / 2
            width: list.cardWidth
            scroller: list
        }
    }
    EmptyStateView {
        anchors.fill: parent
        visible: page.downloads.count === 0
        iconName: "download"
        title: "暂无离线下载"
        message: "在视频页面点击下载按钮添加"
    }
}
