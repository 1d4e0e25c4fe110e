import QtQuick
import Kivora.Core
import Kivora.Settings
import Kivora.Ui

/// One month of days to choose from, with the ways to other months and years. Days are texts of Calendar.
FocusScope {
    id: view

    /// The chosen day, or the first and last of a range; empty for none.
    property string first
    property string last: first
    property string earliest
    property string latest
    /// Any day of the month on show.
    property string shown: first || Calendar.today()
    /// The day that the arrow keys move.
    property string current: shown
    property bool isChoosingYear: false
    readonly property var locale: Qt.locale(LocaleNotifier.locale)
    readonly property int cell: Math.floor(width / 7)

    signal picked(day: string)

    function isAllowed(day: string): bool {
        return (!earliest || day >= earliest) && (!latest || day <= latest)
    }
    function turn(months: int) {
        shown = Calendar.addMonths(shown, months)
        current = shown
    }
    function moveTo(day: string) {
        current = day
        shown = day
    }

    implicitWidth: 7 * 44
    implicitHeight: 48 + 7 * 40
    Keys.onPressed: event => {
        const days = {[Qt.Key_Left]: -1, [Qt.Key_Right]: 1, [Qt.Key_Up]: -7, [Qt.Key_Down]: 7}
        event.accepted = true
        if (isChoosingYear)
            event.accepted = false
        else if (event.key in days)
            moveTo(Calendar.addDays(current, days[event.key]))
        else if (event.key === Qt.Key_PageUp)
            turn(-1)
        else if (event.key === Qt.Key_PageDown)
            turn(1)
        else if (event.key === Qt.Key_Space && isAllowed(current))
            picked(current)
        else
            event.accepted = false
    }

    Item {
        id: head

        width: parent.width
        height: 48

        TextButton {
            anchors.verticalCenter: parent.verticalCenter
            text: AppStrings.isChinese ? view.shown.slice(0, 4) + "年" + Number(view.shown.slice(5, 7)) + "月"
                                       : view.locale.monthName(view.shown.slice(5, 7) - 1) + " " + view.shown.slice(0, 4)
            onClicked: view.isChoosingYear = !view.isChoosingYear
        }
        Row {
            anchors { right: parent.right; verticalCenter: parent.verticalCenter }
            visible: !view.isChoosingYear

            IconButton {
                readonly property bool takesQuickClicks: true

                iconName: "chevron_left"
                text: AppStrings.text("上个月", "Previous month")
                onClicked: view.turn(-1)
            }
            IconButton {
                readonly property bool takesQuickClicks: true

                iconName: "chevron_right"
                text: AppStrings.text("下个月", "Next month")
                onClicked: view.turn(1)
            }
        }
    }

    Grid {
        id: days

        anchors { top: head.bottom; horizontalCenter: parent.horizontalCenter }
        visible: !view.isChoosingYear
        columns: 7

        Repeater {
            model: 7
            AppText {
                required property int index

                width: view.cell
                height: 40
                text: view.locale.standaloneDayName(index + 1, Locale.NarrowFormat)
                color: Theme.onSurfaceVariant
                horizontalAlignment: Text.AlignHCenter
                verticalAlignment: Text.AlignVCenter
            }
        }
        Repeater {
            model: Calendar.weeksOfMonth(view.shown)
            DayCell {
                required property string modelData
                readonly property bool isInMonth: day.slice(0, 7) === view.shown.slice(0, 7)

                width: view.cell
                height: 40
                day: modelData
                isEnd: day === view.first || day === view.last
                isInRange: view.first !== view.last && day >= view.first && day <= view.last
                isRangeStart: day === view.first
                isRangeEnd: day === view.last
                isCurrent: view.activeFocus && day === view.current
                isAllowed: view.isAllowed(day)
                // Days of other months keep their places.
                opacity: isInMonth ? 1 : 0
                enabled: isInMonth && isAllowed
                onClicked: {
                    view.current = day
                    view.picked(day)
                }
            }
        }
    }

    YearGrid {
        anchors { fill: parent; topMargin: head.height }
        visible: view.isChoosingYear
        year: Number(view.shown.slice(0, 4))
        earliest: Number(view.earliest.slice(0, 4)) || 1900
        latest: Number(view.latest.slice(0, 4)) || 2100
        onPicked: year => {
            view.turn(12 * (year - Number(view.shown.slice(0, 4))))
            view.isChoosingYear = false
            // The days come up below the pointer.
            DoubleClickGuard.swallowSecondPress()
        }
    }
}
