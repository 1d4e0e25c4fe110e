import QtQuick
import QtQuick.Layouts
import Kivora.Ui

/// One account, as WebDavAccountsPage gives it. A click goes there.
SurfaceCard {
    id: card

    required property var account

    signal clicked
    signal editRequested
    signal deleteRequested

    padding: 10
    data: Rectangle {
        anchors.fill: parent
        visible: card.account.isCurrent
        radius: card.radius
        color: "transparent"
        border { width: 2; color: Theme.primary }
    }

    ColumnLayout {
        spacing: 0

        TileInk {
            Layout.fillWidth: true
            isTappable: !card.account.isCurrent
            radius: card.radius - 8
            padding: 6
            text: card.account.name
            Accessible.description: card.account.server
            onClicked: card.clicked()

            RowLayout {
                spacing: 14

                Rectangle {
                    implicitWidth: 48
                    implicitHeight: 48
                    radius: 16
                    color: card.account.isCurrent ? Theme.primaryContainer : Tones.chip

                    Icon {
                        anchors.centerIn: parent
                        name: card.account.icon
                        color: card.account.isCurrent ? Theme.onPrimaryContainer : Theme.onSurfaceVariant
                    }
                }
                ColumnLayout {
                    Layout.fillWidth: true
                    spacing: 2

                    AppText {
                        Layout.fillWidth: true
                        text: card.account.name
                        font: Theme.titleMedium
                    }
                    AppText {
                        Layout.fillWidth: true
                        text: card.account.server
                        color: Theme.onSurfaceVariant
                        font: Theme.bodySmall
                    }
                }
                PillBadge {
                    visible: card.account.isCurrent
                    text: "当前账号"
                }
            }
        }
        RowLayout {
            Layout.leftMargin: 6

            AppText {
                Layout.fillWidth: true
                text: `${card.account.kind} · ${card.account.username}`
                color: Theme.onSurfaceVariant
                font: Theme.bodySmall
            }
            IconButton {
                iconName: "edit"
                text: "编辑账号"
                onClicked: card.editRequested()
            }
            IconButton {
                iconName: "delete"
                text: "删除账号"
                contentColor: Theme.error
                onClicked: card.deleteRequested()
            }
        }
    }
}
