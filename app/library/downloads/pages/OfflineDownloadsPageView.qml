import QtQuick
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

    AppListView {
        id: list

        anchors.fill: parent
        sideMargin: 16
        topMargin: 4
        bottomMargin: 24
        spacing: 12
        model: page.downloads

        delegate: DownloadRecordCardView {
            width: list.rowWidth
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
