import QtQuick
import Kivora.QuarkBrowser
import Kivora.QuarkPieces
import Kivora.Ui

/// Search in the whole drive.
AppPage {
    id: view

    property string scopeId: "0"
    property string scopeName

    title: "搜索网盘"
    scroller: list

    QuarkDriveSearchPage {
        id: page
        scopeId: view.scopeId
        onRestarted: list.positionViewAtBeginning()
    }
    SearchField {
        id: field

        anchors { top: parent.top; topMargin: 4; horizontalCenter: parent.horizontalCenter }
        width: Math.min(parent.width, Columns.lists) - 32
        focus: true
        pause: 400
        placeholderText: "搜索网盘里的视频、文件夹"
        onSearched: page.search(text)
    }
    Item {
        id: place
        anchors { top: field.bottom; topMargin: 8; left: parent.left; right: parent.right; bottom: parent.bottom }
    }
    AppListView {
        id: list

        anchors.fill: place
        sideMargin: 16
        visible: page.query !== "" && page.problem === ""
        spacing: 12
        bottomMargin: 24
        model: page.findings

        StaysAtTop { target: list }

        header: Column {
            width: list.rowWidth
            spacing: 12
            bottomPadding: 12

            SegmentedChoiceBar {
                visible: view.scopeId !== "0"
                width: Math.min(320, parent.width)
                options: [false, true]
                selected: page.isInScope
                labelOf: isInScope => isInScope ? "当前文件夹" : "全盘"
                onChosen: value => page.isInScope = value
            }
            AppText {
                visible: page.hasResults
                text: page.countText
                color: Theme.onSurfaceVariant
            }
        }
        delegate: Loader {
            id: row

            required property var item
            readonly property Component headingLook: SectionTitle { title: row.item.heading }
            readonly property Component folderLook: QuarkRecentTile {
                folder: row.item.folder
                query: page.query
                onClicked: page.openFolder(folder.fid, folder.name)
            }
            readonly property Component groupLook: SearchGroupCard {
                group: row.item.group
                query: page.query
                onFolderOpened: page.openFolder(group.folderId, group.folderName)
                onFileOpened: file => page.openFile(file, group.folderName)
            }

            width: list.rowWidth
            sourceComponent: item.heading !== "" ? headingLook : item.group ? groupLook : folderLook
        }
    }
    LoadingSpinner {
        anchors.centerIn: place
        visible: page.isSearching && !page.hasResults
        label: "加载中"
    }
    EmptyStateView {
        anchors.fill: place
        visible: page.query === ""
        iconName: "search"
        title: "搜索整个网盘"
        message: "按文件名搜，结果按所在文件夹归类"
    }
    EmptyStateView {
        anchors.fill: place
        visible: page.problem !== ""
        iconName: "cloud_off"
        title: "搜索失败"
        message: page.problem

        FilledButton {
            text: "重试"
            onClicked: page.search(page.query)
        }
    }
    EmptyStateView {
        anchors { fill: place; topMargin: view.scopeId !== "0" ? 56 : 0 }
        visible: page.query !== "" && !page.isSearching && page.problem === "" && !page.hasResults
        iconName: "search_off"
        title: "没有找到「" + page.query + "」"
        message: "换个关键词试试"
    }
}
