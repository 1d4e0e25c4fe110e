import QtQuick
import Kivora.Settings
import Kivora.SettingsPages
import Kivora.Ui

/// How far a double tap at the edge of a video goes.
Item {
    id: tile

    readonly property int seconds: PlayerSettingsProvider.seekJumpSeconds

    implicitWidth: 320
    implicitHeight: 88

    AppText {
        x: 36
        y: 14
        text: "跳转时间（快进/快退）"
        font: Theme.titleSmall
    }
    AppSlider {
        anchors { left: parent.left; leftMargin: 26; right: value.left; rightMargin: 8; bottom: parent.bottom; bottomMargin: 8 }
        from: 1
        to: 60
        stepSize: 1
        value: tile.seconds
        valueText: Math.round(value) + " 秒"
        Accessible.name: "跳转时间（快进/快退）"
        onMoved: PlayerSettingsProvider.setSeekJumpSeconds(Math.round(value))
    }
    AppText {
        id: value
        anchors { right: parent.right; rightMargin: 16; bottom: parent.bottom; bottomMargin: 18 }
        width: 40
        horizontalAlignment: Text.AlignRight
        text: tile.seconds + "s"
        color: Theme.onSurfaceVariant
    }
}
