import QtQuick
import Kivora.Settings
import Kivora.Ui

/// Asks for a day; opened with showDatePickerDialog.
PickerDialog {
    id: dialog

    property string day: route.arguments.first

    helpText: route.arguments.helpText || AppStrings.text("选择日期", "Select date")
    choice: day ? Calendar.written(day, LocaleNotifier.locale) : "—"
    canAccept: day
    onAccepted: route.close(day)

    MonthView {
        width: parent.width
        focus: true
        first: dialog.day
        earliest: dialog.route.arguments.earliest ?? ""
        latest: dialog.route.arguments.latest ?? ""
        onPicked: day => dialog.day = day
    }
}
