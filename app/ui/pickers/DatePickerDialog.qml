import QtQuick
import Kivora.Core
import Kivora.Settings
import Kivora.Ui

/// Asks for a day; opened with showDatePickerDialog.
PickerDialog {
    id: dialog

    required property string first
    property string earliest
    property string latest
    property string day: first

    defaultHelpText: AppStrings.text("选择日期", "Select date")
    choice: day ? Calendar.written(day, LocaleNotifier.locale) : "—"
    canAccept: day
    onAccepted: route.close(day)

    MonthView {
        width: parent.width
        focus: true
        first: dialog.day
        earliest: dialog.earliest
        latest: dialog.latest
        onPicked: day => dialog.day = day
    }
}
