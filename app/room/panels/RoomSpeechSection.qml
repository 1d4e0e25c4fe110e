import QtQuick
import Kivora.Core
import Kivora.RoomPanels
import Kivora.Ui

/// The way to what the room says aloud.
ActionTile {
    id: tile

    required property RoomSpeech speech

    title: "TTS 语音播报"
    subtitle: speech.ttsEnabled ? "已开启" : "已关闭"
    iconName: "record_voice_over"
    onClicked: Navigator.show("TtsSettingsSheet", {speech: speech})

    Icon {
        name: "chevron_right"
        size: 20
        color: Theme.onSurfaceVariant
    }
}
