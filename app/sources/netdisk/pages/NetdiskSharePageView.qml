import QtQuick
import Kivora.NetdiskPages
import Kivora.Ui

/// The videos in a share of a drive; each drive has a view that names it.
AppPage {
    id: view

    required property string drive
    required property string link
    property string passcode
    property string titleHint

    title: page.title
    scroller: list
    actions: IconButton {
        iconName: "account_circle"
        text: "账号设置"
        onClicked: page.openAccountSettings()
    }

    NetdiskSharePage {
        id: page

        drive: view.drive
        link: view.link
        passcode: view.passcode
        titleHint: view.titleHint
    }

    AppListView {
        id: list

        anchors.fill: parent
        sideMargin: 16
        visible: page.loading.isThere
        topMargin: 8
        bottomMargin: 32
        spacing: 4
        model: page.files
        delegate: SegmentedListItem {
            id: item

            required property var modelData
            required property int index

            width: list.rowWidth
            isFirst: index === 0
            isLast: index === list.count - 1
            topRadius: isFirst ? 24 : 12
            bottomRadius: isLast ? 24 : 12

            DriveShareFileRow {
                fileName: item.modelData.fileName
                subtitle: item.modelData.sizeLabel
                onClicked: page.openFile(item.index)
            }
        }
    }
    LoadingStates {
        anchors.fill: parent
        focus: page.loading.errorText !== ""
        loading: page.loading
        errorIcon: "cloud_off"
        errorTitle: "解析失败"
        loadingView: BusyVeil { text: "正在解析分享" }
        onRetried: page.load()
    }
    BusyVeil {
        anchors.fill: parent
        visible: page.isFetching
        text: "正在获取播放地址"
    }
}
