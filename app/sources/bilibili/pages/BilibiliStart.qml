import QtQuick
import QtQuick.Layouts
import Kivora.BilibiliPages
import Kivora.Ui

/// The ways to something to watch: its name, or a link.
ScrollingBody {
    id: start

    required property BilibiliParsePage page

    function takeFocus(): void { field.forceActiveFocus() }

    sideMargin: 16
    spacing: 16

    AppText {
        width: parent.width
        text: "搜一部想看的，或者贴一条分享链接，解析后直接开房间一起看。"
        color: Theme.onSurfaceVariant
        wrapMode: Text.Wrap
    }
    PressableCard {
        objectName: "bilibili_resource_search_entry"
        width: parent.width
        radius: 28
        accessibleName: "搜索视频、番剧、影视"
        onClicked: start.page.openSearch("video")

        RowLayout {
            spacing: 12

            Icon { name: "search"; color: Theme.primary }
            AppText { Layout.fillWidth: true; text: "搜索视频、番剧、影视" }
            Icon { name: "arrow_forward"; color: Theme.onSurfaceVariant }
        }
    }
    Flow {
        width: parent.width
        spacing: 8

        Repeater {
            model: start.page.searchTypes

            AssistChip {
                required property var modelData

                iconName: modelData.iconName
                text: modelData.label
                onClicked: start.page.openSearch(modelData.id)
            }
        }
    }
    SurfaceCard {
        width: parent.width

        ColumnLayout {
            spacing: 12

            AppText {
                Layout.fillWidth: true
                text: "粘贴分享链接"
                font: Theme.titleMedium
                Accessible.role: Accessible.Heading
            }
            AppText {
                Layout.fillWidth: true
                text: "支持 BV / av 号链接、b23.tv 短链接、番剧 ep / ss 链接"
                color: Theme.onSurfaceVariant
                wrapMode: Text.Wrap
            }
            AppTextField {
                id: field

                Layout.fillWidth: true
                focus: true
                leadingIcon: "link"
                hasClearButton: true
                placeholderText: "https://b23.tv/xxxxxx"
                characters: Qt.ImhUrlCharactersOnly
                text: start.page.linkText
                onTextEdited: start.page.linkText = text
                onAccepted: start.page.parseLink()
            }
            RowLayout {
                spacing: 12

                TonalButton {
                    Layout.fillWidth: true
                    Layout.preferredWidth: 1
                    enabled: !start.page.isParsing
                    iconName: "content_paste"
                    text: "粘贴"
                    onClicked: start.page.pasteFromClipboard()
                }
                FilledButton {
                    Layout.fillWidth: true
                    Layout.preferredWidth: 1
                    isBusy: start.page.isParsing
                    text: isBusy ? "解析中..." : "解析"
                    onClicked: start.page.parseLink()
                }
            }
        }
    }
    SurfaceCard {
        objectName: "bilibili_login_card"
        width: parent.width
        visible: !start.page.isSignedIn
        color: Theme.primaryContainer

        RowLayout {
            spacing: 14

            Icon { name: "star"; color: Theme.onPrimaryContainer }
            TileText {
                Layout.fillWidth: true
                title: "登录 B 站账号"
                titleColor: Theme.onPrimaryContainer
                subtitle: "解锁 1080P 及以上画质"
                subtitleColor: Qt.alpha(Theme.onPrimaryContainer, 0.8)
            }
            FilledButton {
                text: "扫码登录"
                onClicked: start.page.login()
            }
        }
    }
}
