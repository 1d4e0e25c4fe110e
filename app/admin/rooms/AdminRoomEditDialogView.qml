import QtQuick
import Kivora.AdminRooms
import Kivora.Ui

/// Changes a room. Closes with true once the service has taken it.
EditorSheet {
    id: sheet

    required property adminRoom room

    title: "编辑房间"
    isBusy: dialog.isSending
    onAccepted: dialog.submit()

    AdminRoomEditDialog {
        id: dialog

        room: sheet.room
        onSaved: sheet.route.close(true)
    }
    FormTextField {
        width: parent.width
        focus: true
        field: dialog.name
        label: "房间名称"
        placeholderText: "请输入房间名称"
        nextField: link
    }
    FormTextField {
        id: link

        width: parent.width
        field: dialog.videoUrl
        label: "视频链接"
        placeholderText: "请输入视频链接"
        characters: Qt.ImhUrlCharactersOnly
    }
    SurfaceCard {
        width: parent.width
        padding: 20
        radius: 24

        Column {
            spacing: 4

            Item {
                width: parent.width
                height: limit.height

                AppText {
                    anchors.verticalCenter: parent.verticalCenter
                    text: "最大人数"
                    font.pixelSize: 14
                    font.weight: Font.DemiBold
                }
                PillBadge {
                    id: limit

                    anchors.right: parent.right
                    text: dialog.maxMembers
                }
            }
            AppSlider {
                x: -10
                width: parent.width + 20
                from: 2
                to: 100
                stepSize: 1
                value: dialog.maxMembers
                Accessible.name: "最大人数"
                onMoved: dialog.maxMembers = Math.round(value)
            }
            SwitchTile {
                x: -20
                width: parent.width + 40
                leftPadding: 0
                rightPadding: 20
                title: "私密房间"
                isOn: dialog.isPrivate
                onSwitched: value => dialog.isPrivate = value
            }
        }
    }
}
