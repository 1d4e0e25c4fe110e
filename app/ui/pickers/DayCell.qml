import QtQuick
import Kivora.Ui

/// One day in a MonthView.
Item {
    id: cell

    required property string day
    /// The chosen day, or the first or last of a range.
    property bool isEnd: false
    property bool isInRange: false
    property bool isRangeStart: false
    property bool isRangeEnd: false
    /// Where the arrow keys are.
    property bool isCurrent: false
    property bool isAllowed: true
    readonly property bool isToday: day === Calendar.today()

    signal clicked

    Accessible.role: Accessible.Button
    Accessible.name: day
    Accessible.selected: isEnd || isInRange
    Accessible.onPressAction: clicked()

    Rectangle {
        anchors {
            fill: parent
            topMargin: 2
            bottomMargin: 2
            leftMargin: cell.isRangeStart ? parent.width / 2 : 0
            rightMargin: cell.isRangeEnd ? parent.width / 2 : 0
        }
        visible: cell.isInRange
        color: Theme.secondaryContainer
    }
    Rectangle {
        anchors.centerIn: parent
        width: 36
        height: 36
        radius: 18
        color: cell.isEnd ? Theme.primary : area.containsMouse ? Theme.surfaceContainerHighest : "transparent"
        border.width: cell.isCurrent ? 2 : cell.isToday && !cell.isEnd ? 1 : 0
        border.color: cell.isCurrent && cell.isEnd ? Theme.onSurface : Theme.primary
    }
    AppText {
        anchors.centerIn: parent
        text: Number(cell.day.slice(8))
        opacity: cell.isAllowed ? 1 : 0.38
        color: cell.isEnd ? Theme.onPrimary : cell.isInRange ? Theme.onSecondaryContainer
             : cell.isToday ? Theme.primary : Theme.onSurface
    }
    MouseArea {
        id: area
        anchors.fill: parent
        hoverEnabled: true
        onClicked: cell.clicked()
    }
}
