import QtQuick
import QtQuick.Layouts
import Kivora.AdminAccounts
import Kivora.Ui

/// A banned device, and the way to let it in again.
SurfaceCard {
    id: card

    required property deviceBan ban

    signal lifted

    component Fact: RowLayout {
        id: fact

        required property string iconName
        required property string label
        required property string value

        visible: value !== ""
        spacing: 8

        Icon {
            Layout.alignment: Qt.AlignTop
            name: fact.iconName
            isOutlined: true
            size: 20
            color: Theme.onSurfaceVariant
        }
        ColumnLayout {
            spacing: 2

            AppText {
                text: fact.label
                font: Theme.bodySmall
                color: Theme.onSurfaceVariant
            }
            AppText {
                Layout.fillWidth: true
                text: fact.value
                wrapMode: Text.Wrap
            }
        }
    }

    radius: 16

    ColumnLayout {
        spacing: 16

        RowLayout {
            spacing: 12

            Rectangle {
                implicitWidth: 40
                implicitHeight: 40
                radius: 20
                color: Theme.errorContainer

                Icon {
                    anchors.centerIn: parent
                    name: "block"
                    size: 22
                    color: Theme.onErrorContainer
                }
            }
            TileText {
                title: card.ban.deviceId
                titleWeight: Font.Bold
                subtitle: "影响用户: " + card.ban.affectedUsers + " 人"
            }
            MenuButton {
                popup: AppMenu {
                    MenuOptionItem {
                        text: "解封"
                        value: "unban"
                        iconName: "lock_open"
                        onChosen: card.lifted()
                    }
                }
            }
        }
        Fact {
            iconName: "comment"
            label: "封禁原因"
            value: card.ban.reason
        }
        Flow {
            Layout.fillWidth: true
            spacing: 24

            Fact {
                iconName: "access_time"
                label: "封禁时间"
                value: card.ban.bannedAt
            }
            Fact {
                iconName: "schedule"
                label: "过期时间"
                value: card.ban.expiresAt
            }
        }
    }
}
