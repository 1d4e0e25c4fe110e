import QtQuick
import Kivora.Ui

/// A button that opens a menu below itself:
/// MenuButton { text: "更多"; menu: AppMenu { MenuOptionItem { text: "刷新" } } }
IconButton {
    id: root

    property AppMenu menu

    iconName: "more_vert"
    text: AppStrings.text("更多", "More")
    down: pressed || menu && menu.visible
    Accessible.role: Accessible.ButtonMenu
    // The first click outside closes the menu; on this button it would open it again.
    onPressed: wasOpen = menu?.visible ?? false
    onClicked: {
        if (menu && !wasOpen)
            menu.popup(root, width - menu.implicitWidth, height + 4);
        wasOpen = false;
    }

    property bool wasOpen: false
}
