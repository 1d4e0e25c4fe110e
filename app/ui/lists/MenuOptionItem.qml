import QtQuick
import Kivora.Ui

/// An entry of an AppMenu that stands for a value:
///
///     AppMenu {
///         MenuOptionItem { text: "分享房间"; value: "share"; onChosen: value => page.act(value) }
///     }
AppMenuItem {
    id: item

    required property var value
    property bool isChecked: false

    signal chosen(var value)

    implicitHeight: 48
    horizontalPadding: 12
    Accessible.checkable: isChecked
    Accessible.checked: isChecked
    onTriggered: chosen(value)

    contentItem: MenuOptionRow {
        label: item.text
        iconName: item.iconName
        isDestructive: item.isDestructive
        isChecked: item.isChecked
    }
}
