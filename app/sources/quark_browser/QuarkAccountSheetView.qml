import QtQuick
import QtQuick.Layouts
import Kivora.QuarkBrowser
import Kivora.QuarkPieces
import Kivora.Ui

/// Who is signed in to the drive. Closes with what the person wants: "switch", "logout" or "renew".
SheetFrame {
    id: sheet

    /// The page itself shows how full the drive is.
    property bool isWide: false

    QuarkCapacityReading { id: account }

    head: SheetHead { title: "账号信息" }
    ColumnLayout {
        x: 24
        width: parent.width - 48
        spacing: 16

        RowLayout {
            spacing: 12

            Rectangle {
                implicitWidth: 44
                implicitHeight: 44
                radius: 22
                color: Theme.primaryContainer

                Icon {
                    anchors.centerIn: parent
                    name: "person"
                    color: Theme.onPrimaryContainer
                }
            }
            AppText {
                Layout.fillWidth: true
                Layout.maximumWidth: implicitWidth + 1
                text: account.userName
                font: Theme.titleMedium
            }
            PillBadge {
                visible: account.isVip
                text: "VIP"
            }
        }
        AppProgressBar {
            Layout.fillWidth: true
            visible: !sheet.isWide && account.isLoading
            height: 2
        }
        QuarkCapacityBar {
            Layout.fillWidth: true
            visible: !sheet.isWide && capacity.isKnown
            isLarge: true
            capacity: account.capacity
        }
        RowLayout {
            Layout.bottomMargin: 20
            spacing: 8

            TonalButton {
                Layout.fillWidth: true
                Layout.preferredWidth: 1
                focus: true
                iconName: sheet.isWide ? "key" : "swap_horiz"
                text: sheet.isWide ? "更新 Token" : "切换账号"
                onClicked: sheet.route.close(sheet.isWide ? "renew" : "switch")
            }
            TonalButton {
                Layout.fillWidth: true
                Layout.preferredWidth: 1
                iconName: sheet.isWide ? "login" : "logout"
                text: sheet.isWide ? "重新登录" : "退出登录"
                isDestructive: !sheet.isWide
                onClicked: sheet.route.close(sheet.isWide ? "renew" : "logout")
            }
        }
    }
}
