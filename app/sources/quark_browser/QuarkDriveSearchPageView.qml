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
    scroller: body

    QuarkDriveSearchPage {
        id: page
        scopeId: view.scopeId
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
    ScrollingBody {
        id: body

        parent: place
        visible: page.query !== "" && page.problem === ""
        sideMargin: 16
        maximumWidth: Columns.lists
        spacing: 12
        clip: true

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
        SectionTitle {
            width: parent.width
            visible: page.folders.length > 0
            title: "最匹配的文件夹"
        }
        Repeater {
            model: page.folders
            delegate: QuarkRecentTile {
                required property var modelData

                width: parent?.width ?? 0
                folder: modelData
                query: page.query
                onClicked: page.openFolder(folder.fid, folder.name)
            }
        }
        SectionTitle {
            width: parent.width
            visible: page.groups.length > 0
            title: "按所在文件夹 · " + page.fileCount + " 个文件"
        }
        Repeater {
            model: page.groups
            delegate: SearchGroupCard {
                required property var modelData

                width: parent?.width ?? 0
                group: modelData
                query: page.query
                onFolderOpened: page.openFolder(group.folderId, group.folderName)
                onFileOpened: file => page.openFile(file, group.folderName)
            }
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
