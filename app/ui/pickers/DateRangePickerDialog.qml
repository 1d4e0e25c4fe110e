import QtQuick
import Kivora.Core
import Kivora.Settings
import Kivora.Ui

/// Asks for a first and a last day; opened with showDateRangePickerDialog.
PickerDialog {
    id: dialog

    required property string first
    required property string last
    property string earliest
    property string latest

    /// The first click begins a range, the second ends it; one before the beginning begins anew.
    function pick(day: string) {
        if (first && !last && day >= first) {
            last = day
        } else {
            first = day
            last = ""
        }
    }
    function written(day: string): string {
        return day ? Calendar.written(day, LocaleNotifier.locale) : "—"
    }

    defaultHelpText: AppStrings.text("选择日期范围", "Select range")
    choice: written(first) + " – " + written(last)
    canAccept: first && last
    onAccepted: route.close([first, last])

    MonthView {
        width: parent.width
        focus: true
        first: dialog.first
        last: dialog.last || dialog.first
        earliest: dialog.earliest
        latest: dialog.latest
        onPicked: day => dialog.pick(day)
    }
}
