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
        width: Math.min(parent.width, Columns.forms) - 32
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
                inputMethodHints: Qt.ImhUrlCharactersOnly | Qt.ImhNoPredictiveText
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
    ScrollingBody {
        id: body

        anchors.topMargin: head.y + head.height + 8
        visible: !page.isNew
        sideMargin: 16
        spacing: 12
        clip: true

        AccentLabel {
            width: parent.width
            visible: page.sources.length > 0
            label: "发现的来源"
        }
        Repeater {
            model: page.sources

            FoundSourceCard {
                required property string modelData
                required property int index

                width: parent?.width ?? 0
                number: index + 1
                kind: page.kindOf(modelData)
                address: modelData
                isSelected: modelData === page.selectedSource
                onClicked: page.select(modelData)
                onPlayRequested: page.openSourceActions(modelData)
                onCopyRequested: page.copySource(modelData)
            }
        }
        SniffingLog {
            width: parent.width
            visible: page.log.length > 0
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
