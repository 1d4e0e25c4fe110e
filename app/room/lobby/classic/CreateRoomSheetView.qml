import QtQuick
import QtQuick.Layouts
import Kivora.ClassicRooms
import Kivora.RoomMaking
import Kivora.Ui

/// Makes a room of a name and a link.
EditorSheet {
    id: view

    title: AppStrings.text("创建新房间", "Create New Room")
    confirmLabel: AppStrings.text("创建房间", "Create Room")
    isBusy: sheet.form.isSending
    onAccepted: sheet.submit()

    CreateRoomSheet {
        id: sheet
        onCloseRequested: view.route.close()
    }
    AppTextField {
        width: parent.width
        focus: true
        nextField: link
        label: AppStrings.text("房间名称", "Room Name")
        placeholderText: AppStrings.text("请输入房间名称", "Enter room name")
        onTextEdited: sheet.form.name = text
    }
    AppTextField {
        id: link

        width: parent.width
        label: AppStrings.text("视频链接", "Video Link")
        placeholderText: AppStrings.text("请输入视频直链", "Enter video direct link")
        characters: Qt.ImhUrlCharactersOnly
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
    RoomLimitField {
        width: parent.width
        form: sheet.form
    }
    RoomPrivacySwitch {
        width: parent.width
        visible: sheet.form.isPublicAllowed
        form: sheet.form
    }
    AppText {
        width: parent.width
        visible: !sheet.form.isPublicAllowed
        text: "房间创建后为私密房间。"
        wrapMode: Text.Wrap
        color: Theme.onSurfaceVariant
        font: Theme.bodySmall
    }
}
