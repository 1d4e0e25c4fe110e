import QtQuick
import QtQuick.Layouts
import Kivora.RoomMaking
import Kivora.Ui

/// Makes a room of what a page is playing. Closes with its record.
AppDialog {
    id: view

    required property string name
    required property var video
    required property int limit
    property string note
    property string noteIcon
    property bool isLive: false
    property bool canImport: false

    title: canImport ? "创建新房间" : AppStrings.text("创建房间", "Create Room")
    onAccepted: dialog.submit()
    leading: TextButton {
        visible: view.canImport
        text: "导入房间"
        enabled: !dialog.isCreating
        onClicked: view.route.close("import")
    }
    actions: [
        TextButton {
            text: AppStrings.text("取消", "Cancel")
            enabled: !dialog.isCreating
            onClicked: view.route.close()
        },
        FilledButton {
            text: dialog.isCreating ? "创建中..." : "创建"
            isBusy: dialog.isCreating
            onClicked: dialog.submit()
        }
    ]

    DetailCreateRoomDialog {
        id: dialog

        isLive: view.isLive
        // Live streams, and the films of a media server.
        checksEntries: view.isLive || view.canImport
        video: view.video
        name: view.name
        maxMembers: view.limit
        onCreated: room => view.route.close(room)
    }
    AppTextField {
        width: parent.width
        focus: true
        label: "房间名称"
        placeholderText: "请输入房间名称"
        errorText: dialog.nameError
        text: dialog.name
        onTextEdited: dialog.name = text
    }
    AppTextField {
        width: parent.width
        label: "最大人数"
        placeholderText: "请输入最大人数"
        text: dialog.maxMembers
        inputMethodHints: Qt.ImhDigitsOnly
        validator: RegularExpressionValidator { regularExpression: /\d*/ }
        onTextEdited: dialog.maxMembers = text
    }
    SwitchTile {
        width: parent.width
        enabled: !dialog.isCreating && !dialog.mustBePrivate
        horizontalPadding: 0
        iconName: "lock"
        title: "私密房间"
        subtitle: "开启后只有知道房间码的用户才能加入，关闭后所有人都能在房间列表看到"
        isOn: dialog.isPrivate
        onSwitched: value => dialog.isPrivate = value
    }
    AppText {
        width: parent.width
        visible: dialog.mustBePrivate
        text: "3人及以下房间只能创建为私密房间"
        color: Theme.error
        font.pixelSize: 12
        wrapMode: Text.Wrap
    }
    SurfaceCard {
        width: parent.width
        visible: view.note !== ""
        radius: Theme.radiusMedium
        padding: 12
        color: Theme.surfaceContainerHighest

        RowLayout {
            spacing: 10

            Icon {
                name: view.noteIcon
                size: 20
                color: Theme.onSurfaceVariant
            }
            AppText {
                Layout.fillWidth: true
                text: view.note
                color: Theme.onSurfaceVariant
                font: Theme.bodySmall
                wrapMode: Text.Wrap
            }
        }
    }
}
