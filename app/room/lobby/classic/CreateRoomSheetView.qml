import QtQuick
import QtQuick.Layouts
import Kivora.ClassicRooms
import Kivora.Ui

/// Makes a room of a name and a link.
EditorSheet {
    id: view

    title: AppStrings.text("创建新房间", "Create New Room")
    confirmLabel: AppStrings.text("创建房间", "Create Room")
    isBusy: sheet.isCreating
    onAccepted: sheet.submit()

    CreateRoomSheet {
        id: sheet
        onCloseRequested: view.route.close()
    }
    AppTextField {
        width: parent.width
        focus: true
        label: AppStrings.text("房间名称", "Room Name")
        placeholderText: AppStrings.text("请输入房间名称", "Enter room name")
        onTextEdited: sheet.name = text
    }
    AppTextField {
        width: parent.width
        label: AppStrings.text("视频链接", "Video Link")
        placeholderText: AppStrings.text("请输入视频直链", "Enter video direct link")
        helperText: AppStrings.text("支持MP4、M3U8等直链格式", "Supports MP4, M3U8 and other direct link formats")
        errorText: sheet.linkWarning
        onTextEdited: sheet.link = text
    }
    RowLayout {
        width: parent.width
        visible: sheet.linkTip !== ""
        spacing: 8

        Icon {
            name: "info"
            isOutlined: true
            size: 20
            color: Theme.tertiary
        }
        AppText {
            Layout.fillWidth: true
            text: sheet.linkTip
            wrapMode: Text.Wrap
            color: Theme.onSurfaceVariant
            font: Theme.bodySmall
        }
    }
    AppTextField {
        width: parent.width
        label: AppStrings.text("最大人数", "Max Members")
        placeholderText: AppStrings.text("请输入最大人数", "Enter max members")
        text: sheet.maxMembers
        inputMethodHints: Qt.ImhDigitsOnly
        validator: RegularExpressionValidator { regularExpression: /\d*/ }
        onTextEdited: sheet.maxMembers = text
    }
    SwitchTile {
        width: parent.width
        visible: sheet.isPublicAllowed
        enabled: !sheet.isPrivateLocked
        iconName: "lock"
        title: AppStrings.text("私密房间", "Private Room")
        subtitle: AppStrings.text("开启后只有知道房间码的用户才能加入，关闭后所有人都能在房间列表看到",
                                  "When enabled, only users who know the room code can join. When disabled, everyone can see it in the room list")
        isOn: sheet.isPrivate
        onSwitched: value => sheet.setPrivate(value)
    }
    AppText {
        width: parent.width
        visible: sheet.isPrivateLocked || !sheet.isPublicAllowed
        text: sheet.isPublicAllowed ? AppStrings.text("3人及以下房间只能创建为私密房间", "Rooms with 3 or fewer members can only be created as private rooms")
                                    : "房间创建后为私密房间。"
        wrapMode: Text.Wrap
        color: Theme.onSurfaceVariant
        font: Theme.bodySmall
    }
}
