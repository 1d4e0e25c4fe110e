import QtQuick
import Kivora.Ui

/// Asks for a time of day on a clock face or, by its button or any digit key, typed in; opened with
/// showTimePickerDialog.
PickerDialog {
    id: dialog

    required property int hour
    required property int minute
    property bool isTyping: false
    property bool isChoosingMinute: false

    function startTyping(text: string) {
        isTyping = true
        const field = isChoosingMinute ? minuteField : hourField
        field.forceActiveFocus()
        field.text = text
    }

    defaultHelpText: AppStrings.text("选择时间", "Select time")
    preferredWidth: 328
    canAccept: !isTyping || (hourField.acceptableInput && minuteField.acceptableInput)
    onAccepted: route.close(hour + ":" + minute)
    Keys.onPressed: event => {
        if (isTyping || !/^\d$/.test(event.text))
            return
        startTyping(event.text)
        event.accepted = true
    }

    Row {
        anchors.horizontalCenter: parent.horizontalCenter
        spacing: 4

        TimeField {
            id: hourField
            label: AppStrings.text("小时", "Hour")
            value: dialog.hour
            most: 23
            isTyping: dialog.isTyping
            isChosen: !dialog.isChoosingMinute
            focus: true
            onChosen: dialog.isChoosingMinute = false
            onEntered: value => dialog.hour = value
            onCompleted: minuteField.forceActiveFocus()
        }
        AppText {
            height: 72
            text: ":"
            font: Theme.displaySmall
            verticalAlignment: Text.AlignVCenter
        }
        TimeField {
            id: minuteField
            label: AppStrings.text("分钟", "Minute")
            value: dialog.minute
            most: 59
            isTyping: dialog.isTyping
            isChosen: dialog.isChoosingMinute
            onChosen: dialog.isChoosingMinute = true
            onEntered: value => dialog.minute = value
        }
    }

    ClockFace {
        anchors.horizontalCenter: parent.horizontalCenter
        visible: !dialog.isTyping
        isMinutes: dialog.isChoosingMinute
        value: isMinutes ? dialog.minute : dialog.hour
        onMoved: value => {
            if (isMinutes)
                dialog.minute = value
            else
                dialog.hour = value
        }
        onChosen: {
            if (isMinutes)
                return
            minuteField.forceActiveFocus()
            DoubleClickGuard.swallowSecondPress()
        }
    }

    leading: IconButton {
        iconName: dialog.isTyping ? "schedule" : "keyboard"
        text: dialog.isTyping ? AppStrings.text("使用表盘", "Use the clock face")
                                         : AppStrings.text("键盘输入", "Type the time")
        onClicked: {
            dialog.isTyping = !dialog.isTyping
            hourField.forceActiveFocus()
        }
    }
}
