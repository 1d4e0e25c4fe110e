import QtQuick
import QtQuick.Layouts
import Kivora.Live
import Kivora.Ui

/// Finds a live stream by its room or link.
AppPage {
    id: view

    title: "直播解析"
    actions: IconButton {
        iconName: "help_outline"
        text: "使用说明"
        onClicked: page.openUsage()
    }

    LiveParsePage { id: page }

    ScrollingBody {
        sideMargin: 16
        spacing: 16

        SegmentedChoiceBar {
            width: parent.width
            options: page.platforms
            selected: page.platform
            onChosen: value => page.platform = value
        }
        SegmentedChoiceBar {
            width: parent.width
            visible: page.hasFormats
            options: ["flv", "hls"]
            selected: page.format
            labelOf: value => value.toUpperCase()
            onChosen: value => page.format = value
        }
        RowLayout {
            width: parent.width
            spacing: 8

            AppTextField {
                id: field

                Layout.fillWidth: true
                focus: true
                leadingIcon: "link"
                hasClearButton: true
                placeholderText: "房间号或分享链接，如 " + page.exampleLink
                characters: Qt.ImhUrlCharactersOnly
                onAccepted: page.parse(text)
            }
            FilledButton {
                text: "解析"
                isBusy: page.isParsing
                onClicked: page.parse(field.text)
            }
        }
        SurfaceCard {
            width: parent.width
            visible: page.status !== ""
            radius: Theme.radiusMedium
            color: page.isParsing ? Tones.card : Theme.errorContainer

            RowLayout {
                spacing: 12

                ProgressRing { visible: page.isParsing; size: 20 }
                Icon {
                    visible: !page.isParsing
                    name: "error"
                    size: 20
                    color: Theme.onErrorContainer
                }
                AppText {
                    Layout.fillWidth: true
                    text: page.status
                    color: page.isParsing ? Theme.onSurfaceVariant : Theme.onErrorContainer
                    wrapMode: Text.Wrap
                    Accessible.role: Accessible.AlertMessage
                }
            }
        }
        SurfaceCard {
            width: parent.width
            visible: page.streamAddress === "" && page.status === ""

            RowLayout {
                spacing: 12

                Icon {
                    name: "tips_and_updates"
                    isOutlined: true
                    color: Theme.primary
                }
                AppText {
                    Layout.fillWidth: true
                    text: "房间 ID 就是直播间地址结尾那串数字；分享链接直接粘贴也能自动识别"
                    color: Theme.onSurfaceVariant
                    wrapMode: Text.Wrap
                }
            }
        }
        LiveStreamResult {
            width: parent.width
            visible: page.streamAddress !== ""
            page: page
        }
    }
}
