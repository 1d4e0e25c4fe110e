import QtQuick
import QtQuick.Window
import Kivora.Gallery
import Kivora.Ui

/// One section on a page of its own, for pictures.
Rectangle {
    id: root

    required property string section
    readonly property real neededHeight: loader.height + 2 * margin
    readonly property int margin: width < 600 ? 16 : 32

    color: Theme.surface

    // Menus open only over a window.
    Window.onWindowChanged: loader.active = loader.active || Window.window !== null

    Loader {
        id: loader
        x: root.margin
        y: root.margin
        width: root.width - 2 * root.margin
        active: false
        onLoaded: (item as Section).isPicture = true
        source: "qrc:/qt/qml/Kivora/Gallery/" + root.section + "Section.qml"
    }
}
