import QtQuick
import Kivora.AdminAccounts
import Kivora.Ui

/// Shuts somebody out, with their device if one likes. Closes with {record, bansDevice} once the service has done it.
AppDialog {
    id: dialog

    required property real userId
    required property string username

    title: "禁用用户: " + username
    icon: "block"
    iconColor: Theme.error
    // There is no way back: only the button itself confirms.
    canAccept: false
    Component.onCompleted: cancelButton.forceActiveFocus(Qt.TabFocusReason)
    actions: [
        TextButton {
            id: cancelButton

            text: "取消"
            enabled: !form.isSending
            onClicked: dialog.route.close()
        },
        FilledButton {
            iconName: "block"
            text: "确认禁用"
            isDestructive: true
            isBusy: form.isSending
            onClicked: form.disable(bansDevice.isOn, reason.text)
        }
    ]

    Binding {
        target: dialog.route
        property: "holdsBack"
        value: form.isSending
    }
    UserForm {
        id: form

        userId: dialog.userId
        onDisabled: answer => dialog.route.close(answer)
    }
    AppText {
        width: parent.width
        text: "确定要禁用此用户吗？"
        font.pixelSize: 16
        wrapMode: Text.Wrap
    }
    SegmentedList {
        width: parent.width

        SwitchTile {
            id: bansDevice

            enabled: !form.isSending
            iconName: "devices"
            title: "同时封禁该用户的设备"
            subtitle: "封禁后，该设备上的所有账号将被停用"
            isOn: false
            onSwitched: value => isOn = value
        }
    }
    AppTextField {
        id: reason

        width: parent.width
        visible: bansDevice.isOn
        enabled: !form.isSending
        label: "封禁原因（可选）"
        placeholderText: "请输入封禁设备的原因"
        helperText: "默认为\"违规行为\""
    }
}
