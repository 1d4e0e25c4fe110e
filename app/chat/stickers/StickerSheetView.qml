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

                T.AbstractButton {
                    id: button

                    required property var modelData

                    width: animations.cell
                    height: Math.min(width, 120)
                    padding: 4
                    hoverEnabled: true
                    scale: down ? 0.94 : 1
                    Accessible.role: Accessible.Button
                    Accessible.name: modelData.name
                    onClicked: view.route.close({ asset: modelData.asset, name: modelData.name })

                    Behavior on scale { NumberAnimation { duration: Theme.durationShort; easing: Theme.curveOut } }
                    EnterPresses {}
                    HoverHandler { cursorShape: Qt.PointingHandCursor }
                    background: Rectangle {
                        radius: 12
                        color: Tones.card

                        StateLayer {
                            control: button
                            radius: parent.radius
                            color: Theme.onSurface
                        }
                        FocusRing {
                            control: button
                            radius: parent.radius + 3
                        }
                    }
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

            IconButton {
                width: stickers.cell
                height: stickers.cell
                iconName: "add"
                iconSize: 32
                text: "添加表情"
                contentColor: Theme.primary
                onClicked: sheet.openStore()

                Rectangle {
                    anchors.fill: parent
                    z: -1
                    radius: 12
                    color: Qt.alpha(Theme.primary, 0.12)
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
                    onClicked: view.route.close({ url: sticker.url })

                    LongPress { onRequested: MyStickersStore.askToRemove(tile.sticker.url) }
                }
            }
        }
    }
}
