import QtQuick
import QtQuick.Layouts
import Kivora.QuarkBrowser
import Kivora.Ui

/// What a link to the drive shares.
AppPage {
    id: view

    property string link
    property string passcode
    readonly property QuarkSharePage screen: page

    title: "解析结果"
    scroller: list
    actions: TextButton {
        iconName: "drive_file_move"
        text: "转存全部"
        enabled: page.itemCount > 0 && !page.isSaving
        isBusy: page.isSaving
        onClicked: page.saveAll()
    }

    QuarkSharePage {
        id: page

        link: view.link
        passcode: view.passcode
        onCloseRequested: view.route.close()
    }
    ShareSavedBanner {
        id: banner

        x: list.leftMargin
        y: 8
        width: list.rowWidth
        page: view.screen
    }
    AppListView {
        id: list

        anchors { fill: parent; topMargin: page.savedText ? banner.y + banner.height : 0 }
        maximumWidth: 1180 + 2 * sideMargin
        sideMargin: 16
        visible: page.itemCount > 0
        enabled: !page.isLoading
        focus: true
        spacing: 2
        bottomMargin: 32
        model: page.tree
        StaysAtTop { target: list }

        header: ShareListHead {
            width: list.rowWidth
            page: view.screen
        }
        delegate: ShareRow {
            width: list.rowWidth
            page: view.screen
        }
    }
    EmptyStateView {
        anchors.fill: parent
        visible: page.itemCount === 0 && !page.isLoading
        iconName: "folder_open"
        title: "暂无可用文件"
    }
    Rectangle {
        anchors.fill: parent
        visible: page.isLoading
        color: "#61000000"

        LoadingSpinner { anchors.centerIn: parent }
    }
}
