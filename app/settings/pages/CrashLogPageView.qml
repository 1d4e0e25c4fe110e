import QtQuick
import Kivora.SettingsPages
import Kivora.Ui

AppPage {
    id: root

    title: "崩溃日志"
    scroller: view
    actions: [
        IconButton {
            iconName: "refresh"
            text: "刷新日志"
            onClicked: log.reload()
        },
        MenuButton {
            popup: AppMenu {
                MenuOptionItem { text: "导出日志"; iconName: "share"; value: "export"; onChosen: log.share() }
                MenuOptionItem { text: "复制到剪贴板"; iconName: "content_copy"; value: "copy"; onChosen: log.copyLog() }
                Divider {}
                MenuOptionItem { text: "滚动到顶部"; iconName: "arrow_upward"; value: "top"; onChosen: view.scrollToTop() }
                MenuOptionItem { text: "滚动到底部"; iconName: "arrow_downward"; value: "bottom"; onChosen: view.scrollToBottom() }
                Divider {}
                MenuOptionItem { text: "清空日志"; iconName: "delete"; isDestructive: true; value: "clear"; onChosen: log.askToClear() }
            }
        }
    ]
    Component.onCompleted: log.reload()

    CrashLogPage { id: log }

    Rectangle {
        id: header

        width: parent.width
        height: words.height + 24
        color: Tones.card

        Column {
            id: words

            anchors.verticalCenter: parent.verticalCenter
            x: 20
            width: parent.width - 40
            spacing: 2

            AppText {
                width: parent.width
                text: "日志文件大小: " + log.sizeText
            }
            AppText {
                width: parent.width
                text: "提示: 长按可选择文本进行复制"
                font: Theme.bodySmall
                color: Theme.onSurfaceVariant
            }
        }
    }
    LogView {
        id: view

        anchors { top: header.bottom; bottom: parent.bottom; left: parent.left; right: parent.right }
        rows: log.rows
        visible: !log.isLoading
        focus: true
    }
    ProgressRing {
        anchors.centerIn: view
        visible: log.isLoading
    }
    AppText {
        anchors.centerIn: view
        visible: !log.isLoading && log.isEmpty
        text: "暂无日志记录"
        font.pixelSize: 16
        color: Theme.onSurfaceVariant
    }
    Column {
        anchors { right: view.right; bottom: view.bottom; margins: 20 }
        spacing: 8
        visible: !log.isEmpty

        IconButton {
            kind: IconButton.Tonal
            iconName: "arrow_upward"
            text: "滚动到顶部"
            onClicked: view.scrollToTop()
        }
        IconButton {
            kind: IconButton.Tonal
            iconName: "arrow_downward"
            text: "滚动到底部"
            onClicked: view.scrollToBottom()
        }
    }
}
