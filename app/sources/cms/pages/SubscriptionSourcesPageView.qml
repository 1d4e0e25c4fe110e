import QtQuick
import QtQuick.Layouts
import Kivora.CmsPages
import Kivora.Core
import Kivora.Ui

/// The person's own sources of videos.
AppPage {
    id: view

    readonly property bool isEmpty: page.ids.length === 0

    // An entry of a menu has a signal of the same name, which hides it there.
    function startChoosing(): void { chosen.isActive = true }
    function removeChosen(): void { page.removeAll(chosen.keys) }

    title: "订阅源管理"
    scroller: list
    Keys.onDeletePressed: if (chosen.count > 0) removeChosen()
    actions: MenuButton {
        popup: AppMenu {
            MenuOptionItem {
                text: "粘贴导入"
                iconName: "content_paste"
                onTriggered: page.pasteImport()
            }
            MenuOptionItem {
                text: "手动填写"
                iconName: "edit"
                onTriggered: page.edit(0)
            }
            MenuOptionItem {
                text: "导出订阅源"
                iconName: "ios_share"
                onTriggered: page.openExportSheet()
            }
            MenuOptionItem {
                text: "测试全部源"
                iconName: "speed"
                onTriggered: page.testAll()
            }
            MenuOptionItem {
                text: "多选"
                iconName: "checklist"
                enabled: !view.isEmpty
                onTriggered: view.startChoosing()
            }
            MenuOptionItem {
                text: "查看帮助"
                iconName: "help"
                onTriggered: Navigator.show("SubscriptionHelpSheet")
            }
        }
    }
    selectionBar: SelectionBar {
        selection: chosen
        all: page.ids
        closeText: "取消选择"

        IconButton {
            iconName: "delete"
            text: "删除选中"
            contentColor: Theme.error
            onClicked: view.removeChosen()
        }
    }

    SubscriptionSourcesPage {
        id: page

        onChanged: chosen.keys = chosen.keys.filter(id => ids.includes(id))
        onSelectionDone: chosen.end()
    }
    Selection {
        id: chosen

        // The mode ends with the last choice.
        onCountChanged: Qt.callLater(() => { if (count === 0) end() })
    }

    ReorderableList {
        id: list

        anchors.fill: parent
        visible: !view.isEmpty && !page.isImporting
        sideMargin: 16
        // Below the last row there is room for the button.
        bottomMargin: 96
        model: page.rows
        onMoved: (from, to) => page.move(from, to)
        header: RowLayout {
            width: list.rowWidth
            height: 48
            spacing: 8

            Icon {
                name: "dns"
                size: 20
                color: Theme.primary
            }
            AppText {
                text: `共 ${page.ids.length} 个订阅源`
                font: Theme.titleSmall
            }
            AppText {
                Layout.fillWidth: true
                text: page.testSummary
                color: Theme.onSurfaceVariant
                horizontalAlignment: Text.AlignRight
            }
        }
        delegate: ReorderableRow {
            id: row

            required property var item

            canMove: !chosen.isActive
            color: chosen.contains(item.source.id) ? Theme.secondaryContainer : Tones.card

            SubscriptionTile {
                number: row.index + 1
                row: row.item
                selection: chosen
                sources: page
            }
        }
    }
    FloatingButton {
        anchors { right: parent.right; bottom: parent.bottom; margins: 24 }
        visible: list.visible && !chosen.isActive
        iconName: "edit"
        text: "手动填写"
        onClicked: page.edit(0)
    }
    Column {
        anchors.centerIn: parent
        visible: page.isImporting
        spacing: 16

        LoadingSpinner { anchors.horizontalCenter: parent.horizontalCenter }
        AppText {
            text: "加载中..."
            color: Theme.onSurfaceVariant
        }
    }
    EmptyStateView {
        anchors.fill: parent
        visible: view.isEmpty && !page.isImporting
        iconName: "rss_feed"
        title: "暂无订阅源"
        message: "粘贴别人分享的订阅源，或手动填写一个链接"

        FilledButton {
            focus: view.isEmpty
            iconName: "content_paste"
            text: "粘贴导入"
            onClicked: page.pasteImport()
        }
        OutlinedButton {
            iconName: "edit"
            text: "手动填写"
            onClicked: page.edit(0)
        }
        TextButton {
            iconName: "school"
            text: "没有订阅源？点击查看教程获取"
            onClicked: page.openGuide()
        }
    }
}
