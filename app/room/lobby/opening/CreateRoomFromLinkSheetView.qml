import QtQuick
import QtQuick.Layouts
import Kivora.RoomOpening
import Kivora.Ui

/// Makes a room of a name and a link.
EditorSheet {
    id: view

    property string name
    property string link
    property bool isPublic: false

    title: "手动填写"
    confirmLabel: "开房间"
    onAccepted: sheet.submit()

    CreateRoomFromLinkSheet {
        id: sheet

        name: view.name
        link: view.link
        isPublic: view.isPublic
        onCloseRequested: view.route.close()
        onNameMissing: nameField.forceActiveFocus()
        onLinkMissing: field.forceActiveFocus()
    }
    AppTextField {
        id: nameField

        width: parent.width
        focus: true
        nextField: field
        label: "房间名称"
        placeholderText: "比如：周五电影夜"
        text: sheet.name
        onTextEdited: sheet.name = text
    }
    AppTextField {
        id: field

        width: parent.width
        rightPadding: 56
        label: "视频链接"
        placeholderText: "mp4 / m3u8 直链"
        characters: Qt.ImhUrlCharactersOnly
        helperText: sheet.linkNote
        text: sheet.link
        onTextEdited: sheet.link = text

        IconButton {
            anchors { right: parent.right; rightMargin: 8 }
            y: (field.height - field.bottomInset - height) / 2
            iconName: "content_paste"
            text: "粘贴"
            onClicked: sheet.paste()
        }
    }
    TileInk {
        width: parent.width
        visible: sheet.needsParsing
        radius: Theme.radiusMedium
        horizontalPadding: 16
        verticalPadding: 12
        text: "这不是视频直链，点这里先解析"
        onClicked: sheet.parseLink()

        RowLayout {
            spacing: 12

            Icon {
                name: "auto_fix_high"
                color: Theme.primary
            }
            AppText {
                Layout.fillWidth: true
                text: "这不是视频直链，点这里先解析"
                color: Theme.primary
                wrapMode: Text.Wrap
                Accessible.ignored: true
            }
            Icon {
                name: "chevron_right"
                color: Theme.primary
            }
        }
    }
    SwitchTile {
        width: parent.width
        visible: sheet.isPublicAllowed
        iconName: "public"
        title: "公开房间"
        subtitle: "所有人都能在「大家在看」里看到"
        isOn: sheet.isPublic
        onSwitched: value => sheet.setPublic(value)
    }
}
