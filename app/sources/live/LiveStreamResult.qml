import QtQuick
import QtQuick.Layouts
import Kivora.Live
import Kivora.Ui

/// The stream that was found, and what can be done with it.
Column {
    id: result

    required property LiveParsePage page

    spacing: 16

    SectionTitle {
        x: 16
        width: parent.width - 32
        title: "直播地址"
    }
    PressableCard {
        width: parent.width
        accessibleName: "复制地址"
        onClicked: result.page.copyStreamUrl()

        ColumnLayout {
            spacing: 6

            RowLayout {
                AppText {
                    Layout.fillWidth: true
                    text: "直播流地址"
                    font: Theme.labelLarge
                    color: Theme.onSurfaceVariant
                }
                Icon { name: "content_copy"; size: 18; color: Theme.primary }
            }
            AppText {
                Layout.fillWidth: true
                text: result.page.streamAddress
                font.family: "monospace"
                font.pixelSize: 13
                lineHeight: 1.5
                wrapMode: Text.WrapAnywhere
                maximumLineCount: 6
                elide: Text.ElideRight
            }
        }
    }
    CardSection {
        width: parent.width
        visible: result.page.facts.length > 0
        title: "直播信息"

        ColumnLayout {
            spacing: 12

            Repeater {
                model: result.page.facts

                RowLayout {
                    id: row

                    required property var modelData

                    spacing: 16

                    AppText {
                        text: row.modelData.label
                        color: Theme.onSurfaceVariant
                    }
                    AppText {
                        Layout.fillWidth: true
                        text: row.modelData.value
                        horizontalAlignment: Text.AlignRight
                        wrapMode: Text.Wrap
                    }
                }
            }
        }
    }
    FilledButton {
        width: parent.width
        iconName: "play_arrow"
        text: "测试播放"
        onClicked: result.page.testPlay()
    }
    RowLayout {
        width: parent.width
        spacing: 12

        TonalButton {
            Layout.fillWidth: true
            Layout.preferredWidth: 1
            iconName: "add"
            text: "创建房间"
            onClicked: result.page.createRoom()
        }
        TonalButton {
            Layout.fillWidth: true
            Layout.preferredWidth: 1
            iconName: "playlist_add"
            text: "导入房间"
            onClicked: result.page.importToRoom()
        }
    }
}
