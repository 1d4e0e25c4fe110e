import QtQuick
import Kivora.RoomPanels
import Kivora.Ui

/// The way to what the room says aloud.
NavMenuTile {
    required property RoomSpeech speech

    page: "TtsSettingsSheet"
    arguments: ({speech: speech})
    title: "TTS 语音播报"
    subtitle: speech.ttsEnabled ? "已开启" : "已关闭"
    iconName: "record_voice_over"
}
