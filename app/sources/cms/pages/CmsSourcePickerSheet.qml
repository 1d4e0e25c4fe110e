import QtQuick
import Kivora.Ui

/// Closes with the number of the source that was chosen, or with the name of what else is to be done.
SheetFrame {
    id: sheet

    required property var names
    required property int selected

    Accessible.name: "选择源"

    head: SheetHead {
        title: "选择源"
        actions: [
            TextButton {
                iconName: "settings"
                text: "管理订阅源"
                onClicked: sheet.route.close("manage")
            },
            MenuButton {
                visible: sheet.names.length > 0
                popup: AppMenu {
                    MenuOptionItem {
                        text: "强制刷新"
                        iconName: "refresh"
                        onTriggered: sheet.route.close("refresh")
                    }
                    MenuOptionItem {
                        text: "缓存信息"
                        iconName: "info"
                        onTriggered: sheet.route.close("cache_info")
                    }
                    MenuOptionItem {
                        text: "清除缓存"
                        iconName: "delete_sweep"
                        onTriggered: sheet.route.close("clear_cache")
                    }
                }
            }
        ]
    }

    AppListView {
        width: parent.width
        height: Math.min(contentHeight, sheet.availableHeight)
        visible: count > 0
        focus: true
        model: sheet.names
        currentIndex: sheet.selected
        delegate: ActionTile {
            required property string modelData
            required property int index
            readonly property bool isSelected: index === sheet.selected

            width: ListView.view.rowWidth
            horizontalPadding: 24
            focus: isSelected
            iconName: isSelected ? "check_circle" : "radio_button_unchecked"
            title: modelData
            onClicked: sheet.route.close(index)

            Icon {
                name: "chevron_right"
                color: Theme.onSurfaceVariant
            }
        }
    }
    EmptyStateView {
        width: parent.width
        height: visible ? implicitHeight : 0
        visible: sheet.names.length === 0
        isCompact: true
        iconName: "video_library"
        title: "暂无可用源"
        message: "请先添加订阅源"

        FilledButton {
            iconName: "add"
            text: "添加订阅源"
            onClicked: sheet.route.close("manage")
        }
    }
    Item { width: 1; height: 16 }
}
