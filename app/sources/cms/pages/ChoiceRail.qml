import QtQuick
import QtQuick.Templates as T
import Kivora.Ui

/// A narrow column of names, one of which is chosen. It is one stop for Tab: the arrows move, Enter chooses.
///
///     ChoiceRail { names: page.categories; selected: page.selectedCategory; onChosen: index => … }
ListView {
    id: rail

    required property var names
    required property int selected
    /// Only the first letter of each.
    property bool isCollapsed: false

    /// Whoever uses the mouse sees no ring.
    property bool isByKey: false

    signal chosen(int index)
    signal menuRequested(int index)

    function choose(event: KeyEvent): void {
        event.accepted = !event.isAutoRepeat && currentIndex >= 0
        if (event.accepted)
            chosen(currentIndex)
    }

    model: names
    clip: true
    spacing: 2
    topMargin: 4
    bottomMargin: 16
    boundsBehavior: Flickable.StopAtBounds
    activeFocusOnTab: count > 0
    Accessible.role: Accessible.List
    T.ScrollBar.vertical: AppScrollBar {}
    onSelectedChanged: currentIndex = selected
    onModelChanged: currentIndex = selected
    onActiveFocusChanged: {
        isByKey = false
        currentIndex = selected
    }
    // The key that has led here is released here.
    Keys.onReleased: isByKey = true
    Keys.onReturnPressed: event => choose(event)
    Keys.onEnterPressed: event => choose(event)
    Keys.onSpacePressed: event => choose(event)
    Keys.onMenuPressed: menuRequested(currentIndex)

    delegate: T.AbstractButton {
        id: row

        required property string modelData
        required property int index
        readonly property bool isSelected: index === rail.selected

        width: ListView.view.width
        implicitHeight: Math.max(44, label.implicitHeight + 20)
        text: modelData
        hoverEnabled: true
        focusPolicy: Qt.NoFocus
        Accessible.role: Accessible.ListItem
        Accessible.selected: isSelected
        onClicked: rail.chosen(index)

        HandCursor {}
        AppToolTip {
            text: row.text
            visible: rail.isCollapsed && row.hovered && !row.down
        }
        LongPress { onRequested: rail.menuRequested(row.index) }

        background: Item {
            Rectangle {
                anchors { fill: parent; leftMargin: 4; rightMargin: 4 }
                radius: Theme.radiusMedium
                color: row.isSelected ? Theme.secondaryContainer : "transparent"

                Behavior on color { ColorAnimation { duration: Theme.durationMedium } }

                InkOverlay {
                    anchors.fill: parent
                    radius: parent.radius
                    isPressed: row.down
                    isHovered: row.hovered
                    isFocused: rail.activeFocus && rail.isByKey && row.ListView.isCurrentItem
                }
            }
        }
        contentItem: Item {
            AppText {
                id: label

                anchors { left: parent.left; right: parent.right; margins: 8; verticalCenter: parent.verticalCenter }
                text: rail.isCollapsed ? Initial.of(row.modelData) : row.modelData
                color: row.isSelected ? Theme.onSecondaryContainer : Theme.onSurfaceVariant
                font.pixelSize: rail.isCollapsed ? 16 : 13
                font.weight: rail.isCollapsed || row.isSelected ? Font.Bold : Font.Medium
                horizontalAlignment: Text.AlignHCenter
                wrapMode: Text.Wrap
                maximumLineCount: 2
                elide: Text.ElideRight
                Accessible.ignored: true
            }
        }
    }
}
