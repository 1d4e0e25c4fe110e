import QtQuick
import Kivora.RoomMaking
import Kivora.Ui

/// How many people may be in a new room: typed, or one of a few numbers.
Column {
    id: root

    required property RoomForm form
    property var choices: []

    spacing: 8

    AppTextField {
        width: parent.width
        visible: root.choices.length === 0
        label: AppStrings.text("最大人数", "Max Members")
        placeholderText: AppStrings.text("请输入最大人数", "Enter max members")
        errorText: root.form.limitError
        text: root.form.maxMembers
        maximumLength: 6
        isNumber: true
        onTextEdited: root.form.maxMembers = text
    }
    AppText {
        visible: root.choices.length > 0
        text: "人数上限"
        font: Theme.labelLarge
    }
    Flow {
        width: parent.width
        visible: root.choices.length > 0
        spacing: 8

        Repeater {
            model: root.choices

            FilterChip {
                required property int modelData

                text: `${modelData} 人`
                checked: root.form.maxMembers === String(modelData)
                onClicked: root.form.maxMembers = String(modelData)
            }
        }
    }
}
