import QtQuick
import QtQuick.Templates as T
import Kivora.Chat
import Kivora.Ui

/// Who is in the room, which episode runs, and the way into the voice call.
Item {
    id: bar

    required property RoomChat chat
    property int episodeCount: 0
    property int episodeNumber: 1
    /// The number is the episode's place among them.
    property bool isCounted: true
    property bool hasVoice: false
    property bool inCall: false

    signal membersWanted
    signal episodesWanted
    signal voiceToggled

    component Chip: T.AbstractButton {
        id: chip

        property color ink: Theme.onSurface

        implicitWidth: implicitContentWidth + leftPadding + rightPadding
        implicitHeight: 40
        horizontalPadding: 12
        hoverEnabled: true
        Accessible.role: Accessible.Button

        EnterPresses {}
        HandCursor {}
        background: Rectangle {
            radius: 20
            color: Tones.card

            StateLayer {
                control: chip
                radius: parent.radius
                color: chip.ink
            }
            FocusRing {
                control: chip
                anchors.margins: 0
                radius: parent.radius
            }
        }
    }

    implicitHeight: 56

    Chip {
        id: members

        x: 12
        width: episodes.x - x - 8
        anchors.verticalCenter: parent.verticalCenter
        leftPadding: 6
        Accessible.name: "查看 " + bar.chat.memberCount + " 位在线成员"
        onClicked: bar.membersWanted()

        contentItem: Item {
            // In a small window there may be room for the number alone.
            readonly property int faceCount: Math.min(3, Math.floor((width - count.implicitWidth - 16) / 20))

            Repeater {
                id: faces

                model: bar.chat.members.slice(0, Math.max(0, parent.faceCount))

                Avatar {
                    required property chatMember modelData
                    required property int index

                    x: index * 20
                    anchors.verticalCenter: parent.verticalCenter
                    name: modelData.name
                    source: modelData.avatarUrl
                    size: 28
                    ringWidth: 2
                    ringColor: Tones.card
                }
            }
            AppText {
                id: count

                x: faces.count > 0 ? faces.count * 20 + 16 : 6
                width: parent.width - x
                anchors.verticalCenter: parent.verticalCenter
                text: bar.chat.memberCount + " 人在看"
                font: Theme.labelLarge
            }
        }
    }
    Chip {
        id: episodes

        anchors.verticalCenter: parent.verticalCenter
        x: voice.x - width - (visible && voice.visible ? 8 : 0)
        width: visible ? implicitWidth : 0
        visible: bar.episodeCount > 1
        Accessible.name: number.text + total.text
        onClicked: bar.episodesWanted()

        contentItem: Row {
            AppText {
                id: number

                anchors.verticalCenter: parent.verticalCenter
                text: "第 " + bar.episodeNumber + " 集"
                font.pixelSize: 13
                font.weight: Font.Bold
            }
            AppText {
                id: total

                anchors.verticalCenter: parent.verticalCenter
                text: bar.isCounted ? " / " + bar.episodeCount : ""
                font.pixelSize: 13
                color: Theme.onSurfaceVariant
            }
        }
    }
    Chip {
        id: voice

        anchors { right: parent.right; rightMargin: 12; verticalCenter: parent.verticalCenter }
        width: visible ? implicitWidth : 0
        visible: bar.hasVoice
        ink: bar.inCall ? Theme.error : Theme.onSurface
        Accessible.name: voiceLabel.text
        onClicked: bar.voiceToggled()

        contentItem: Row {
            spacing: 6

            Icon {
                anchors.verticalCenter: parent.verticalCenter
                name: bar.inCall ? "call_end" : "mic"
                size: 18
                color: voice.ink
            }
            AppText {
                id: voiceLabel

                anchors.verticalCenter: parent.verticalCenter
                text: bar.inCall ? "挂断" : "语音"
                font: Theme.labelLarge
                color: voice.ink
            }
        }
    }
}
