import QtQuick
import Kivora.AdminScreenings
import Kivora.Core
import Kivora.Ui

/// Closes with true once the screening is saved.
EditorSheet {
    id: sheet

    required property var screening

    title: editor.isNew ? "新建定时放映" : "编辑定时放映"
    confirmLabel: isBusy ? "保存中..." : "保存"
    isBusy: editor.isSending
    onAccepted: editor.submit()

    ScreeningEditorDialog {
        id: editor

        screening: sheet.screening
        onSaved: sheet.route.close(true)
    }
    UnsentText {
        route: sheet.route
        place: "screening/" + (sheet.screening.id ?? "")
        isNew: editor.isNew
        form: editor
        onFound: sheet.holdsUnsent = true
    }
    SegmentedChoiceBar {
        width: parent.width
        options: [false, true]
        labelOf: isFromRoom => isFromRoom ? "从已有房间导入" : "直链 / B站 / BV号"
        selected: editor.isFromRoom
        onChosen: value => editor.isFromRoom = value
    }
    FormTextField {
        width: parent.width
        visible: editor.isFromRoom
        field: editor.sourceRoomCode
        nextField: titleField
        label: "来源房间码"
        characters: Qt.ImhLatinOnly
    }
    FormTextField {
        id: titleField

        width: parent.width
        focus: true
        field: editor.title
        nextField: editor.isFromRoom ? coverField : videoField
        label: "放映标题"
        helperText: editor.isFromRoom ? "留空则使用来源房间的名称" : ""
    }
    FormTextField {
        id: videoField

        width: parent.width
        visible: !editor.isFromRoom
        field: editor.videoUrl
        nextField: coverField
        label: "视频链接"
        placeholderText: "直链、B站链接或 BV 号"
        characters: Qt.ImhUrlCharactersOnly
    }
    FormTextField {
        id: coverField

        width: parent.width
        field: editor.coverUrl
        nextField: descriptionField
        label: "封面链接"
        characters: Qt.ImhUrlCharactersOnly
    }
    FormTextArea {
        id: descriptionField

        width: parent.width
        field: editor.description
        label: "简介"
        minimumLines: 2
        maximumLines: 5
    }
    SegmentedList {
        width: parent.width

        SwitchTile {
            iconName: "repeat"
            title: "每天重复"
            isOn: editor.isDaily
            onSwitched: value => editor.isDaily = value
        }
        ChevronTile {
            iconName: "calendar_today"
            title: editor.isDaily ? "从哪天起" : "放映日期"
            subtitle: editor.day
            onClicked: editor.chooseDay()
        }
        ChevronTile {
            iconName: "meeting_room"
            title: "开放入场"
            subtitle: editor.openTime
            onClicked: editor.chooseOpenTime()
        }
        ChevronTile {
            iconName: "play_circle"
            title: "开播"
            subtitle: editor.startTime
            onClicked: editor.chooseStartTime()
        }
        ChevronTile {
            iconName: "stop_circle"
            title: "结束"
            subtitle: editor.endTime
            onClicked: editor.chooseEndTime()
        }
    }
    AppComboBox {
        width: parent.width
        visible: count > 0
        label: "陪看 Bot"
        placeholderText: "原来的 Bot 已不在"
        model: editor.bots.map(bot => bot.name)
        currentIndex: editor.bots.findIndex(bot => bot.id === editor.botUserId)
        onActivated: index => editor.botUserId = editor.bots[index].id
    }
}
