import QtQuick
import QtQuick.Layouts
import QtQuick.Templates as T
import Kivora.PluginsPages
import Kivora.Ui

/// All that was done to find a title's videos. A line with a link in it can be used.
SheetFrame {
    id: view

    required property AnimePlayerPage page

    heightFactor: 1
    Accessible.name: "调试日志"
    head: SheetHead {
        iconName: "terminal"
        title: "调试日志"
        actions: [
            PillBadge {
                anchors.verticalCenter: parent.verticalCenter
                text: view.page.log.count
            },
            IconButton {
                iconName: "delete"
                isOutlined: true
                text: "清空日志"
                onClicked: view.page.clearLog()
            }
        ]
    }

    ListView {
        id: list

        /// Until somebody looks further up. Lines learn late how high they are.
        property bool isAtEnd: true

        width: parent.width
        height: view.availableHeight
        visible: count > 0
        model: view.page.log
        topMargin: 8
        bottomMargin: 16
        spacing: 6
        clip: true
        focus: true
        keyNavigationEnabled: true
        boundsBehavior: Flickable.StopAtBounds
        T.ScrollBar.vertical: AppScrollBar {}
        currentIndex: count - 1
        onCurrentIndexChanged: isAtEnd = currentIndex === count - 1
        onMovementStarted: isAtEnd = false
        onContentHeightChanged: if (isAtEnd) Qt.callLater(positionViewAtEnd)
        onHeightChanged: Qt.callLater(positionViewAtEnd)
        onCountChanged: Qt.callLater(positionViewAtEnd)

        delegate: PressableCard {
            id: row

            required property string line
            required property int kind
            readonly property color tone: [Theme.error, Theme.tertiary, Theme.primary, Theme.secondary,
                                           Theme.onSurfaceVariant][kind]

            x: 16
            width: list.width - 32
            padding: 10
            radius: 10
            pressedRadius: 8
            color: Qt.tint(Theme.surface, Qt.alpha(tone, 0.08))
            accessibleName: line
            onClicked: view.page.useLogLine(line)

            RowLayout {
                spacing: 10

                Icon {
                    Layout.alignment: Qt.AlignTop
                    name: ["error_outline", "check_circle", "refresh", "search", "info"][row.kind]
                    isOutlined: true
                    size: 18
                    color: row.tone
                }
                AppText {
                    Layout.fillWidth: true
                    text: row.line
                    font { family: "monospace"; pixelSize: 12 }
                    lineHeight: 1.4
                    wrapMode: Text.WrapAnywhere
                }
            }
        }
    }
    EmptyStateView {
        width: parent.width
        visible: list.count === 0
        iconName: "terminal"
        title: "暂无日志"
        message: "解析过程中的每一步都会记在这里"
    }
}
