import QtQuick
import Kivora.Player
import Kivora.Ui

/// A word in the control row that opens a menu above itself.
PlayerTextButton {
    id: root

    required property AppMenu menu
    /// Its tooltip.
    required property string hint
    readonly property bool isMenuOpen: menu.visible

    Accessible.role: Accessible.ButtonMenu
    Accessible.name: hint
    onClicked: menu.popup(root, (width - menu.width) / 2, -menu.height - 8)
    // At first it has its size only once it is open, and grows upwards then.
    Component.onCompleted: {
        menu.x = Qt.binding(() => (width - menu.width) / 2)
        menu.y = Qt.binding(() => -menu.height - 8)
    }

    AppToolTip {
        text: root.hint
        visible: root.hovered && !root.isMenuOpen
    }
}
