import QtQuick
import QtQuick.Layouts
import Kivora.People
import Kivora.Ui

/// What the person shows of themselves. Closes with true when it has been saved.
AppPage {
    id: view

    required property var profile

    title: "个人主页编辑"
    scroller: body
    actions: TextButton {
        text: "保存"
        isBusy: page.isSaving
        onClicked: {
            tag.add()
            page.submit(tag.text)
        }
    }

    ProfileEditPage {
        id: page

        profile: view.profile
        onSaved: view.route.close(true)
        onOutdated: view.route.close()
        onLeft: view.route.close()
    }
    Binding {
        target: view.route
        property: "holdsBack"
        value: true
    }
    Connections {
        target: view.route
        function onBackRequested(): void { page.leave(tag.text) }
    }

    ScrollingBody {
        id: body

        // What is typed while it is being sent would be lost.
        enabled: !page.isSaving
        sideMargin: 16
        spacing: 16

        ProfileEditHeader {
            width: parent.width
            editor: page
        }
        FormTextField {
            width: parent.width
            field: page.username
            label: "用户名"
            font { family: Theme.bodyLarge.family; pixelSize: Theme.bodyLarge.pixelSize; weight: Font.Bold }
        }
        AccentLabel {
            width: parent.width
            label: "个性签名"
        }
        FormTextArea {
            width: parent.width
            field: page.signature
            minimumLines: 1
            maximumLines: 2
            maximumLength: 30
            placeholderText: "写点什么来介绍自己吧..."
        }
        AccentLabel {
            width: parent.width
            label: "个性标签"
        }
        RowLayout {
            width: parent.width
            spacing: 8

            AppTextField {
                id: tag

                function add(): void {
                    if (page.addTag(text))
                        clear()
                    else if (text !== "")
                        forceActiveFocus()
                }

                Layout.fillWidth: true
                placeholderText: "添加标签（最多5个）"
                onAccepted: add()
            }
            TonalButton {
                text: "添加"
                onClicked: tag.add()
            }
        }
        Flow {
            width: parent.width
            visible: page.tags.length > 0
            spacing: 8

            Repeater {
                model: page.tags

                InputChip {
                    required property string modelData

                    text: modelData
                    containerColor: Qt.alpha(Theme.primary, 0.1)
                    contentColor: Theme.primary
                    onRemoved: page.removeTag(modelData)
                }
            }
        }
        AppText {
            text: "已添加 " + page.tags.length + "/5 个标签"
            font: Theme.bodySmall
            color: Theme.onSurfaceVariant
        }
        AccentLabel {
            width: parent.width
            label: "隐私设置"
        }
        SegmentedList {
            width: parent.width

            SwitchTile {
                title: "允许私聊"
                subtitle: "其他用户可以向你发送私信"
                isOn: page.allowsPrivateChat
                onSwitched: value => page.allowsPrivateChat = value
            }
            SwitchTile {
                title: "允许被搜索"
                subtitle: "关闭后，其他用户无法在找朋友页面搜索到你"
                isOn: page.allowsSearch
                onSwitched: value => page.allowsSearch = value
            }
            SwitchTile {
                title: "显示背景图"
                subtitle: "在个人主页显示背景图片"
                isOn: page.showsBackground
                onSwitched: value => page.showsBackground = value
            }
            SwitchTile {
                title: "公开关注列表"
                subtitle: "其他用户可以看到你的关注列表"
                isOn: page.showsFollowing
                onSwitched: value => page.showsFollowing = value
            }
            SwitchTile {
                title: "公开粉丝列表"
                subtitle: "其他用户可以看到你的粉丝列表"
                isOn: page.showsFollowers
                onSwitched: value => page.showsFollowers = value
            }
        }
    }
}
