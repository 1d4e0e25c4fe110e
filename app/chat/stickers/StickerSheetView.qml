import QtQuick
import QtQuick.Templates as T
import Kivora.Stickers
import Kivora.Ui

/// What can be sent beside words. It closes with what was picked.
SheetFrame {
    id: view

    readonly property real gap: 12

    component Heading: Row {
        id: heading

        property string iconName
        property string text

        spacing: 8
        bottomPadding: 12

        Icon {
            name: heading.iconName
            isOutlined: true
            size: 20
            color: Theme.primary
        }
        AppText {
            text: heading.text
            font: Theme.titleSmall
            Accessible.role: Accessible.Heading
        }
    }

    component Cell: T.AbstractButton {
        id: cell

        property color ground: Tones.card

        padding: 4
        hoverEnabled: true
        scale: down ? 0.94 : 1
        Accessible.role: Accessible.Button
        Accessible.name: text

        Behavior on scale { NumberAnimation { duration: Theme.durationShort; easing: Theme.curveOut } }
        EnterPresses {}
        HandCursor {}
        background: Rectangle {
            radius: 12
            color: cell.ground

            StateLayer {
                control: cell
                radius: parent.radius
                color: Theme.onSurface
            }
            FocusRing {
                control: cell
                radius: parent.radius + 3
            }
        }
    }

    heightFactor: 0.5
    Accessible.name: "贴纸"

    StickerSheet { id: sheet }

    Column {
        id: content

        x: (view.width - width) / 2
        width: Math.min(560, view.width - 32)
        bottomPadding: 20

        Heading {
            iconName: "emoji_emotions"
            text: "贴纸"
        }
        Grid {
            id: animations

            readonly property real cell: (content.width - 3 * view.gap) / 4

            columns: 4
            spacing: view.gap

            Repeater {
                model: sheet.animations

                Cell {
                    id: button

                    required property var modelData

                    width: animations.cell
                    height: Math.min(width, 120)
                    text: modelData.name
                    onClicked: view.route.close({ asset: modelData.asset, name: modelData.name })
                    contentItem: AnimationPlayer {
                        source: button.modelData.url
                        still: Motion.isReduced
                    }
                }
            }
        }
        Item { width: 1; height: 20 }
        Heading {
            iconName: "gif_box"
            text: "表情"
        }
        Grid {
            id: stickers

            readonly property real cell: (content.width - 4 * view.gap) / 5

            columns: 5
            spacing: view.gap

            Cell {
                width: stickers.cell
                height: stickers.cell
                text: "添加表情"
                ground: Qt.alpha(Theme.primary, 0.12)
                onClicked: sheet.openStore()
                contentItem: Item {
                    Icon {
                        anchors.centerIn: parent
                        name: "add"
                        size: 32
                        color: Theme.primary
                    }
                }
            }
            Repeater {
                model: MyStickersStore

                StickerChoiceTile {
                    id: tile

                    required property stickerRecord sticker

                    width: stickers.cell
                    height: stickers.cell
                    url: sticker.url
                    text: sticker.name
                    onClicked: view.route.close({ url: sticker.url, name: sticker.name })

                    LongPress { onRequested: MyStickersStore.askToRemove(tile.sticker.url) }
                }
            }
        }
    }
}
