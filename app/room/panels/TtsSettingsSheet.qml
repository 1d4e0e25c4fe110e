import QtQuick
import Kivora.RoomPanels
import Kivora.Ui

/// What a room says aloud, and with which voice.
SheetFrame {
    id: sheet

    required property RoomSpeech speech

    head: SheetHead {
        title: "TTS 语音播报设置"
        subtitle: sheet.speech.isSupported ? "" : "这台电脑没有语音服务，设置会保留，但不会出声"
    }

    Column {
        x: 16
        width: sheet.width - 32
        bottomPadding: 24
        spacing: 16

        SegmentedList {
            width: parent.width

            SwitchTile {
                title: "语音播报"
                iconName: "record_voice_over"
                isOn: sheet.speech.ttsEnabled
                onSwitched: value => sheet.speech.ttsEnabled = value
            }
            SwitchTile {
                title: "播报成员进出"
                iconName: "people"
                enabled: sheet.speech.ttsEnabled
                isOn: sheet.speech.ttsUserJoinLeave
                onSwitched: value => sheet.speech.ttsUserJoinLeave = value
            }
            SwitchTile {
                title: "只播报 @ 我的消息"
                iconName: "alternate_email"
                enabled: sheet.speech.ttsEnabled
                isOn: sheet.speech.ttsOnlyMentions
                onSwitched: value => sheet.speech.ttsOnlyMentions = value
            }
        }
        SegmentedList {
            width: parent.width

            SliderTile {
                title: "语速"
                to: 1
                stepSize: 0.05
                value: sheet.speech.speechRate
                valueText: value.toFixed(2)
                onMoved: value => sheet.speech.speechRate = value
            }
            SliderTile {
                title: "音调"
                from: 0.5
                to: 2
                stepSize: 0.1
                value: sheet.speech.pitch
                valueText: value.toFixed(1)
                onMoved: value => sheet.speech.pitch = value
            }
            SliderTile {
                title: "音量"
                to: 1
                stepSize: 0.05
                value: sheet.speech.volume
                valueText: Math.round(value * 100) + "%"
                onMoved: value => sheet.speech.volume = value
            }
        }
        TonalButton {
            anchors.horizontalCenter: parent.horizontalCenter
            visible: sheet.speech.isSupported && sheet.speech.ttsEnabled
            iconName: "play_arrow"
            text: "试听"
            onClicked: sheet.speech.tryOut()
        }
    }
}
