import QtQuick
import Kivora.AdminAnnouncements
import Kivora.Core
import Kivora.Ui

/// Closes with true once the announcement is saved.
EditorSheet {
    id: sheet

    required property announcementRecord announcement

    title: announcement.id ? "编辑公告" : "新建公告"
    isBusy: editor.isSending
    canAccept: content.length <= content.maximumLength
    onAccepted: editor.submit()

    AnnouncementEditorDialog {
        id: editor

        announcement: sheet.announcement
        onSaved: sheet.route.close(true)
    }
    UnsentText {
        route: sheet.route
        place: "announcement/" + sheet.announcement.id
        isNew: !sheet.announcement.id
        form: editor
        onFound: sheet.holdsUnsent = true
    }
    FormTextField {
        width: parent.width
        focus: true
        field: editor.title
        nextField: content
        label: "标题"
        placeholderText: "请输入公告标题"
        maximumLength: 200
    }
    FormTextArea {
        id: content

        width: parent.width
        field: editor.content
        label: "内容"
        placeholderText: "请输入公告内容"
        maximumLength: 10000
        maximumLines: 5
    }
    Column {
        width: parent.width
        spacing: 8

        AppText {
            text: "类型"
            color: Theme.onSurfaceVariant
            font: Theme.bodySmall
        }
        SegmentedChoiceBar {
            width: parent.width
            options: ["notice", "feature", "update"]
            labelOf: value => ({ notice: "通知", feature: "新功能", update: "更新" })[value]
            selected: editor.type
            onChosen: value => editor.type = value
        }
    }
    SegmentedList {
        width: parent.width

        SwitchTile {
            title: "在首页显示"
            subtitle: "以跑马灯形式出现在首页"
            isOn: editor.isInHome
            onSwitched: value => editor.isInHome = value
        }
        SwitchTile {
            title: "弹窗显示"
            subtitle: "启动时弹窗展示，用户看过不再显示"
            isOn: editor.isPopup
            onSwitched: value => editor.isPopup = value
        }
    }
}
