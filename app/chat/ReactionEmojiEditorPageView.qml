import QtQuick
import Kivora.Chat
import Kivora.Ui

AppPage {
    id: view

    title: "反应表情管理"
    actions: [
        IconButton {
            iconName: "add"
            text: "添加表情"
            onClicked: editor.askForNew()
        },
        MenuButton {
            popup: AppMenu {
                MenuOptionItem {
                    iconName: "restore"
                    text: "恢复默认"
                    onTriggered: editor.restoreDefaults()
                }
            }
        }
    ]
    Component.onCompleted: route.holdsBack = true

    Connections {
        target: view.route

        function onBackRequested(): void {
            view.route.close(editor.isChanged)
        }
    }

    ReactionEmojiEditorPage { id: editor }

    ReorderableList {
        anchors.fill: parent
        maximumWidth: Columns.forms
        sideMargin: 16
        topMargin: 8
        bottomMargin: 16
        model: editor.emojis
        onMoved: (from, to) => editor.move(from, to)

        delegate: ReorderableRow {
            id: row

            required property string modelData

            Item {
                implicitHeight: 64

                EmojiPicture {
                    id: picture

                    x: 16
                    anchors.verticalCenter: parent.verticalCenter
                    emoji: row.modelData
                    size: 32
                }
                AppText {
                    x: Math.max(76, picture.x + picture.width + 8)
                    width: remove.x - x - 8
                    anchors.verticalCenter: parent.verticalCenter
                    text: "第 " + (row.index + 1) + " 个"
                    font: Theme.bodyLarge
                }
                IconButton {
                    id: remove

                    anchors { right: parent.right; rightMargin: 52; verticalCenter: parent.verticalCenter }
                    iconName: "delete"
                    isOutlined: true
                    text: "删除"
                    contentColor: Theme.error
                    onClicked: editor.remove(row.index)
                }
            }
        }
    }
    EmptyStateView {
        anchors.fill: parent
        visible: editor.emojis.length === 0
        iconName: "emoji_emotions"
        title: "暂无表情，点击右上角添加"
    }
}
