import QtQuick
import QtQuick.Layouts
import Kivora.CmsPages
import Kivora.Ui

/// One source in the person's list, and what its last test said.
TileInk {
    id: tile

    required property int number
    /// A SubscriptionRow.
    required property var row
    required property Selection selection
    required property SubscriptionSourcesPage sources
    readonly property var source: row.source

    text: source.name
    horizontalPadding: 16
    verticalPadding: 10
    Accessible.description: [source.subtitle, row.isTesting ? "测试中" : row.testMessage].join(" ")
    onClicked: selection.isActive ? selection.toggle(source.id) : sources.edit(source.id)

    data: LongPress { onRequested: if (!tile.selection.isActive) tile.selection.toggle(tile.source.id) }
    contentItem: RowLayout {
        spacing: 12

        SelectionMark {
            selection: tile.selection
            key: tile.source.id
        }
        Rectangle {
            Layout.preferredWidth: 32
            Layout.preferredHeight: 32
            visible: !tile.selection.isActive
            radius: 16
            color: Theme.secondaryContainer

            AppText {
                anchors.centerIn: parent
                text: tile.number
                color: Theme.onSecondaryContainer
                font.weight: Font.Bold
                Accessible.ignored: true
            }
        }
        ColumnLayout {
            spacing: 2

            TileText {
                title: tile.source.name
                subtitle: tile.source.subtitle
                subtitleLines: 2
            }
            RowLayout {
                visible: tile.row.isTesting || tile.row.testMessage !== ""
                spacing: 6

                ProgressRing {
                    visible: tile.row.isTesting
                    size: 14
                }
                Icon {
                    visible: !tile.row.isTesting
                    name: tile.row.isReachable ? "check_circle" : "error"
                    size: 14
                    color: status.color
                }
                AppText {
                    id: status

                    Layout.fillWidth: true
                    text: tile.row.isTesting ? "测试中" : tile.row.testMessage
                    font: Theme.bodySmall
                    color: tile.row.isTesting || tile.row.isReachable ? Theme.primary : Theme.error
                    wrapMode: Text.Wrap
                    maximumLineCount: 2
                    Accessible.ignored: true
                }
            }
        }
        IconTag {
            visible: tile.source.usesProxy
            iconName: "shield"
            label: "代理"
        }
        MenuButton {
            visible: !tile.selection.isActive
            text: "更多操作"
            popup: AppMenu {
                MenuOptionItem {
                    text: "测试源"
                    iconName: "speed"
                    onTriggered: tile.sources.test(tile.source.id)
                }
                MenuOptionItem {
                    text: "复制 API 地址"
                    iconName: "content_copy"
                    onTriggered: tile.sources.copyAddress(tile.source.id)
                }
                MenuOptionItem {
                    text: "编辑"
                    iconName: "edit"
                    onTriggered: tile.sources.edit(tile.source.id)
                }
                MenuOptionItem {
                    text: "删除"
                    iconName: "delete"
                    isDestructive: true
                    onTriggered: tile.sources.remove(tile.source.id)
                }
            }
        }
    }
}
