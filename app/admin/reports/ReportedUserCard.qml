import QtQuick
import QtQuick.Layouts
import Kivora.Ui

/// Somebody who has been reported, with the way to ban them or to let them in again.
SurfaceCard {
    id: card

    /// A ReportedUser.
    required property var user

    signal banned
    signal unbanned

    radius: 20

    ColumnLayout {
        spacing: 6

        RowLayout {
            spacing: 8

            AppText {
                Layout.fillWidth: true
                text: card.user.name + " (ID: " + card.user.userId + ")"
                font: Theme.titleMedium
                wrapMode: Text.Wrap
            }
            PillBadge {
                Layout.alignment: Qt.AlignTop
                text: "举报 " + card.user.reportCount + " 次"
                textColor: Tones.urgent
                color: Qt.alpha(textColor, 0.1)
            }
            PillBadge {
                Layout.alignment: Qt.AlignTop
                visible: card.user.isBanned
                text: "已封禁"
                textColor: Theme.onErrorContainer
                color: Theme.errorContainer
            }
        }
        AppText {
            Layout.fillWidth: true
            text: "最近举报时间：" + card.user.lastReportTime
            color: Theme.onSurfaceVariant
            font: Theme.bodySmall
            wrapMode: Text.Wrap
        }
        TonalButton {
            Layout.alignment: Qt.AlignRight
            iconName: card.user.isBanned ? "lock_open" : "block"
            text: card.user.isBanned ? "取消封禁" : "封禁用户"
            isDestructive: !card.user.isBanned
            onClicked: card.user.isBanned ? card.unbanned() : card.banned()
        }
    }
}
