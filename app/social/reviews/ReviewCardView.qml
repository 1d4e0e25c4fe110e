import QtQuick
import QtQuick.Layouts
import Kivora.Reviews
import Kivora.Ui

/// A review in a list.
SurfaceCard {
    id: view

    /// A Review; named as lists name their rows.
    required property Review item

    radius: 24

    data: [
        ReviewCard {
            id: card
            review: view.item
        },
        Component {
            id: preview

            TileInk {
                text: "查看全文"
                radius: 8
                onClicked: card.openComments()

                Column {
                    spacing: 4

                    AppText {
                        width: parent.width
                        text: view.item.preview
                        font.pixelSize: 13
                        lineHeight: 1.4
                        wrapMode: Text.Wrap
                        maximumLineCount: 3
                    }
                    AppText {
                        text: "查看全文"
                        color: Theme.primary
                        font.pixelSize: 13
                        font.weight: Font.DemiBold
                    }
                }
            }
        },
        Component {
            id: whole

            ReviewBody {
                parts: view.item.parts
                isTappable: true
                onTapped: card.openComments()
            }
        }
    ]

    ColumnLayout {
        spacing: 12

        RowLayout {
            spacing: 12

            PressableCard {
                padding: 0
                radius: 16
                isTappable: view.item.authorId !== 0
                accessibleName: `查看 ${view.item.authorName} 的个人主页`
                onClicked: card.openAuthor()

                Avatar {
                    size: 32
                    name: view.item.authorName
                    source: view.item.authorAvatar
                }
            }
            NameAndTime {
                Layout.fillWidth: true
                name: view.item.authorName
                time: "· " + (TimeLabels.formatTimeAgo(view.item.createdAt) || "未知时间")
            }
            MenuButton {
                visible: view.item.isMine
                iconName: "more_horiz"
                text: "更多操作"
                popup: AppMenu {
                    MenuOptionItem {
                        text: "编辑影评"
                        iconName: "edit"
                        onTriggered: card.edit()
                    }
                    MenuOptionItem {
                        text: "删除影评"
                        iconName: "delete"
                        isDestructive: true
                        onTriggered: card.remove()
                    }
                }
            }
        }
        AppText {
            Layout.fillWidth: true
            visible: text !== ""
            text: view.item.title
            font.pixelSize: 15
            font.weight: Font.Bold
            lineHeight: 1.3
            wrapMode: Text.Wrap

            HoverHandler { cursorShape: Qt.PointingHandCursor }
            TapHandler { onTapped: card.openComments() }
        }
        Loader {
            Layout.fillWidth: true
            Layout.topMargin: -6
            visible: view.item.content !== ""
            sourceComponent: view.item.preview !== "" ? preview : whole
        }
        LikeCommentBar {
            review: view.item
            onCommentRequested: card.openComments()
        }
        ReviewMarks {
            Layout.fillWidth: true
            review: view.item
        }
    }
}
