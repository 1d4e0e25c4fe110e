import QtQuick
import Kivora.Ui

/// A piece of the product name in its own letters. The box is 1.15 times as high as the letters are large.
Item {
    id: root

    property real size: 26
    property alias text: letters.text
    property alias color: letters.color

    implicitWidth: letters.implicitWidth
    implicitHeight: 1.15 * size

    AppText {
        id: letters
        anchors.baseline: parent.top
        anchors.baselineOffset: 0.92 * root.size
        color: Theme.textColor
        elide: Text.ElideNone
        font.pixelSize: root.size
        font.weight: Font.Black
        font.letterSpacing: -root.size / 26
    }
}
