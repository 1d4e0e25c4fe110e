import QtQuick
import Kivora.QuarkBrowser
import Kivora.QuarkPieces
import Kivora.Ui

/// Which videos of the library are shown, and in what order.
Item {
    id: row

    required property QuarkVideoLibraryPage page
    readonly property var sorts: ["最近添加", "名称", "体积"]

    height: 56

    SideRow {
        anchors { left: parent.left; right: sortButton.left; verticalCenter: parent.verticalCenter }
        height: 36
        sideMargin: 16
        spacing: 8
        clip: true
        model: ["全部", "在看", "已看完", "4K"]
        delegate: QuarkChip {
            required property string modelData
            required property int index

            text: modelData
            isSelected: row.page.filter === index
            onClicked: row.page.filter = index
        }
    }
    TextButton {
        id: sortButton

        anchors { right: parent.right; rightMargin: 12; verticalCenter: parent.verticalCenter }
        iconName: "swap_vert"
        text: row.sorts[row.page.sort]
        Accessible.name: "排序，" + text
        onClicked: menu.popup(sortButton, 0, sortButton.height)

        AppMenu {
            id: menu

            MenuOptionItem {
                text: row.sorts[0]
                isChecked: row.page.sort === 0
                onTriggered: row.page.sort = 0
            }
            MenuOptionItem {
                text: row.sorts[1]
                isChecked: row.page.sort === 1
                onTriggered: row.page.sort = 1
            }
            MenuOptionItem {
                text: row.sorts[2]
                isChecked: row.page.sort === 2
                onTriggered: row.page.sort = 2
            }
        }
    }
}
