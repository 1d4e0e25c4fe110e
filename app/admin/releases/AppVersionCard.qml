import QtQuick
import QtQuick.Layouts
import Kivora.AdminReleases
import Kivora.Ui

/// A version of the client with its notes. A click edits it.
PressableCard {
    id: card

    required property appVersion version

    signal removeWanted

    text: "v" + version.version
    accessibleName: text + "，点击编辑"

    ColumnLayout {
        spacing: 12

        RowLayout {
            spacing: 12

            Rectangle {
                Layout.alignment: Qt.AlignTop
                Layout.preferredWidth: 44
                Layout.preferredHeight: 44
                radius: 12
                color: Theme.secondaryContainer

                Icon {
                    anchors.centerIn: parent
                    name: card.version.system.icon
                    size: 22
                    color: Theme.onSecondaryContainer
                }
            }
            ColumnLayout {
                Layout.fillWidth: true
                spacing: 4

                RowLayout {
                    spacing: 8

                    AppText {
                        Layout.fillWidth: true
                        Layout.maximumWidth: Math.ceil(implicitWidth)
                        text: card.text
                        wrapMode: Text.Wrap
                        maximumLineCount: 2
                        font.pixelSize: 16
                        font.weight: Font.Bold
                        Accessible.ignored: true
                    }
                    IconTag {
                        visible: card.version.isForceUpdate
                        iconName: "system_update"
                        label: "强制更新"
                    }
                }
                AppText {
                    Layout.fillWidth: true
                    text: `${card.version.system.label} · 发布于 ${card.version.releaseDate}`
                    wrapMode: Text.Wrap
                    maximumLineCount: 2
                    color: Theme.onSurfaceVariant
                    font: Theme.bodySmall
                }
                RowLayout {
                    visible: card.version.minVersion !== ""
                    spacing: 4

                    Icon {
                        name: "security"
                        size: 14
                        color: Theme.onSurfaceVariant
                    }
                    AppText {
                        Layout.fillWidth: true
                        text: `低于 ${card.version.minVersion} 强制升级`
                        color: Theme.onSurfaceVariant
                        font: Theme.bodySmall
                    }
                }
            }
            MenuButton {
                Layout.alignment: Qt.AlignTop
                text: "更多操作"
                popup: AppMenu {
                    MenuOptionItem {
                        text: "编辑"
                        iconName: "edit"
                        onTriggered: card.clicked()
                    }
                    MenuOptionItem {
                        text: "删除"
                        iconName: "delete"
                        isDestructive: true
                        onTriggered: card.removeWanted()
                    }
                }
            }
        }
        Rectangle {
            Layout.fillWidth: true
            implicitHeight: notes.height + 24
            visible: notes.text !== ""
            radius: 12
            color: Tones.strongCard

            AppText {
                id: notes

                x: 12
                y: 12
                width: parent.width - 24
                text: card.version.description
                wrapMode: Text.Wrap
                lineHeight: 1.45
            }
        }
    }
}
