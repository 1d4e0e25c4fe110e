import QtQuick
import QtQuick.Layouts
import Kivora.NetdiskPages
import Kivora.Ui

AppPage {
    id: view

    title: "网盘解析"
    actions: IconButton {
        kind: IconButton.Tonal
        iconName: "cloud"
        text: "网盘账号"
        onClicked: page.openAccounts()
    }

    NetdiskParsePage { id: page }

    ScrollingBody {
        sideMargin: 16
        spacing: 16

        SurfaceCard {
            width: parent.width

            ColumnLayout {
                spacing: 12

                RowLayout {
                    spacing: 12

                    Rectangle {
                        implicitWidth: 40
                        implicitHeight: 40
                        radius: 12
                        color: Theme.primaryContainer

                        Icon {
                            anchors.centerIn: parent
                            name: "link"
                            color: Theme.onPrimaryContainer
                        }
                    }
                    TileText {
                        title: "解析分享链接"
                        subtitle: "支持整段分享文案，自动识别提取码"
                    }
                    TextButton {
                        iconName: "content_paste"
                        text: "粘贴"
                        onClicked: page.pasteFromClipboard()
                    }
                }
                AppTextArea {
                    id: link

                    Layout.fillWidth: true
                    focus: true
                    placeholderText: "https://... 或整段分享文案"
                    maximumLines: 6
                    onTextChanged: page.linkText = text

                    IconButton {
                        anchors { right: parent.right; top: parent.top; margins: 4 }
                        visible: link.text !== ""
                        size: 36
                        iconSize: 20
                        iconName: "close"
                        text: "清空"
                        onClicked: {
                            link.text = ""
                            link.forceActiveFocus()
                        }
                    }
                }
                AppTextField {
                    id: passcode

                    Layout.fillWidth: true
                    placeholderText: "提取码（可选）"
                    characters: Qt.ImhLatinOnly
                    hasClearButton: true
                    onTextChanged: page.passcode = text
                    onAccepted: page.parse()
                }
                FilledButton {
                    Layout.fillWidth: true
                    Layout.preferredHeight: 50
                    iconName: "explore"
                    text: "解析链接"
                    onClicked: page.parse()
                }
            }
        }
        Connections {
            target: page
            function onChanged() {
                link.text = page.linkText
                passcode.text = page.passcode
            }
        }

        AppText {
            text: "支持的网盘"
            font: Theme.labelLarge
            color: Theme.onSurfaceVariant
        }
        Flow {
            width: parent.width
            spacing: 8

            Repeater {
                model: page.drives

                NetdiskAccountStatusTile {
                    required property var item

                    label: item.name
                    isConfigured: item.isConfigured
                    onClicked: page.openAccounts()
                }
            }
        }

        AccentLabel {
            width: parent.width
            label: "最近解析"

            AppText {
                visible: page.historyCount > 0
                text: page.historyCount
                color: Theme.onSurfaceVariant
            }
            TextButton {
                visible: page.historyCount > 0
                text: "清空"
                onClicked: page.clearHistory()
            }
        }
        Column {
            width: parent.width
            visible: page.historyCount > 0
            spacing: 8

            Repeater {
                model: page.history

                NetdiskParseHistoryRow {
                    required property var item
                    required property int index

                    width: parent.width
                    name: item.name
                    badge: item.badge
                    link: item.link
                    passcode: item.passcode
                    time: item.time
                    onClicked: page.openRecord(index)
                    onRemoved: page.removeRecord(index)
                }
            }
        }
        EmptyStateView {
            width: parent.width
            height: implicitHeight
            visible: page.historyCount === 0
            isCompact: true
            iconName: "history"
            title: "还没有解析记录"
            message: "解析过的分享会保存在这里，方便再次打开"
        }
    }
}
