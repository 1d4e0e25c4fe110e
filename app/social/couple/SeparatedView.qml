import QtQuick
import QtQuick.Layouts
import Kivora.Couple
import Kivora.Ui

/// The couple's space of two who have broken up: for how long they can still come back, and who would like to.
ColumnLayout {
    id: view

    required property CoupleSpacePage page
    required property CoupleRequests bindings
    required property CoupleRequests restorings
    readonly property separation separation: page.separation

    spacing: 16

    ShapedIcon {
        Layout.alignment: Qt.AlignHCenter
        Layout.topMargin: 24
        iconName: "heart_broken"
        size: 96
        iconSize: 40
        background: Qt.alpha(Tones.couple, 0.16)
        foreground: Tones.couple
    }
    AppText {
        Layout.fillWidth: true
        text: "情侣关系已解除"
        font: Theme.titleLarge
        wrapMode: Text.Wrap
        horizontalAlignment: Text.AlignHCenter
        Accessible.role: Accessible.Heading
    }
    AppText {
        Layout.fillWidth: true
        visible: text !== ""
        text: view.separation.initiator
        color: Theme.onSurfaceVariant
        horizontalAlignment: Text.AlignHCenter
    }
    SurfaceCard {
        Layout.fillWidth: true
        radius: 24

        ColumnLayout {
            spacing: 8

            RowLayout {
                Layout.alignment: view.separation.isCooling ? Qt.AlignHCenter : Qt.AlignLeft
                spacing: 8

                Icon {
                    name: view.separation.isCooling ? "hourglass_bottom" : "check_circle"
                    size: 20
                    color: Tones.couple
                }
                AppText {
                    text: view.separation.isCooling ? "冷静期" : "冷静期已结束"
                    font: Theme.titleMedium
                }
            }
            AppText {
                Layout.alignment: Qt.AlignHCenter
                visible: view.separation.isCooling
                text: "还剩 " + view.separation.remainingDays + " 天"
                font.pixelSize: 24
                font.weight: Font.Bold
            }
            AppText {
                Layout.fillWidth: true
                text: view.separation.isCooling ? "冷静期内双方都可以申请恢复情侣关系"
                                                : "现在可以重新绑定新的情侣关系了"
                color: Theme.onSurfaceVariant
                wrapMode: Text.Wrap
                horizontalAlignment: view.separation.isCooling ? Text.AlignHCenter : Text.AlignLeft
            }
        }
    }
    CoupleButton {
        Layout.alignment: Qt.AlignHCenter
        implicitHeight: 48
        radius: 24
        iconName: view.separation.isCooling ? "favorite" : "send"
        text: view.separation.isCooling ? "申请恢复关系" : "发送绑定申请"
        onClicked: view.page.openRequestDialog(view.separation.isCooling)
    }
    CardSection {
        Layout.fillWidth: true
        visible: view.separation.hasPartner
        title: "对方信息"

        CouplePersonRow {
            person: view.separation.partner
            title: person.username || "未知用户"
        }
    }
    CoupleRequestsSection {
        Layout.fillWidth: true
        requests: view.restorings
    }
    // Whoever may bind anew also has to see who would like to.
    Loader {
        Layout.fillWidth: true
        active: !view.separation.isCooling
        visible: active
        sourceComponent: CoupleRequestsSection { requests: view.bindings }
    }
}
