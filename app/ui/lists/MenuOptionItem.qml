import QtQuick
import QtQuick.Templates as T
import Kivora.Ui

/// An entry of an AppMenu:
///
///     MenuOptionItem { text: "删除房间"; iconName: "delete"; isDestructive: true; onTriggered: page.remove() }
///
/// `isChecked` marks the current one of several. Entries that stand for values can share a handler:
/// MenuOptionItem { text: "1.5x"; value: 1.5; onChosen: value => player.setSpeed(value) }
T.MenuItem {
    id: item

    property string iconName
    property bool isDestructive: false
    property bool isChecked: false
    property var value

    signal chosen(var value)

    implicitWidth: implicitContentWidth + leftPadding + rightPadding
    implicitHeight: 48
    horizontalPadding: 12
    hoverEnabled: true
    // The arrows pass over what is not offered.
    activeFocusOnTab: visible
    opacity: enabled ? 1 : 0.38
    Accessible.name: text
    Accessible.checkable: isChecked
    Accessible.checked: isChecked
    onTriggered: chosen(value)

    EnterPresses {}

    background: Rectangle {
        color: item.isDestructive ? Theme.error : Theme.onSurface
        opacity: item.down ? 0.12 : item.highlighted ? 0.08 : 0
    }
    contentItem: MenuOptionRow {
        label: item.text
        iconName: item.iconName
        isDestructive: item.isDestructive
        isChecked: item.isChecked
    }
}
