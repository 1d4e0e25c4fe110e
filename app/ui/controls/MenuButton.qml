import QtQuick
import Kivora.Ui

/// A button that opens a menu below itself:
/// MenuButton { text: "更多"; popup: AppMenu { MenuOptionItem { text: "刷新" } } }
IconButton {
    id: root

    /// Made when it is first opened: in a list each row has one.
    property Component popup
    property AppMenu menu: null

    iconName: "more_vert"
    text: AppStrings.text("更多", "More")
    down: pressed || menu && menu.visible
    Accessible.role: Accessible.ButtonMenu
    // The first click outside closes the menu; on this button it would open it again.
    onPressed: wasOpen = menu?.visible ?? false
    onClicked: {
        if (popup && !wasOpen) {
            menu = menu ?? popup.createObject(root) as AppMenu;
            menu.popup(root, width - menu.implicitWidth, height + 4);
        }
        wasOpen = false;
    }

    property bool wasOpen: false
}
