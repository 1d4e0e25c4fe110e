import QtQuick
import QtQuick.Layouts
import Kivora.Ui
import Kivora.VoiceChat

/// The voice section of a room's settings: VoicePanelView { voice: page.voice }
CardSection {
    id: view

    required property RoomVoice voice

    title: "语音通话"
    visible: voice.isEnabled
    padding: 16

    ColumnLayout {
        spacing: 16

        VoicePanel {
            id: panel
            voice: view.voice
        }

        RowLayout {
            spacing: 14

            ShapedIcon {
                size: 44
                iconName: panel.state === VoicePanel.Failed ? "error_outline"
                        : panel.state === VoicePanel.InCall && panel.isMuted ? "mic_off" : "mic"
                background: panel.state === VoicePanel.Failed ? Theme.errorContainer
                          : panel.state === VoicePanel.InCall ? Theme.primaryContainer : Theme.secondaryContainer
                foreground: panel.state === VoicePanel.Failed ? Theme.onErrorContainer
                          : panel.state === VoicePanel.InCall ? Theme.onPrimaryContainer : Theme.onSecondaryContainer
            }
            TileText {
                title: panel.headline
                subtitle: panel.detail
            }
        }

        Repeater {
            model: panel.members

            RowLayout {
                id: member

                required property string name
                required property string avatarUrl
                required property string stateText
                required property bool isConnected

                spacing: 12

                Avatar {
                    size: 32
                    name: member.name
                    source: member.avatarUrl
                }
                AppText {
                    Layout.fillWidth: true
                    text: member.name
                    font: Theme.bodyMedium
                    elide: Text.ElideRight
                }
                AppText {
                    text: member.stateText
                    font: Theme.labelMedium
                    color: member.isConnected ? Theme.primary : Theme.onSurfaceVariant
                }
            }
        }

        ActionTile {
            Layout.fillWidth: true
            Layout.leftMargin: -16
            Layout.rightMargin: -16
            visible: panel.state === VoicePanel.InCall
            iconName: "volume_up"
            title: "声音输出"
            subtitle: panel.outputLabel
            onClicked: panel.chooseOutput()

            Icon {
                name: "chevron_right"
                size: 20
                color: Theme.onSurfaceVariant
            }
        }

        FilledButton {
            Layout.fillWidth: true
            visible: !panel.canHangUp
            iconName: "mic"
            text: panel.state === VoicePanel.Failed ? "重新加入" : "加入语音"
            onClicked: view.voice.joinCall()
        }
        GridLayout {
            visible: panel.canHangUp
            columns: view.width < 280 ? 1 : 2
            columnSpacing: 8
            rowSpacing: 8

            TonalButton {
                Layout.fillWidth: true
                enabled: panel.state === VoicePanel.InCall
                iconName: panel.isMuted ? "mic_off" : "mic"
                text: panel.isMuted ? "取消静音" : "静音"
                onClicked: view.voice.toggleMute()
            }
            TonalButton {
                Layout.fillWidth: true
                isDestructive: true
                iconName: "call_end"
                text: "挂断"
                onClicked: view.voice.hangUp()
            }
        }
    }
}
