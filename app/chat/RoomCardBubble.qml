import QtQuick
import QtQuick.Templates as T
import Kivora.Chat
import Kivora.Ui

/// An invitation to a room. All of it is one button.
T.AbstractButton {
    id: card

    required property roomCardPayload room
    required property bool isOwn
    required property ChatColours colours

    signal joinWanted

    padding: 14
    implicitHeight: implicitContentHeight + 2 * padding
    enabled: room.isValid
    hoverEnabled: true
    // The list leads there by keyboard.
    focusPolicy: Qt.NoFocus
    Accessible.role: Accessible.Button
    Accessible.name: room.isValid ? "加入房间 " + room.name : "房间卡片加载失败"
    onClicked: joinWanted()

    HandCursor {}
    background: Rectangle {
        radius: 18
        color: card.isOwn ? Qt.tint(card.colours.bubble, Qt.alpha(card.colours.accent, 0.16)) : card.colours.bubble

        StateLayer {
            control: card
            radius: parent.radius
            color: card.colours.accent
        }
    }
    contentItem: Column {
        spacing: 8

        Row {
            width: parent.width
            spacing: 10

            Icon {
                id: sign

                name: card.room.isValid ? "videocam" : "error_outline"
                size: 22
                color: card.colours.accent
            }
            Column {
                width: parent.width - sign.width - parent.spacing
                spacing: 2

                AppText {
                    width: parent.width
                    text: card.room.isValid ? card.room.name : "房间卡片加载失败"
                    font.weight: Font.DemiBold
                    color: card.colours.text
                    wrapMode: Text.Wrap
                    maximumLineCount: 2
                }
                Row {
                    AppText {
                        id: codeLabel

                        text: card.room.isValid ? "房间码：" : "无法显示房间信息"
                        font.pixelSize: 12
                        color: card.colours.quietText
                    }
                    AppText {
                        anchors.baseline: codeLabel.baseline
                        text: card.room.code
                        font.family: "monospace"
                        font.pixelSize: 13
                        color: card.colours.quietText
                    }
                }
            }
        }
        Rectangle {
            width: parent.width
            height: video.height + 16
            visible: card.room.videoTitle !== ""
            radius: 10
            color: card.colours.tint

            Icon {
                x: 8
                y: 8
                name: "play_circle"
                size: 18
                color: card.colours.accent
            }
            AppText {
                id: video

                x: 34
                y: 8
                width: parent.width - x - 8
                text: card.room.videoTitle
                font.pixelSize: 13
                color: card.colours.text
                wrapMode: Text.Wrap
                maximumLineCount: 4
            }
        }
        Row {
            visible: card.room.memberCount > 0
            spacing: 6

            Icon {
                anchors.verticalCenter: parent.verticalCenter
                name: "people"
                size: 16
                color: card.colours.quietText
            }
            AppText {
                text: card.room.memberCount + " 人在线"
                font.pixelSize: 12
                color: card.colours.quietText
            }
        }
        Rectangle {
            width: parent.width
            height: 36
            visible: card.room.isValid
            radius: 18
            color: card.colours.accent

            AppText {
                anchors.centerIn: parent
                text: "加入房间"
                font: Theme.labelLarge
                color: card.colours.onAccent
            }
        }
    }
}
