import QtQuick
import Kivora.Ui

/// A button that opens a menu below itself:
/// MenuButton { text: "更多"; menu: AppMenu { MenuOptionItem { text: "刷新" } } }
IconButton {
    id: root

    /// Made when it is first opened: in a list each row has one.
    property Component menu
    property AppMenu madeMenu: null

    iconName: "more_vert"
    text: AppStrings.text("更多", "More")
    down: pressed || madeMenu && madeMenu.visible
    Accessible.role: Accessible.ButtonMenu
    // The first click outside closes the menu; on this button it would open it again.
    onPressed: wasOpen = madeMenu?.visible ?? false
    onClicked: {
        if (menu && !wasOpen) {
            madeMenu = madeMenu ?? menu.createObject(root) as AppMenu;
            madeMenu.popup(root, width - madeMenu.implicitWidth, height + 4);
        }
        wasOpen = false;
    }

    property bool wasOpen: false
}
