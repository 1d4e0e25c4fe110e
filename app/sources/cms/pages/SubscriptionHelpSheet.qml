import QtQuick
import QtQuick.Layouts
import Kivora.Ui

/// Says what the person's own sources are, and how to come by them.
SheetFrame {
    id: sheet

    readonly property var topics: [
        {
            iconName: "rss_feed",
            title: "什么是订阅源？",
            text: "订阅源是一个提供搜索API的服务，它可以帮助您搜索视频资源。您可以添加、编辑或删除自定义订阅源。"
        },
        {
            iconName: "link",
            title: "订阅源链接",
            text: "手动填写时，输入单个订阅源 API 链接，并给它起一个容易识别的名称。"
        },
        {
            iconName: "shield",
            title: "使用代理",
            text: "启用代理后，所有请求将通过服务器中转，可以解决部分网络问题，但可能会影响速度。"
        },
        {
            iconName: "content_paste",
            title: "粘贴导入",
            text: "如果别人分享给你一段订阅源内容，或者一个订阅源列表链接，直接粘贴导入即可。\n\n"
                  + "系统会自动识别链接或 JSON 内容，并批量添加里面的订阅源。\n\n"
                  + "导入格式为包含 sources 字段的 JSON 数组，每个源需要包含 name 和 url 属性。\n\n"
                  + "例如：{\"sources\":[{\"name\":\"源名称\",\"url\":\"订阅源链接\",\"use_proxy\":true}]}"
        },
        {
            iconName: "ios_share",
            title: "导出功能",
            text: "您可以将当前的订阅源列表导出为JSON格式，用于备份或分享给其他用户。\n\n"
                  + "复制到剪贴板：将订阅源JSON复制到系统剪贴板，可以粘贴到其他应用。"
        }
    ]

    heightFactor: 0.8
    Accessible.name: "订阅源帮助"

    head: SheetHead {
        title: "订阅源帮助"
        subtitle: "了解如何使用订阅源功能"
    }
    Column {
        x: 16
        width: parent.width - 32
        spacing: 8

        Repeater {
            model: sheet.topics

            SurfaceCard {
                id: card

                required property var modelData

                width: parent.width

                ColumnLayout {
                    spacing: 8

                    RowLayout {
                        spacing: 12

                        Icon {
                            name: card.modelData.iconName
                            size: 20
                            color: Theme.primary
                        }
                        AppText {
                            Layout.fillWidth: true
                            text: card.modelData.title
                            font: Theme.titleSmall
                        }
                    }
                    AppText {
                        Layout.fillWidth: true
                        text: card.modelData.text
                        color: Theme.onSurfaceVariant
                        lineHeight: 1.5
                        wrapMode: Text.Wrap
                    }
                }
            }
        }
    }
    foot: Item {
        width: sheet.width
        height: 72

        FilledButton {
            anchors { fill: parent; margins: 16 }
            focus: true
            text: "关闭"
            onClicked: sheet.route.close()
        }
    }
}
