import QtQuick
import Kivora.Ui

/// A row that opens a menu; a press anywhere on it does so:
///
///     MenuTile { title: "缓存时长"; menu: AppMenu { MenuOptionItem { … } } }
ActionTile {
    id: tile

    required property AppMenu menu

    Accessible.role: Accessible.ButtonMenu
    onClicked: menu.popup(tile, width - menu.implicitWidth - 8, height + 4)

    Icon {
        name: "arrow_drop_down"
        size: 20
    }
}
