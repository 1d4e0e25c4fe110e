import QtQuick
import QtQuick.Layouts
import Kivora.Sniffing
import Kivora.Ui

/// Finds the videos of a web page.
AppPage {
    id: view

    property string initialUrl

    title: "视频嗅探"
    scroller: body

    VideoSniffPage { id: page; pageAddress: view.initialUrl }

    ColumnLayout {
        id: head

        anchors { top: parent.top; topMargin: 4; horizontalCenter: parent.horizontalCenter }
        width: body.rowWidth
        spacing: 8

        RowLayout {
            spacing: 8

            AppTextField {
                id: field

                Layout.fillWidth: true
                focus: true
                leadingIcon: "link"
                placeholderText: "粘贴视频页面链接"
                hasClearButton: true
                characters: Qt.ImhUrlCharactersOnly
                text: page.pageAddress
                onTextEdited: page.pageAddress = text
                onAccepted: page.startSniffing()
            }
            FilledButton {
                visible: !page.isSniffing
                enabled: page.canStart
                text: "嗅探"
                onClicked: page.startSniffing()
            }
            IconButton {
                visible: page.isSniffing
                iconName: "stop_circle"
                text: "停止嗅探"
                onClicked: page.stopSniffing()
            }
        }
        AppProgressBar {
            Layout.fillWidth: true
            opacity: page.isSniffing ? 1 : 0
        }
        RowLayout {
            visible: page.status !== ""
            spacing: 6

            Icon {
                name: page.isSniffing ? "hourglass_top" : "check_circle"
                size: 18
                color: Theme.onSurfaceVariant
            }
            AppText {
                Layout.fillWidth: true
                text: page.status
                color: Theme.onSurfaceVariant
                elide: Text.ElideRight
                maximumLineCount: 1
            }
        }
        ProblemCard {
            Layout.fillWidth: true
            text: page.problem
            onDismissed: page.dismissProblem()
        }
    }
    AppListView {
        id: body

        anchors { top: head.bottom; topMargin: 8; bottom: parent.bottom; left: parent.left; right: parent.right }
        maximumWidth: Columns.forms
        sideMargin: 16
        visible: !page.isNew
        model: page.sources
        spacing: 12
        bottomMargin: 24

        StaysAtTop { target: body }

        header: AccentLabel {
            width: body.rowWidth
            height: body.count > 0 ? implicitHeight + 12 : 0
            visible: body.count > 0
            label: "发现的来源"
        }
        delegate: FoundSourceCard {
            width: body.rowWidth
            onClicked: page.select(item.address)
            onPlayRequested: page.openSourceActions(item.address)
            onCopyRequested: page.copySource(item.address)
        }
        footer: SniffingLog {
            width: body.rowWidth
            topPadding: body.count > 0 ? 12 : 0
            visible: page.log.count > 0
            lines: page.log
            onCopyRequested: page.copyLog()
        }
    }
    EmptyStateView {
        anchors { fill: parent; topMargin: head.y + head.height }
        visible: page.isNew
        iconName: "radar"
        title: "粘贴视频页面链接，点按「嗅探」开始"
        message: "会用浏览器打开页面并抓取其中的播放地址"
    }
}
