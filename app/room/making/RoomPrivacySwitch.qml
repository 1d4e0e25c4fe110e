import QtQuick
import Kivora.RoomMaking
import Kivora.Ui

/// Whether others find a new room, and why there may be no choice.
Column {
    id: root

    required property RoomForm form

    spacing: 4

    SwitchTile {
        width: parent.width
        enabled: !root.form.isSending && !root.form.isPrivacyFixed
        horizontalPadding: 0
        iconName: "lock"
        title: AppStrings.text("私密房间", "Private Room")
        subtitle: root.form.privacyText
        isOn: root.form.isPrivate
        onSwitched: value => root.form.setPrivate(value)
    }
    AppText {
        width: parent.width
        visible: text !== ""
        text: root.form.privacyNote
        color: Theme.onSurfaceVariant
        font: Theme.bodySmall
        wrapMode: Text.Wrap
    }
}
