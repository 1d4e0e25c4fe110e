import QtQuick
import QtQuick.Layouts
import Kivora.Ui

/// How a live stream is found. Closes with true when the person wants to read on.
SheetFrame {
    id: view

    readonly property var steps: [
        {
            iconName: "video_library",
            title: "选择平台",
            text: "目前支持抖音和哔哩哔哩两个直播平台，选择你要解析的平台。"
        },
        {
            iconName: "link",
            title: "输入房间号或分享链接",
            text: "抖音：房间号数字或分享链接，例如 12345 或 https://v.douyin.com/xxx\n"
                  + "哔哩哔哩：房间号数字或分享链接，例如 12345 或 https://b23.tv/xxx"
        },
        {
            iconName: "search",
            title: "解析直播",
            text: "点\"解析\"后会取回直播流地址；直播间正在开播才会出结果，未开播会提示失败。"
        }
    ]

    Accessible.name: "使用说明"
    head: SheetHead {
        title: "使用说明"
    }

    ColumnLayout {
        x: 20
        width: view.width - 40
        spacing: 20

        Repeater {
            model: view.steps

            RowLayout {
                id: step

                required property var modelData
                required property int index

                spacing: 16

                ShapedIcon {
                    Layout.alignment: Qt.AlignTop
                    iconName: step.modelData.iconName
                }
                ColumnLayout {
                    spacing: 4

                    AppText {
                        Layout.fillWidth: true
                        text: (step.index + 1) + ". " + step.modelData.title
                        font: Theme.titleMedium
                        wrapMode: Text.Wrap
                    }
                    AppText {
                        Layout.fillWidth: true
                        text: step.modelData.text
                        color: Theme.onSurfaceVariant
                        wrapMode: Text.Wrap
                    }
                }
            }
        }
        OutlinedButton {
            Layout.bottomMargin: 16
            focus: true
            iconName: "description"
            text: "在线文档"
            onClicked: view.route.close(true)
        }
    }
}
