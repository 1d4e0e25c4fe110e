import QtQuick
import QtQuick.Layouts
import Kivora.Ui
import Kivora.VideoSearch

/// What the rule sources have found, source by source, while the others still search.
Item {
    id: root

    required property RuleSearch found
    required property string keyword
    readonly property alias view: list
    readonly property string progress: `已完成 ${found.completed} / ${found.total} 个规则源`

    AppListView {
        id: list

        anchors.fill: parent
        model: root.found.rows
        bottomMargin: 24
        header: RowLayout {
            readonly property bool isNeeded: root.found.isSearching && list.count > 0

            width: list.rowWidth
            height: isNeeded ? 44 : 0
            visible: isNeeded
            spacing: 10

            ProgressRing {
                Layout.leftMargin: 20
                size: 18
            }
            AppText {
                Layout.fillWidth: true
                text: "还在搜，" + root.progress
                font: Theme.bodySmall
                color: Theme.onSurfaceVariant
            }
        }
        section.property: "section"
        section.delegate: AppText {
            required property string section

            width: list.rowWidth
            leftPadding: 20
            topPadding: 16
            bottomPadding: 6
            text: root.found.headingOf(section)
            font: Theme.titleSmall
            color: Theme.primary
            Accessible.role: Accessible.Heading
        }
        delegate: TileInk {
            id: row

            required property var item
            required property int index

            width: list.rowWidth
            text: item.name
            horizontalPadding: 20
            verticalPadding: 10
            onClicked: root.found.open(index)

            RowLayout {
                spacing: 14

                Icon {
                    name: "play_circle"
                    isOutlined: true
                    size: 22
                    color: Theme.primary
                }
                QueryHighlightText {
                    Layout.fillWidth: true
                    content: row.text
                    query: root.keyword
                    maximumLineCount: 2
                    elide: Text.ElideRight
                    Accessible.ignored: true
                }
            }
        }
    }
    Column {
        anchors.centerIn: parent
        visible: root.found.isSearching && list.count === 0
        spacing: 16

        LoadingSpinner { anchors.horizontalCenter: parent.horizontalCenter }
        AppText {
            text: root.progress
            color: Theme.onSurfaceVariant
        }
    }
    EmptyStateView {
        anchors.fill: parent
        visible: !root.found.isSearching && list.count === 0
        iconName: root.found.total > 0 ? "search_off" : "extension_off"
        title: root.found.total > 0 ? `「${root.keyword}」在 ${root.found.total} 个规则源里都没有找到`
                                    : "还没有安装规则源，去「片源 › 规则源管理」装几个"
    }
}
