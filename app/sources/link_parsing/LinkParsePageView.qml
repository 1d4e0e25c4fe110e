import QtQuick
import QtQuick.Layouts
import Kivora.LinkParsing
import Kivora.Ui

/// The video behind a link that somebody shared.
AppPage {
    id: view

    title: "视频解析"

    LinkParsePage { id: page }

    ScrollingBody {
        sideMargin: 16
        spacing: 16

        RowLayout {
            width: parent.width
            visible: page.status !== ""
            spacing: 8

            Icon {
                name: page.body === LinkParsePage.Parsing ? "hourglass_top" : "check_circle"
                size: 18
                color: Theme.primary
            }
            AppText {
                Layout.fillWidth: true
                text: page.status
                color: Theme.onSurfaceVariant
                wrapMode: Text.Wrap
                maximumLineCount: 2
                elide: Text.ElideRight
            }
        }
        RowLayout {
            width: parent.width
            spacing: 4

            AppTextArea {
                id: input

                Layout.fillWidth: true
                focus: true
                minimumLines: 1
                maximumLines: 3
                leadingIcon: "link"
                placeholderText: "粘贴分享文本或视频链接"
                text: page.input
                onTextChanged: page.input = text
            }
            IconButton {
                visible: page.input.trim() !== ""
                iconName: "close"
                text: "清空"
                onClicked: {
                    page.clear()
                    input.forceActiveFocus()
                }
            }
        }
        Column {
            width: parent.width
            visible: page.body === LinkParsePage.Parsing
            topPadding: 32
            spacing: 12

            ProgressRing {
                anchors.horizontalCenter: parent.horizontalCenter
                size: 28
            }
            AppText {
                width: parent.width
                text: "正在解析链接"
                color: Theme.onSurfaceVariant
                horizontalAlignment: Text.AlignHCenter
            }
        }
        ParseResultCard {
            width: parent.width
            visible: page.body === LinkParsePage.Result
            page: page
        }
        LinkParseNote {
            width: parent.width
            visible: page.body === LinkParsePage.ShareLink
            iconName: "cloud"
            title: `这是${page.driveName}的分享链接`
            message: `网盘里的视频不走视频解析。在${page.driveName}中打开后，可以直接选视频创建房间。`

            FilledButton {
                iconName: "cloud"
                text: `在${page.driveName}中打开`
                onClicked: page.openDrive()
            }
        }
        LinkParseNote {
            width: parent.width
            visible: page.body === LinkParsePage.Problem
            iconName: "link_off"
            title: page.errorTitle
            message: page.errorMessage

            FilledButton {
                visible: page.canSniff
                iconName: "travel_explore"
                text: "用视频嗅探打开"
                onClicked: page.sniff()
            }
            OutlinedButton {
                visible: page.canSniff
                iconName: "list"
                text: "查看支持的平台"
                onClicked: page.showPlatforms()
            }
            OutlinedButton {
                visible: !page.canSniff
                iconName: "content_paste"
                text: "重新粘贴"
                onClicked: page.pasteFromClipboard()
            }
        }
        PlatformPanel {
            width: parent.width
            visible: page.body === LinkParsePage.Platforms
            page: page
        }
    }
}
